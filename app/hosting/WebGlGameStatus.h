// What a tile shows of a game that has to be downloaded: a web game, or a built-in one with a pack.
#pragma once
#include "engine/storage/JsonRecord.h"

namespace app {

struct WebGlGameStatus {
    // For the games with a pack.
    static WebGlGameStatus GetNeedForceUpgradeStatus() { return {.ForceUpgradeNeeded = true, .AddressablesGameAvailable = true}; }
    static WebGlGameStatus GetUprgadeNotNeedStatus(const std::string& version) {
        return {.NewVersion = version, .CurrentVersion = version, .AddressablesGameAvailable = true};
    }
    static WebGlGameStatus GetUpgradeProgressStatus(const std::string& newVersion, double percent) {
        return {.NewVersion = newVersion, .Downloading = true, .Progress = percent, .AddressablesGameAvailable = true};
    }
    static WebGlGameStatus GetAddressablesNotAvailableStatus() { return {.ForceUpgradeNeeded = true}; }

    bool operator==(const WebGlGameStatus&) const = default;

    std::string NewVersion;
    std::string CurrentVersion; // empty if it is not installed
    bool Downloading = false;
    double Progress = 0; // from 0 to 1
    bool ForceUpgradeNeeded = false;
    bool IsBuildIn = false; // the app's package has an archive of it
    bool AddressablesGameAvailable = false;

    void Describe(engine::JsonMembers& members) {
        members("NewVersion", NewVersion);
        members("CurrentVersion", CurrentVersion);
        members("Downloading", Downloading);
        members("Progress", Progress);
        members("ForceUpgradeNeeded", ForceUpgradeNeeded);
        members("IsBuildIn", IsBuildIn);
        members("AddressablesGameAvailable", AddressablesGameAvailable);
    }
};

using GameStatuses = std::map<std::string, WebGlGameStatus>; // by game id

}
