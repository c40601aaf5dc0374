// The components of windows and screens that scene files may name, and the common ones that their templates use.
#pragma once

namespace engine {
class Components;
}

namespace app {

void AddUIComponents(engine::Components& components);

}
