// What the viewer can open by name: the gallery, one of its exhibits, a game, or a scene file by its path.
#pragma once
#include "engine/Engine.h"
#include "engine/Result.h"

namespace viewer {

using Opener = std::function<void(engine::Engine&)>;

// The failure lists the names that are known.
engine::Result<Opener> FindSubject(const std::string& name);

}
