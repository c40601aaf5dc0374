/*
 * Adds this folder's component types, from cameras and groups to sprites, meshes and lines, to the
 * given registry in a single call.
 */
#include "engine/drawing/DrawingComponents.h"
#include "engine/drawing/BoxClip.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Components.h"

namespace engine {

void AddDrawingComponents(Components& components) {
    components.Add<Camera, VisibilityWatcher, Group, Opacity, BoxClip, SpriteRenderer, SpriteMask, MeshRenderer, LineRenderer,
                   TrailRenderer>();
}

}
