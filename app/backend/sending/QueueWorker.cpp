#include "app/backend/sending/QueueWorker.h"
#include "engine/base/Random.h"
#include "engine/flow/Clock.h"

namespace app {

SharedCommand QueueWorker::TakeNextCommand() {
    if (GetClock().realTime < frozenTill || PendingCommand()) return nullptr;
    for (CommandAction& action : queue.Actions()) {
        // The version check comes before there is a token, and must get past the saves of an earlier run.
        if (action.IsProcessing || action.Command->WaitsForSignIn()) continue;
        if (!action.Command->CanSend()) return nullptr;
        action.IsProcessing = true;
        return action.Command;
    }
    return nullptr;
}

SharedCommand QueueWorker::PendingCommand() const {
    for (const CommandAction& action : queue.Queue())
        if (action.IsProcessing && !action.Command->IsRead()) return action.Command;
    return nullptr;
}

void QueueWorker::Freeze() {
    currentMaxDelay = std::clamp(currentMaxDelay * 2, 2.f, MAX_DELAY);
    frozenTill = GetClock().realTime + engine::Random(0, currentMaxDelay);
}

void QueueWorker::Unfreeze() {
    frozenTill = 0;
    currentMaxDelay = 0;
}

}
