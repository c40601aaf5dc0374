// A root scene's switches for trying a game out, all off in what ships; and the start of a visit that heeds them.
#pragma once
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace shared {

struct TestSwitches {
    void Settings(engine::SettingList& list);

    // The progress lies with the host, or in the preferences.
    std::shared_ptr<kit::IGameProgressClient> ProgressClient() const;
    // Visit::Begin, with the host's start record or at once with the packaged one.
    engine::Task<> Begin(Visit& visit) const;

    bool UseMockInitializeProtocol = false, IsLocalProgress = false;
    bool UseTestLevel = false; // no win is recorded
    std::string ImageNameTest;
};

// True once on a device for each key of the preferences.
bool OnceOnThisDevice(const std::string& key);
inline bool FirstLaunch(const std::string& gameTag) {
    return OnceOnThisDevice(gameTag + "_was_launched_before");
}

}
