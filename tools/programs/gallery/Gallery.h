// Small scenes that show what the engine can do. Each file in resources/exhibits/ is one.
#pragma once
#include "engine/scene/Engine.h"

namespace gallery {

// The names of their files, sorted.
std::vector<std::string> Exhibits();
// A scope that finds the gallery's resources.
engine::Scope& OpenScope(engine::Engine& engine);
// Opens the gallery on this exhibit; on its first page if the name is empty.
void Open(engine::Engine& engine, const std::string& exhibit = {});

// Those that exhibits name, with "uses": "gallery".
void AddComponents(engine::Components& components);

}
