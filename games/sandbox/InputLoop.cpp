/*
 * Offers a press to the nearest draggable that runs and can be touched, and remembers the one that
 * accepts it.
 */
#include "games/sandbox/InputLoop.h"
#include "games/sandbox/GameLoop.h"

using namespace engine;

namespace sandbox {

static constexpr float dragRadius = 1;

bool InputLoop::Pressed(Touch& touch) {
    std::vector<Ref<Draggable>> things = GameLoop::Of(*this).draggables.All();
    std::erase_if(things, [](const Ref<Draggable>& thing) { return !thing->Running() || !thing->CanBeTouched(); });
    const Ref<Draggable> nearest = shared::Nearest(things, touch.InWorld(), dragRadius);
    if (!nearest || !nearest->Pressed(touch)) return false;
    currentDragging = nearest;
    return true;
}

void InputLoop::Released(Touch& touch) {
    // The field is emptied before the call, so a second release finds nothing to let go.
    if (const Ref<Draggable> thing = std::exchange(currentDragging, nullptr)) thing->Released(touch);
}

}
