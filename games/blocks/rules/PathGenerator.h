// The way that the hero takes over a field as it stands, from left to right.
#pragma once
#include "games/blocks/rules/Field.h"

namespace blocks {

NAMED_ENUM(HeroAnimType, None, Idle, Walk, MoveDown, MoveUp, FailWall, FailHole, Win);

struct PathPart {
    engine::Vector Point;                   // of the hero's middle, half a cell above the ground
    HeroAnimType Anim = HeroAnimType::None; // from here to the next; of the last part, the outcome
};

using Path = std::vector<PathPart>;

// Empty without a start cell, or if a slope leads out of the field. Where no rule leads on, it ends without an outcome.
Path CreatePath(const Field& field);

}
