// Keeps the message that launched the game map, so that a game chosen on the map can return to it.
#pragma once
#include <string>

namespace app::mvu::TempMemento {

// A blank text is refused, and the old one stays.
bool SaveLaunchMapMessage(const std::string& message);
// Empty, with a warning, if none is kept.
std::string GetLaunchMapMessage();
void ResetLaunchMapMessage();

}
