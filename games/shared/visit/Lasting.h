// What a game remembers from one visit to the next while the app runs, and never saves: `Lasting<Habits>().lastHouse`.
#pragma once
#include "engine/scene/Engine.h"
#include "games/shared/visit/Visit.h"

namespace shared {

// One T for each key, made on first use. It ends with the engine, so every test begins afresh.
template <class T> T& Lasting(const std::string& key = "") {
    struct Shelf : engine::System {
        using System::System;
        std::map<std::string, T> all;
    };
    return engine::Engine::Current().Get<Shelf>().all[key];
}

// For a T that other games have, too: each game has its own, and so has a copy of a game.
template <class T> T& Lasting(const engine::Owner& owner, const std::string& key) {
    return Lasting<T>(Visit::Of(owner).GameId() + ":" + key);
}

}
