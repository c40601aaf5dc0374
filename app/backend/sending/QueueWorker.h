// Decides what one queue may send now: one write at a time, and nothing while it backs off after a network error.
#pragma once
#include "app/backend/sending/CommandsQueue.h"

namespace app {

class QueueWorker : public engine::Owner {
public:
    static constexpr float MAX_DELAY = 300;

    QueueWorker(std::string queueId, IQueueProxyPersistentStorage* storage) : queue(std::move(queueId), storage) {}

    CommandsQueue queue;

    // The command to send in this frame, which counts as running from now on; or none.
    SharedCommand TakeNextCommand();
    // The write whose exchange is running, or none.
    SharedCommand PendingCommand() const;

    // For a random time of up to 2, 4, 8 … 300 seconds, so that devices don't all come back at once.
    void Freeze();
    void Unfreeze();

private:
    double frozenTill = 0;
    float currentMaxDelay = 0;
};

}
