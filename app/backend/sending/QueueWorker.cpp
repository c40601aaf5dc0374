/*
 * Chooses the next command of one queue and times the tries after failures. TakeNextCommand walks
 * the queue from the front and marks its choice as running; the mark has to be cleared when the
 * exchange is over, or the command is never chosen again. PutOff and Freeze lengthen the rests,
 * and Unfreeze ends the shared ones.
 */
#include "app/backend/sending/QueueWorker.h"
#include "engine/base/Random.h"
#include "engine/flow/Clock.h"

namespace app {

namespace {

constexpr double secondsBetweenLoads = 10;

// The sender counts too, so one user's write never holds up another's.
bool SameThing(const CommandAction& one, const CommandAction& other) {
    return one.Subject == other.Subject && one.Command->Sender == other.Command->Sender;
}

}

SharedCommand QueueWorker::TakeNextCommand() {
    const double now = GetClock().realTime;
    if (now < frozenTill) return nullptr;
    const bool isWriting = PendingCommand() != nullptr;
    for (CommandAction& action : queue.Actions()) {
        const IWebCommand& command = *action.Command;
        if (action.IsProcessing || now < action.RestsTill || (isWriting && !command.IsRead())) continue;
        if (now < othersRestTill && !action.IsWaitedFor()) continue;
        if (command.WaitsForSignIn() || !command.CanSend() || HolderOf(action)) continue;
        action.IsProcessing = true;
        // This try starts after the write that outdated the last one.
        action.IsOutdated = false;
        return action.Command;
    }
    return nullptr;
}

SharedCommand QueueWorker::PendingCommand() const {
    for (const CommandAction& action : queue.Queue())
        if (action.IsProcessing && !action.Command->IsRead()) return action.Command;
    return nullptr;
}

const CommandAction* QueueWorker::HolderOf(const CommandAction& action) const {
    for (const CommandAction& earlier : queue.Queue()) {
        // Compares addresses, so the action must be the queue's own element and not a copy.
        if (&earlier == &action) return nullptr;
        if (!earlier.Command->IsRead() && SameThing(earlier, action)) return &earlier;
    }
    return nullptr;
}

bool QueueWorker::IsHeldUp(const CommandAction& action) const {
    const CommandAction* holder = HolderOf(action);
    return holder && (holder->HadNetworkError || (GetClock().realTime < othersRestTill && !holder->IsWaitedFor()));
}

void QueueWorker::OutdateReads(const CommandAction& written) {
    for (CommandAction& other : queue.Actions())
        if (other.IsProcessing && other.Command->IsRead() && SameThing(other, written)) other.IsOutdated = true;
}

// A later write outdates a read in any case, but an answered write only if both have the same
// type.
bool QueueWorker::IsWrittenAfter(const CommandAction& answered) const {
    return answered.IsOutdated || std::ranges::any_of(queue.Queue(), [&](const CommandAction& other) {
               return &other > &answered && !other.Command->IsRead() && SameThing(answered, other) &&
                      (answered.Command->IsRead() || other.Command->TypeName() == answered.Command->TypeName());
           });
}

double QueueWorker::Rest(float& longest) {
    // From 0 the ceiling goes 2, 4, 8 and so on to 256, then stays at 300.
    longest = std::clamp(longest * 2, 2.f, MAX_DELAY);
    return engine::Random(0, longest);
}

void QueueWorker::PutOff(CommandAction& action, double retryAfter) {
    const double rest = Rest(action.MaxRest);
    // If the server names 40 seconds, a drawn rest of 1.5 becomes 40; a named day is cut to an
    // hour.
    action.RestsTill = GetClock().realTime + std::max(rest, std::min(retryAfter, LONGEST_RETRY_AFTER));
    // The first refusal is only noted; the second in a row makes the others rest.
    if (std::exchange(wasRefused, true)) othersRestTill = GetClock().realTime + Rest(othersMaxDelay);
}

void QueueWorker::Freeze() {
    frozenTill = GetClock().realTime + Rest(currentMaxDelay);
}

// A command's own rest and its ceiling stay as they are.
void QueueWorker::Unfreeze() {
    wasRefused = false;
    frozenTill = othersRestTill = 0;
    currentMaxDelay = othersMaxDelay = 0;
}

void QueueWorker::LoadQueue() {
    // A load that fails is tried again after ten seconds, not in each frame.
    if (loaded || GetClock().realTime < loadingRestsTill) return;
    loaded = queue.LoadQueue();
    loadingRestsTill = GetClock().realTime + secondsBetweenLoads;
}

}
