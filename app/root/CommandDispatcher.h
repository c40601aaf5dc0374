// Hands each command of the app loop to its executor, and sees to it that start-up never waits for ever.
//
// The executor of a step answers before it ends. If it fails, ends in silence or takes too long, that is a fault in the log,
// and the loop gets the step's neutral reply. A restart ends all executors that still wait, so that none answers into the next
// run: work that must go on belongs to a service, and the executor only awaits it.
#pragma once
#include "app/loop/AppUpdater.h"

namespace app {

class CommandDispatcher : public engine::Companion {
public:
    using Executor = std::function<engine::Task<>(const Cmd&)>;
    static constexpr double stepSeconds = 45;

    CommandDispatcher(engine::Owner& owner, AppUpdater& loop);

    // In place of the one before.
    void Set(Cmd::Case command, Executor executor) { executors[int(command)] = std::move(executor); }
    bool HasExecutor(Cmd::Case command) const { return bool(executors[int(command)]); }
    void HandleAppCommand(const Cmd& command);

private:
    engine::Task<> Dispatch(Cmd command);
    engine::Task<> Begin(const Cmd& command);
    engine::Task<> ApplyQueue(std::vector<Cmd> queue);
    engine::Task<> SendNextFrame(Msg msg);
    bool IsStep(const Cmd& command, const AppModel& state) const;

    AppUpdater& loop;
    std::array<Executor, Cmd::caseCount> executors;
    std::vector<engine::Task<>> waiting;
    int restarts = 0;
};

}
