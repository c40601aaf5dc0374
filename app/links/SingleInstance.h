// Keeps two apps from working in one data folder, and carries what the second was started with to the first.
#pragma once
#include "engine/base/Result.h"
#include <filesystem>
#include <vector>

namespace app {

class SingleInstance {
public:
    // The claim on the folder ends with this object, or with the process. Throws if the folder cannot be written.
    explicit SingleInstance(const std::filesystem::path& folder);
    SingleInstance(const SingleInstance&) = delete;
    ~SingleInstance();

    bool IsFirst() const { return first; }
    // For a later one. The message holds no line break.
    engine::Result<> HandOver(const std::string& message) const;
    // For the first: what was handed over since it last asked. It does not wait.
    std::vector<std::string> TakeMessages();

private:
    int pipe = -1;
    bool first = false;
    std::string unfinished;
};

}
