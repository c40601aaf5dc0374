// All that a host needs to know of a game. Each game's folder offers one.
#pragma once
#include <string>

namespace engine {
class Components;
}

namespace kit {

struct Game {
    std::string id;
    std::string folder, scene; // its resources, and the root scene among them, which holds the CindralBridge
    std::string mockRecord;    // a resource: the start record for runs without the app
    void (*addComponents)(engine::Components&) = nullptr;
};

}
