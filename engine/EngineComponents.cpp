/*
 * Registers the component types that the engine brings along, so that they can be found by name
 * when a scene file asks for them. Some are added directly, the others through the functions of
 * the animator, drawing, canvas, physics and sound parts.
 */
#include "engine/EngineComponents.h"
#include "engine/animator/Animator.h"
#include "engine/canvas/CanvasComponents.h"
#include "engine/document/Document.h"
#include "engine/drawing/DrawingComponents.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Components.h"
#include "engine/scene/DestroyDetector.h"
#include "engine/sound/Mixer.h"
#include "engine/text/Text.h"

namespace engine {

void AddEngineComponents(Components& components) {
    components.Add<DestroyDetector, Document, Element, Figure, ParticleSystem, Text>();
    AddAnimatorComponents(components);
    AddDrawingComponents(components);
    AddCanvasComponents(components);
    AddPhysicsComponents(components);
    AddSoundComponents(components);
}

}
