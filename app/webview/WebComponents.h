// The components of the web rooms that scene files may name.
#pragma once

namespace engine {
class Components;
}

namespace app {

void AddWebComponents(engine::Components& components);

}
