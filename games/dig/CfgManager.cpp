/*
 * Loads the levels, their star thresholds and the map, from the game's resources or over HTTP, and
 * refuses unfit data before play can begin. LoadRemoteConfigs reads a root file that names the
 * others, then gets them one after another through Fetch. Checked and Refuse turn a failed read
 * into an exception whose text begins with the name of the file, so that a log of it tells where
 * to look. GetLevelByIndex needs a load that has succeeded.
 */
#include "games/dig/CfgManager.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/network/Http.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "engine/storage/JsonRecord.h"
#include "games/shared/grid/GridMap.h"

using namespace engine;
using shared::CellGrid;

namespace dig {
namespace {

struct ConfigUrls {
    void Describe(JsonMembers& members) {
        members("LevelsCfgUrl", LevelsCfgUrl).Required();
        members("LevelsSettingsUrl", LevelsSettingsUrl).Required();
        members("MapCfgUrl", MapCfgUrl).Required();
    }
    std::vector<std::string> LevelsCfgUrl;
    std::string LevelsSettingsUrl, MapCfgUrl;
};

struct RemoteConfig {
    void Describe(JsonMembers& members) { members("ConfigUrls", urls).Required(); }
    ConfigUrls urls;
};

using LevelsSettings = std::map<int, std::vector<int>>;

[[noreturn]] void Refuse(const std::string& name, const std::string& why) {
    throw std::runtime_error(name + ": " + why);
}

// A spawn point makes all its triggers at once, so a slip in a file could stop the game for good.
constexpr float mostBalls = 1000;

// Adds up in float, so a count such as 1e9 cannot overflow. A negative count adds nothing, and a
// triggerCount below 1 is taken as 1: a count of 20 with triggerCount 0 is still 20 balls.
float BallsIn(const CellGrid& level) {
    float balls = 0;
    for (const shared::CellObject& point : level.All("spawnPoint"))
        balls += std::max(point.Number("count"), 0.f) * std::max(point.Number("triggerCount"), 1.f);
    return balls;
}

template <class T> T Checked(const std::string& name, Result<T> read) {
    if (!read) Refuse(name, read.Why());
    return std::move(*read);
}

}

void CfgManager::Settings(SettingList& list) {
    list("useLocalConfigs", useLocalConfigs)("rootCfg", rootCfg)("urlsConfigUrl", urlsConfigUrl);
}

void CfgManager::SetConfigUrl(const std::string& url) {
    if (!url.empty()) urlsConfigUrl = url;
}

// Takes name by value, because the coroutine still needs it after waiting for the network.
Task<std::string> CfgManager::Fetch(std::string name) {
    if (useLocalConfigs) {
        const std::optional<std::string> text = GetScope().resources.Text("Configs/" + name);
        if (!text) Refuse(name, "there is no such file");
        co_return *text;
    }
    const HttpResponse response = co_await SendHttpAsync({.url = name, .inactivityTimeout = 60});
    if (!response.Succeeded()) Refuse(name, response.Error());
    co_return response.body;
}

Task<> CfgManager::LoadRemoteConfigs() {
    const std::string root = useLocalConfigs ? rootCfg : urlsConfigUrl;
    const ConfigUrls urls = Checked(root, FromJsonText<RemoteConfig>(co_await Fetch(root))).urls;
    if (urls.LevelsCfgUrl.empty()) Refuse(root, "it names no level");
    const auto thresholds = Checked(urls.LevelsSettingsUrl, FromJsonText<LevelsSettings>(co_await Fetch(urls.LevelsSettingsUrl)));

    levels.clear();
    for (const std::string& url : urls.LevelsCfgUrl) {
        LevelInfo level{url, Checked(url, CellGrid::Parse(co_await Fetch(url)))};
        if (level.Data.columns < 2 || level.Data.rows < 2) Refuse(url, "the grid is smaller than a block of sand");
        if (BallsIn(level.Data) > mostBalls) Refuse(url, "nobody could play with so many balls");
        // The keys are places in LevelsCfgUrl: the third level finds two stored and looks up 2.
        // Without an entry it keeps the thresholds that LevelInfo starts with.
        if (const auto own = thresholds.find(int(levels.size())); own != thresholds.end()) {
            // Equal neighbours pass, and values after the third are checked for order but not
            // used.
            if (own->second.size() < 3 || !std::ranges::is_sorted(own->second))
                Refuse(urls.LevelsSettingsUrl, "a level needs three ascending thresholds");
            std::copy_n(own->second.begin(), 3, level.StartsMap.begin());
        }
        levels.push_back(std::move(level));
    }
    map = Checked(urls.MapCfgUrl, CellGrid::Parse(co_await Fetch(urls.MapCfgUrl)));
    // The points are not kept; a bad map is to fail here and not when it is shown.
    Checked(urls.MapCfgUrl, shared::LevelPoints(map, {"skin"}));
}

const LevelInfo& CfgManager::GetLevelByIndex(int index) const {
    if (index >= 0 && index < MaxLevelIndex()) return levels[index];
    LogError(index < 0 ? "[LevelManager.GetLevelByIndex] index < 0!"
                       : Format("[LevelManager.GetLevelByIndex] index > levels.Count! {0}", index));
    return levels.at(0);
}

}
