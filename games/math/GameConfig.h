// The pack's four variants, and the levels of one of them.
#pragma once
#include "engine/storage/Json.h"

namespace engine {
class JsonMembers;
class Resources;
}

namespace math {

// Where the pack's own files lie.
inline std::string Resource(const std::string& path) {
    return "math-cindral/" + path;
}

struct Variant {
    // The one that the launch names as its "type".
    static engine::Result<Variant> FromParams(const engine::Json& gameParams);
    bool IsMiniGame() const { return number != 0; }

    const char* name;
    int number; // its place in the saved record
    const char* configFile;
    int firstToRepeat; // of the levels, once all are won
};

inline constexpr Variant variants[] = {{"main-game", 0, "maingame_config", 3},
                                       {"numbers", 1, "minigame1_config", 5},
                                       {"counting", 2, "minigame2_config", 8},
                                       {"addition", 3, "minigame3_config", 5}};

struct LevelData {
    void Describe(engine::JsonMembers& members);

    std::string constructorconfig; // the picture that the level's fireflies light; blank for none
    std::string planet;
    int planetnumber = 0;
};

// A round of numbers.
struct Stage1Config {
    void Describe(engine::JsonMembers& members);
    bool CountsDown() const { return reverced == "ИСТИНА"; }

    int count = 0;
    std::string reverced, back;
};

// A round of counting. Sprites are parted by commas, buttons by hyphens.
struct Stage2Config {
    void Describe(engine::JsonMembers& members);

    std::string sprite, buttons; // the first button is the right one
};

// A round of adding.
struct Stage3Config {
    void Describe(engine::JsonMembers& members);

    std::string sprite1, sprite2, buttons;
    int sum1 = 0, sum2 = 0;
};

struct LevelConfig {
    void Describe(engine::JsonMembers& members);
    LevelData Data() const { return levelData.empty() ? LevelData{} : levelData.front(); }
    int CountAllStages() const { return int(stage1Configs.size() + stage2Configs.size() + stage3Configs.size()); }

    std::vector<LevelData> levelData;
    std::vector<Stage1Config> stage1Configs;
    std::vector<Stage2Config> stage2Configs;
    std::vector<Stage3Config> stage3Configs;
};

struct GameConfig {
    // The file is JSON, and may be percent-encoded. One without levels is a failure.
    static engine::Result<GameConfig> Load(const engine::Resources& resources, const Variant& variant);
    void Describe(engine::JsonMembers& members);
    // A line for each picture that is named and missing.
    std::vector<std::string> Validate(const engine::Resources& resources) const;

    std::vector<LevelConfig> levels;
};

}
