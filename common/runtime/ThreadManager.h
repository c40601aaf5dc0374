// Whether this is the thread of the frame loop. The engine knows it from the start, and workers need no attaching here.
// Nothing uses it today.
#pragma once
#include "engine/flow/Threads.h"

namespace common::ThreadManager {

using engine::IsMainThread;

}
