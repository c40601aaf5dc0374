// The sound service's components, which scene files name with "uses": "app".
#pragma once

namespace engine {
class Components;
}

namespace app {

void AddAudioComponents(engine::Components& components);

}
