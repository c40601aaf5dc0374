// Deals the animals of a level.
#pragma once
#include "games/memory/GameSettings.h"

namespace memory {

// One for each cell, shuffled. An animal has more than one pair only if there are too few.
std::vector<AnimalData> generateLevelAnimals(const GameSettings& settings, const LevelSettings& level);

}
