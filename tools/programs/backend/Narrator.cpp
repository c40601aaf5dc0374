/*
 * Reports on stdout what the command queues held and how commands ended. The constructor
 * subscribes to the loading of queues; each one loaded is remembered by address, so it must
 * outlive later calls of Queued, which adds up what still waits.
 */
#include "tools/programs/backend/Narrator.h"
#include "engine/base/Strings.h"
#include <iostream>

using namespace engine;
using namespace app;

namespace backend_tool {

void Say(std::string_view line) {
    // std::endl flushes, so lines already said are not lost if the process is killed.
    std::cout << line << std::endl;
}

Narrator::Narrator() {
    CommandsQueue::Loaded().Subscribe(*this, &Narrator::QueueLoaded);
}

void Narrator::QueueLoaded(const CommandsQueue& queue, int, int storedCount) {
    queues.push_back(&queue);
    if (storedCount > 0)
        Say(Format("queue {0}: {1} stored, {2} after merging", queue.QueueId(), storedCount, queue.Queue().size()));
}

std::size_t Narrator::Queued() const {
    std::size_t count = 0;
    for (const CommandsQueue* queue : queues) count += queue->Queue().size();
    return count;
}

void Narrator::HandleSuccess(const IWebCommand& command) {
    Say(Format("  {0} has arrived {1}", command.TypeName(), command.GetBody()));
}

void Narrator::HandleNetworkError(const IWebCommand& command) {
    Say(Format("  {0} had a network error", command.TypeName()));
}

void Narrator::HandleHttpError(const IWebCommand& command) {
    Say(Format("  {0} was refused with {1}", command.TypeName(), command.StatusCode()));
}

}
