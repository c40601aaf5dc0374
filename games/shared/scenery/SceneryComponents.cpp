/*
 * Makes the scenery's component types known to the collection it is given. The call has to come
 * before a scene that names one of them is loaded, as the test's fixture does in its constructor.
 * TintController and OptimizedFlare are not in the list, so this call does not add them.
 */
#include "games/shared/scenery/SceneryComponents.h"
#include "engine/scene/Components.h"
#include "games/shared/scenery/AnimatorCalls.h"
#include "games/shared/scenery/Decorations.h"
#include "games/shared/scenery/Garland.h"
#include "games/shared/scenery/Landscape.h"
#include "games/shared/scenery/RenderSorting.h"
#include "games/shared/scenery/Surfaces.h"
#include "games/shared/scenery/Timing.h"

namespace shared {

void AddSceneryComponents(engine::Components& components) {
    components.Add<InteractiveAnimation, InteractiveGarland, InteractiveParticle, InteractiveSound, InteractiveUnit>();
    components.Add<GarlandSystem, GarlandBulb, RenderSortingValues, RenderSorting, AnimatorCalls>();
    components.Add<DayTimeViewer, ObjectMover, PerspectiveRatioOffset, Sun, Shadow2D, SunSpecular>();
    components.Add<MaterialOfsetter, WaterManager, PerlinAnimateMesh, CgincInitializer>();
    components.Add<Fader, TextTimer, SimpleTimer, DestroyAfterTime, CutSceneManager, DisableChecker>();
}

}
