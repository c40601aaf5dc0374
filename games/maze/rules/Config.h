// The game's packaged configuration: which files under "Configs/" hold the map and the levels, and the speeds.
#pragma once
#include "games/maze/rules/Labyrinth.h"

namespace engine {
class Resources;
}

namespace maze {

struct PlayerCharacterCfg {
    float speed = 1, speedInFlow = 2;
};

struct CameraCfg {
    float speed = 1, orthographicSize = 4, winOrthographicSize = 4;
};

struct Config {
    static constexpr int tutorialPoints = 4;

    // Throws if a file is missing or unreadable.
    static Config Load(const engine::Resources& resources, const std::string& rootCfg);
    engine::Result<shared::CellGrid> Map(const engine::Resources& resources) const;
    // Level 0 is the tutorial, and is refused without its points.
    engine::Result<Labyrinth> Level(const engine::Resources& resources, int index) const;

    std::string map;
    std::vector<std::string> levels;
    PlayerCharacterCfg player;
    CameraCfg camera;
};

}
