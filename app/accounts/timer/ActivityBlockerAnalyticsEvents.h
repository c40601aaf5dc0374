// Where the play-time timer reports to the analytics listener. Main thread only.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include "engine/flow/Event.h"

namespace app::ActivityBlockerAnalyticsEvents {

inline engine::Event<const common::EventParameters&> TimerEvent, TimerTapEvent, BlockByTimerEvent;
// Where the child is: "AppLoading", "Catalog" or "Game". Whoever starts that sets it.
inline std::string Scene = "unknown";

}
