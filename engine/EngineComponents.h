// The engine's own components, which every scene file may name.
#pragma once

namespace engine {

class Components;

void AddEngineComponents(Components& components);

}
