/*
 * Registers the component types that lessons, hero and scenery scenes are built from. A scene or
 * template in JSON names a component by its type, as in "InteractableObject": {}, and the engine's
 * list is what ties such a name to a class. The function only fills the list it is handed and
 * keeps nothing itself.
 */
#include "games/shared/lessons/LessonComponents.h"
#include "engine/scene/Components.h"
#include "games/shared/hero/PathSystem.h"
#include "games/shared/lessons/CameraController.h"
#include "games/shared/lessons/KeyCollector.h"
#include "games/shared/lessons/SingleTouchInput.h"
#include "games/shared/lessons/SpriteHighlight.h"
#include "games/shared/lessons/hints/DimmingVisuals.h"
#include "games/shared/lessons/hints/LineVisuals.h"
#include "games/shared/scenery/InteractiveEffects.h"
#include "games/shared/scenery/OptimizedFlare.h"
#include "games/shared/scenery/TintController.h"

namespace shared {

// A new component that a scene is to name needs its own entry: listing a base does not cover the
// classes derived from it, which is why InputElement stands beside its descendants.
void AddLessonComponents(engine::Components& components) {
    components.Add<InputElement, InteractableObject, InteractableObjectButton, InteractableObjectDelayActivation>();
    components.Add<InteractableObjectHoldPress, Swipe, DragableObject, SingleTouchInputManager>();
    components.Add<CameraController, CameraDragHandler, BorderTrigger, ParallaxObject, TestCameraController>();
    components.Add<SpriteHighlight, MiniGameKey, Bullet>();
    components.Add<TutorialVisualAnimation, TutorialVisualHighlight, TutorialVisualTap, TutorialVisualUiTap>();
    components.Add<TutorialVisualHighlightDark, TutorialVisualDragging, TutorialVisualSwipe, TutorialVisualScreenTap>();
    components.Add<TutorialVisualTrail, TutorialVisualLine, HintLine>();
    components.Add<HeroController, HeroShadow, PsControllerBase, PsNodeBase, PsTransition, TestManager>();
    components.Add<TintController, InteractiveEffectController, InteractiveEffectParticleSystem>();
    components.Add<InteractiveEffectSequencer, SequencerObject, OptimizedFlare, FlareItem>();
}

}
