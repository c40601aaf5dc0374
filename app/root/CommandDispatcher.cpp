/*
 * Runs each command as a task that the loop supervises, and throws when a step brings no answer,
 * so that the loop can go on. Tasks that are not done yet are kept in a list, which a restart
 * stops and empties.
 */
#include "app/root/CommandDispatcher.h"
#include "app/loop/AppAnalytics.h"
#include "app/loop/AppTable.h"
#include "app/loop/NeutralReply.h"
#include "engine/scene/Engine.h"

using namespace engine;

namespace app {

CommandDispatcher::CommandDispatcher(Owner& owner, AppUpdater& loop) : Companion(owner), loop(loop) {
    Set(Cmd::Case::ApplyQueueWithPauseBetween,
        [this](const Cmd& command) { return ApplyQueue(command.As<Cmd::ApplyQueueWithPauseBetween>()->queue); });
    Set(Cmd::Case::SendMessage, [this](const Cmd& command) { return SendNextFrame(command.As<Cmd::SendMessage>()->msg); });
    loop.CommandSent.Subscribe(*this, &CommandDispatcher::HandleAppCommand);
}

void CommandDispatcher::HandleAppCommand(const Cmd& command) {
    loop.Supervise(command, Dispatch(command));
}

Task<> CommandDispatcher::Dispatch(Cmd command) {
    const AppModel issuedIn = loop.Model();
    const auto began = std::chrono::steady_clock::now();
    AppAnalytics::OnCommandStart(command);
    const Task<> execution = Begin(command);
    // A queue is awaited before its end is logged, so its duration covers all its pauses. For
    // other commands it covers only the part until the executor first waits.
    if (command.Is<Cmd::ApplyQueueWithPauseBetween>()) co_await execution;
    AppAnalytics::OnCommandEnd(command, AppAnalytics::DurationSince(began));

    if (!IsStep(command, issuedIn)) {
        co_await execution;
        co_return;
    }
    co_await FirstOf(*this, execution, Seconds(stepSeconds));
    // A changed state means that the loop has moved on, so the executor may finish its work
    // undisturbed, even past the limit.
    if (loop.Model() != issuedIn || Engine::Current().Quitting()) co_return;
    const bool hangs = !execution.Done();
    // Stopped before the throw, so that a late answer can't follow the neutral reply.
    execution.Stop();
    throw std::runtime_error(hangs ? "the executor takes too long" : "the executor gave no answer");
}

Task<> CommandDispatcher::Begin(const Cmd& command) {
    if (command.Is<Cmd::Restart>()) {
        ++restarts;
        // The list is emptied first, so stopping a task can't change the list being walked.
        for (const Task<>& abandoned : std::exchange(waiting, {})) abandoned.Stop();
    }
    const int restartsBefore = restarts;
    const Executor executor = executors[command.Index()];
    const Task<> execution = executor ? executor(command) : Ready();
    // The executor may itself have caused a restart before it was put on the list. The counter
    // shows this, say 3 before and 4 after. A Restart command counts itself earlier, so it doesn't
    // stop its own task.
    if (restarts != restartsBefore) execution.Stop();
    std::erase_if(waiting, [](const Task<>& task) { return task.Done(); });
    if (!execution.Done()) waiting.push_back(execution);
    return execution;
}

Task<> CommandDispatcher::ApplyQueue(std::vector<Cmd> queue) {
    for (const Cmd& command : queue) {
        co_await NextFrame();
        HandleAppCommand(command);
    }
}

Task<> CommandDispatcher::SendNextFrame(Msg msg) {
    co_await NextFrame();
    loop.msgs.Send(msg);
}

bool CommandDispatcher::IsStep(const Cmd& command, const AppModel& state) const {
    // Later states take this one's answer too, but stay where they are.
    if (command.Is<Cmd::HandleLocalAssetsAndForget>()) return state.Is<AppModel::LocalAssetsHandling>();
    // A step is a command with a neutral reply of the very kind that the given state waits for.
    const std::optional<Msg> reply = NeutralReply(command, loop.GlobalModel());
    return reply && AppRules().WaitsFor(state.Kind(), reply->Kind());
}

}
