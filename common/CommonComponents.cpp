#include "common/CommonComponents.h"
#include "common/runtime/Routines.h"
#include "common/runtime/UndestroyableObject.h"
#include "engine/Components.h"

namespace common {

void AddCommonComponents(engine::Components& components) {
    components.Add<CoroutineObject, UndestroyableObject>();
}

}
