/*
 * Registers the component types of the word games in one call, so that each such game needs to add
 * only its own beside them.
 */
#include "games/shared/words/WordComponents.h"
#include "engine/scene/Components.h"
#include "games/shared/words/Crossing.h"
#include "games/shared/words/EnviromentController.h"
#include "games/shared/words/SwipeObject.h"

namespace shared {

void AddWordComponents(engine::Components& components) {
    components.Add<Crossing, EnviromentController, SwipeObject, ReadingFace>();
    components.Add<ReadingBubble, ReadingBubbleController>();
    components.Add<ReadingPlatformBase, ReadingPlatformAnimated, ReadingPlatformController>();
}

}
