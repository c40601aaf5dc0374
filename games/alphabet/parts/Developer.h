// Aids for those who work on the game.
#pragma once
#include "engine/scene/Object.h"

namespace alphabet {

// Only if the start record says `dev`.
void OnDeveloperKey(engine::Component& listener, char key, std::function<void()> act);

// A count of bytes for a person to read: "1.5 KB". Throws for negative places.
std::string SizeSuffix(std::int64_t bytes, int decimalPlaces);

}
