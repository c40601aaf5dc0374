// The alphabet: for each letter a child rubs leaves away, traces it, opens its doors, rides a minecart and completes words.
#pragma once
#include "kit/Game.h"
#include <vector>

namespace alphabet {

std::vector<kit::Game> Games();

}
