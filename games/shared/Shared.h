// What the games share; docs/games.md lists the parts. A game's Games.cpp needs these two.
#pragma once
#include <string>
#include <vector>

namespace engine {
class Components;
}

namespace shared {

// For kit::Game: the resources of the game in this folder of games/, then the shared ones.
std::vector<std::string> Folders(const std::string& game);
// Scene files reach them with "uses": "shared".
void AddSharedComponents(engine::Components& components);

}
