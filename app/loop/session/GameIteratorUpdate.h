// The transition table of the game-session loop.
#pragma once
#include "app/loop/Updater.h"
#include "app/loop/session/Families.h"

namespace app {
class GlobalModel;
}

namespace app::mvu {

using Transition = TransitionOf<Model, Cmd>;

namespace GameIteratorUpdate {

// A message that the state has no rule for is logged and changes nothing.
Transition Update(const Msg& msg, const Model& model, const GlobalModel& global);

}

}
