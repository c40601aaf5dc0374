// Decides what one queue may send now. Writes go one at a time, and a command waits only for earlier writes about the same thing.
// Exponential back-off: a command that the server puts off is tried again after longer and longer rests, and others pass it
// meanwhile. After two such answers in a row the others rest, too, except new ones. While no server can be reached, all rest.
#pragma once
#include "app/backend/sending/CommandsQueue.h"

namespace app {

class QueueWorker : public engine::Owner {
public:
    static constexpr float MAX_DELAY = 300;
    static constexpr double LONGEST_RETRY_AFTER = 3600;

    QueueWorker(std::string queueId, IQueueProxyPersistentStorage* storage) : queue(std::move(queueId), storage) {}

    CommandsQueue queue;

    // The command to send in this frame, which counts as running from now on; or none.
    SharedCommand TakeNextCommand();
    // The write whose exchange is running, or none.
    SharedCommand PendingCommand() const;
    // Whether a write that rests is ahead of it.
    bool IsHeldUp(const CommandAction& action) const;
    bool IsWrittenAfter(const CommandAction& answered) const;
    // What is being read about the same thing may have been answered before this write.
    void OutdateReads(const CommandAction& written);
    // The write that this one has to wait for, or none.
    const CommandAction* HolderOf(const CommandAction& action) const;

    // Both for a random time of up to 2, 4, 8 … 300 seconds, so that devices don't all come back at once.
    // The server may ask for more time.
    void PutOff(CommandAction& action, double retryAfter);
    void Freeze();
    void Unfreeze();
    // Reads the stored queue, if that is still to be done.
    void LoadQueue();

private:
    double Rest(float& longest);

    double frozenTill = 0, othersRestTill = 0, loadingRestsTill = 0;
    float currentMaxDelay = 0, othersMaxDelay = 0;
    bool wasRefused = false; // the latest that had an answer
    bool loaded = false;
};

}
