#include "engine/Components.h"
#include "engine/DestroyDetector.h"

namespace engine {

void AddEngineComponents(Components& components) {
    components.Add<DestroyDetector>();
}

}
