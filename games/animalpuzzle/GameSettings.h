// The animals and the levels, as Levels.json has them.
#pragma once
#include "engine/drawing/Sprite.h"

namespace engine {
class SettingList;
}

namespace animalpuzzle {

struct Animal {
    void Settings(engine::SettingList& list);

    engine::Sprite picture, face; // where it lives, as large as the frame; and for its portrait
    std::string skin;             // of the figure: its name in the table
};

struct LevelSettings {
    void Settings(engine::SettingList& list);

    int columns = 2, rows = 1;
    std::vector<std::string> skins; // to choose from
    int amount = 2;                 // so many of them go round on the reels
};

// One difficulty.
struct GameSettings {
    void Settings(engine::SettingList& list);
    // Beyond the list, any of them.
    const LevelSettings& getLevel(int idx) const;

    std::vector<LevelSettings> levels;
    float ELASTIC_DURATION = 1; // of a reel's longest snap
};

struct Levels {
    void Settings(engine::SettingList& list);
    Animal AnimalOf(const std::string& skin) const;
    // The map's level decides; from the catalog, the child's age.
    const GameSettings& For(std::optional<int> mapLevel, std::string_view childAge) const;

    std::map<std::string, Animal> animals;
    GameSettings settingsEasy, settingsMedium, settingsHard;
};

}
