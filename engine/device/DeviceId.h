// The id that tells this device from others.
#pragma once
#include <string>

namespace engine {

class IUdidProvider {
public:
    virtual ~IUdidProvider() = default;
    virtual std::string UDID() const = 0;
};

// 32 hexadecimal digits, drawn once for a data folder, so that they tell nothing about the machine.
class DesktopUdidProvider : public IUdidProvider {
public:
    DesktopUdidProvider();
    std::string UDID() const override { return id; }

private:
    std::string id;
};

}
