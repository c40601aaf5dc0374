/*
 * Reads the packaged JSON in two stages: the root file names the map, the level files and the
 * settings file, and the settings file then supplies the speeds and camera sizes. The map and
 * levels are only named at this point; Map and Level open their files when called. Load reports
 * trouble by throwing, the other two through their Result.
 */
#include "games/maze/rules/Config.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Resources.h"
#include "engine/storage/JsonRecord.h"
#include "games/shared/grid/CellGrid.h"

using namespace engine;
using shared::CellGrid;

namespace maze {
namespace {

// Put before every path but the root file's, which the caller gives whole.
const std::string folder = "Configs/";

struct ConfigUrls {
    void Describe(JsonMembers& members) {
        members("LevelsCfgUrl", levels);
        members("MainSettingsCfgUrl", mainSettings);
    }
    std::vector<std::string> levels;
    std::string mainSettings;
};

struct RemoteConfig {
    void Describe(JsonMembers& members) {
        members("MapCfgUrl", map);
        members("ConfigUrls", urls);
    }
    std::string map;
    ConfigUrls urls;
};

struct SettingsData {
    void Describe(JsonMembers& members) {
        members("Key", key);
        members("Value", value);
    }
    std::string key;
    float value = 0;
};

struct MainCfg {
    void Describe(JsonMembers& members) {
        members("Key", key);
        members("Settings", settings);
    }
    std::string key;
    std::vector<SettingsData> settings;
};

// A file that cannot be found is parsed as empty text, so it ends in the same exception as a
// malformed one, with its path in front.
template <class T> T ReadFile(const Resources& resources, const std::string& path) {
    const Result<T> read = FromJsonText<T>(resources.Text(path).value_or(""));
    if (!read) throw std::runtime_error(path + ": " + read.Why());
    return *read;
}

// What the group does not name keeps its value.
void Fill(const std::vector<MainCfg>& groups, const std::string& key, const std::map<std::string, float*>& fields) {
    // The group's key must match exactly, while the names within it may differ in case: "speed"
    // fills the field for "Speed".
    const auto group = std::ranges::find(groups, key, &MainCfg::key);
    // Without the group the fields stay at their structs' defaults, such as a speed of 1.
    if (group == groups.end() || group->settings.empty())
        return LogWarning("[" + key + "] settings == null or settings.Length == 0");
    for (const auto& [name, field] : fields) {
        const auto named = [&](const SettingsData& one) { return EqualsIgnoringCase(one.key, name); };
        if (const auto found = std::ranges::find_if(group->settings, named); found != group->settings.end())
            *field = found->value;
    }
}

}

Config Config::Load(const Resources& resources, const std::string& rootCfg) {
    const auto root = ReadFile<RemoteConfig>(resources, rootCfg);
    const auto groups = ReadFile<std::vector<MainCfg>>(resources, folder + root.urls.mainSettings);
    PlayerCharacterCfg player;
    CameraCfg camera;
    Fill(groups, "characterSettings", {{"Speed", &player.speed}, {"SpeedInFlow", &player.speedInFlow}});
    Fill(groups, "cameraSetting",
         {{"Speed", &camera.speed}, {"size", &camera.orthographicSize}, {"winSize", &camera.winOrthographicSize}});
    return {root.map, root.urls.levels, player, camera};
}

Result<CellGrid> Config::Map(const Resources& resources) const {
    return CellGrid::Load(resources, folder + map);
}

Result<Labyrinth> Config::Level(const Resources& resources, int index) const {
    if (index < 0 || index >= std::ssize(levels))
        return Failure{Format("[LevelManager.GetLevelByIndex] rawLevelCfg is empty for level with index {0}", index)};
    const Result<CellGrid> grid = CellGrid::Load(resources, folder + levels[index]);
    if (!grid) return Failure{grid.Why()};
    Result<Labyrinth> level = Labyrinth::Read(*grid);
    // TutorialHints looks its points up by number and would throw on a gap, so 0, 1, 2 and 3 must
    // all be there. If the level itself was refused, the loop is skipped and that failure is
    // returned.
    for (int point = 0; level && index == 0 && point < tutorialPoints; ++point)
        if (!level->goToPoints.contains(point))
            return Failure{Format("[GoToPointTutorCfg.indexer] Points not contains point with index {0}", point)};
    return level;
}

}
