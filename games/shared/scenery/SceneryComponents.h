// The decorations that no game has yet; the gallery's exhibit `scenery` shows them. A game that wants them calls this.
#pragma once

namespace engine {
class Components;
}

namespace shared {

void AddSceneryComponents(engine::Components& components);

}
