/*
 * Registers the engine's own component types, directly or through the drawing and sound functions,
 * so that files can name them.
 */
#include "engine/Components.h"
#include "engine/DestroyDetector.h"
#include "engine/drawing/DrawingComponents.h"
#include "engine/sound/Mixer.h"

namespace engine {

void AddEngineComponents(Components& components) {
    components.Add<DestroyDetector>();
    AddDrawingComponents(components);
    AddSoundComponents(components);
}

}
