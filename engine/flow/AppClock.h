// The clock by which owners live that have none of their own. There is one as long as there is an engine.
#pragma once

namespace engine {

class Clock;

inline Clock* appClock = nullptr;

}
