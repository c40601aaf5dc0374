// For what only one task may do at a time. `const auto lock = saving.Take();` in a task is released however the task ends.
#pragma once
#include <memory>

namespace engine {

class TaskLock {
public:
    using Token = std::shared_ptr<const void>;

    // Whoever finds it locked waits: `while (saving.Locked()) co_await NextFrame();`
    bool Locked() const { return !held.expired(); }
    [[nodiscard]] Token Take() {
        const auto token = std::make_shared<const char>();
        held = token;
        return token;
    }

private:
    std::weak_ptr<const void> held;
};

}
