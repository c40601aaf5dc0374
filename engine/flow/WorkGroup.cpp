/*
 * Counts work by shared pointers whose deleter lowers the count, so Wait returns once the last is
 * gone.
 */
#include "engine/flow/WorkGroup.h"

namespace engine {

void WorkGroup::Start(std::function<void()> work) {
    StartOnWorker([member = Join(), work = std::move(work)] { work(); });
}

void WorkGroup::Wait() {
    std::unique_lock held(lock);
    left.wait(held, [&] { return members == 0; });
}

std::shared_ptr<void> WorkGroup::Join() {
    const auto leave = [](WorkGroup* group) {
        // Held through the notification too, or a waiter could destroy the group before it.
        const std::lock_guard held(group->lock);
        --group->members;
        group->left.notify_all();
    };
    const std::lock_guard held(lock);
    ++members;
    return {this, leave};
}

}
