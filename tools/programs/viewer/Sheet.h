// Several pictures of one size, side by side in one.
#pragma once
#include "engine/drawing/Pixels.h"

namespace viewer {

// In rows from the top left. Many are made smaller, so that the sheet still fits a screen.
engine::Pixels SheetOf(const std::vector<engine::Pixels>& pictures);

}
