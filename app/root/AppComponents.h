// The components that the app's scene files may name: its own, and the common ones.
#pragma once

namespace engine {
class Components;
}

namespace app {

void AddAppComponents(engine::Components& components);

}
