// Tells whether a partner's app is installed on the device.
#pragma once
#include <functional>
#include <string>

namespace app {

class AppDetectorWrapper {
public:
    using Detector = std::function<bool(const std::string& packageName)>;
    // A desktop has no detector, and none of those apps.
    explicit AppDetectorWrapper(Detector detector = {}) : detector(std::move(detector)) {}

    bool IsAppInstalled(const std::string& packageName) const;
    // This platform cannot, and logs that.
    void OpenOrDownload(const std::string& packageName) const;

private:
    Detector detector;
};

}
