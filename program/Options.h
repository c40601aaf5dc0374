// What the app is told when it is started.
#pragma once
#include "app/texts/LocalizationSystem.h"
#include "engine/base/Result.h"
#include <filesystem>
#include <vector>

namespace app {
class DeepLinkManager;
}

namespace program {

struct Options {
    static const char usage[];

    // What it does not know is left in `others`, in order.
    static engine::Result<Options> Parse(const std::vector<std::string>& words);
    void HandLinkTo(app::DeepLinkManager& links) const;

    app::Language language = app::DeviceLanguageFetcher::FetchDeviceLanguage();
    std::vector<std::string> logTags, features;
    std::filesystem::path data, devserver;
    std::string link, extra, notification, pageKey;
    bool help = false, remind = false;
    std::vector<std::string> others;
};

}
