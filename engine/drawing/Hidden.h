// Occlusion culling: what nobody sees, since something opaque lies before it, need not be drawn.
#pragma once
#include "engine/drawing/Painting.h"
#include "engine/drawing/View.h"
#include <span>

namespace engine {

// Takes it out of the painting's sequence, or cuts it off. The views are all that show the painting on the screen, from back to
// front.
void LeaveOutHidden(Painting& painting, std::span<const View> views);

}
