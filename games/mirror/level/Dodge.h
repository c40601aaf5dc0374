// Where a spider may turn to give way to another.
#pragma once
#include "engine/base/Geometry.h"
#include <vector>

namespace mirror {

// Of 36 directions all round, those that keep clear of the other's way. All are of length 1.
std::vector<engine::Vector> DodgeDirections(engine::Vector own, engine::Vector other);

}
