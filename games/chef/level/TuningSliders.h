// A developer's panel for the tuning of the burger that is being built.
#pragma once
#include <functional>

namespace chef {

class GameLoop;
struct Tuning;

void AddTuningSliders(GameLoop& loop, Tuning& tuning, std::function<void()> apply);

}
