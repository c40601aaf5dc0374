// What a viewer can open: things by their names, and any scene file by its path.
#pragma once
#include "engine/base/Result.h"
#include "engine/scene/Engine.h"
#include "kit/Game.h"
#include "tools/programs/viewer/Launch.h"

namespace viewer {

using Opener = std::function<void(engine::Engine&)>;

struct Subjects {
    // "GAME:Scene" is one scene or template of a game, without a host. The failure lists the names that are known.
    engine::Result<Opener> Find(const std::string& name, const Launch& launch = {}) const;

    std::map<std::string, Opener> named;
    std::map<std::string, kit::Game> games;
    void (*addComponents)(engine::Components&) = nullptr; // for scene files
};

// Each game under its id, and the first also under the name of their folder.
Subjects SubjectsOf(const std::string& folder, const std::vector<kit::Game>& games);

}
