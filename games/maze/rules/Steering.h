// How the swimmer moves: straight at its target, or along the wall that is in the way. It seeks no path; that is the child's job.
#pragma once
#include "games/maze/rules/Walls.h"

namespace maze {

// Short enough that no step leaps over a wall, or past something that it should have touched.
inline constexpr float longestStep = 0.1f;

engine::Vector Steer(engine::Vector from, engine::Vector target, float step, const Walls& walls);

}
