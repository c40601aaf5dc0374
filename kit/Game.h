// All that a host needs to know of a game. Each game's folder offers one.
#pragma once
#include <string>
#include <vector>

namespace engine {
class Components;
}

namespace kit {

struct Game {
    std::string id;
    std::vector<std::string> folders; // of resources, its own first: `engine.OpenScope(game.folders)`
    std::string scene;                // the root scene, which holds the CindralBridge
    std::string mockRecord;           // a resource: the start record for runs without the app
    void (*addComponents)(engine::Components&) = nullptr;
};

}
