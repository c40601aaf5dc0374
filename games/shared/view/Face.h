// A friendly face for a shape: the template "Face".
#pragma once
#include "engine/figures/Figure.h"

namespace shared {

// Puts it in the middle of the outline's area, as large as that leaves it room there. The outline is closed.
void FitFace(engine::Figure& face, const std::vector<engine::Vector>& outline);

}
