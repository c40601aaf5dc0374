// What a step of start-up answers when its executor fails, so that start-up never waits for ever.
#pragma once
#include "app/loop/Cmd.h"

namespace app {

// The answer that lets start-up go on with defaults; the step's failure where the app cannot do without it.
// None for a command that nobody waits for.
std::optional<Msg> NeutralReply(const Cmd& command, IGlobalModel& global);

}
