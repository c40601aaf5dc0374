// The components of words/. A word game adds them to the shared ones.
#pragma once

namespace engine {
class Components;
}

namespace shared {

void AddWordComponents(engine::Components& components);

}
