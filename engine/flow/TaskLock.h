// A mutex for tasks. It is free again when the token goes, however the task ends:
//     while (saving.Locked()) co_await NextFrame(); // or give up
//     const TaskLock::Token lock = saving.Take();
#pragma once
#include <memory>

namespace engine {

class TaskLock {
public:
    using Token = std::shared_ptr<const void>;

    bool Locked() const { return !held.expired(); }
    // Only while it is not locked: a second token would take the place of the first.
    [[nodiscard]] Token Take() {
        const auto token = std::make_shared<const char>();
        held = token;
        return token;
    }

private:
    std::weak_ptr<const void> held;
};

}
