/*
 * Takes a message through the table, stores the new state, announces it and hands out the
 * commands. HandOut covers listeners that throw and Supervise covers tasks; both end in
 * AnswerForFailed, which sends a neutral reply back through Send so that a broken step does not
 * hold up start-up. Both note the restart count first and stay silent if it has changed.
 */
#include "app/loop/AppUpdater.h"
#include "app/loop/AppTable.h"
#include "app/loop/NeutralReply.h"
#include "common/log/DebugTarv.h"
#include "engine/base/Log.h"
#include "engine/flow/Clock.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

void Trace(const AppModel& before, const Msg& msg, const AppModel& after, const std::vector<Cmd>& commands) {
    std::vector<std::string> names;
    for (const Cmd& command : commands) names.emplace_back(command.Name());
    DebugTarv::Log(DebugTag::Client, Format("AppUpdater: {0} received {1} => {2} with cmds {3}", before.Name(), msg.Name(),
                                            after.Name(), Join(names, ", ")));
}

}

AppUpdater::AppUpdater(const ILocalAssets& localAssets) : msgs([this](const Msg& msg) { Send(msg); }), localAssets(localAssets) {
    // The first loop alive keeps this place; another one built meanwhile does not replace it.
    if (!Instance) Instance = this;
}

AppUpdater::~AppUpdater() {
    EndAll();
    if (Instance == this) Instance = nullptr;
}

void AppUpdater::Send(const Msg& msg) {
    // A copy, because a message sent by a listener changes the model before this call is done.
    const AppModel before = model;
    const std::optional<AppTable::Transition> handled = AppRules().handle(msg, before, global, localAssets);
    if (!handled)
        DebugTarv::LogErrorFormat(DebugTag::Client, "[AppUpdater.Update]: Unhandled message {0} in state {1}", msg, before);
    const AppTable::Transition transition = handled.value_or(AppTable::Transition::Stay());
    const AppModel after = transition.next.value_or(before);

    model = after;
    // Counted before anything is handed out, so the commands of this transition already belong to
    // the new run.
    if (after.Is<AppModel::Restarting>() && !before.Is<AppModel::Restarting>()) ++run;
    if (after.Kind() != before.Kind()) Announce(before, after, msg);
    Trace(before, msg, after, transition.commands);
    for (const Cmd& command : transition.commands) HandOut(command);
    if (transition.afterwards) transition.afterwards();
}

// A listener's failure must not cost the new state its commands.
void AppUpdater::Announce(const AppModel& before, const AppModel& after, const Msg& msg) {
    try {
        StateChanged.Raise(before, after, msg);
    } catch (const std::exception&) {
        LogFailure(std::current_exception(), "AppUpdater.StateChanged");
    }
}

void AppUpdater::HandOut(const Cmd& command) {
    // The listener may restart the loop before it throws: run then goes from 0 to 1, and the old
    // step gets no reply.
    const int handedOutIn = run;
    try {
        CommandSent.Raise(command);
    } catch (const std::exception&) {
        LogFailure(std::current_exception(), command.ToString());
        if (run == handedOutIn) AnswerForFailed(command);
    }
}

Task<> AppUpdater::Supervise(Cmd command, Task<> execution) {
    const int handedOutIn = run;
    try {
        const bool finished = co_await execution;
        if (finished) co_return;
        // Kept to compare after the frame: if the model has changed by then, even within the same
        // state, no reply is sent.
        const AppModel endedIn = model;
        co_await NextFrame(); // if the whole app is ending, start-up must not go on
        if (model != endedIn) co_return;
    } catch (const std::exception&) {
        LogFailure(std::current_exception(), command.ToString());
    }
    if (run == handedOutIn) AnswerForFailed(command);
}

// Not if the executor had answered before it failed, or start-up has moved on for another reason.
void AppUpdater::AnswerForFailed(const Cmd& command) {
    const std::optional<Msg> reply = NeutralReply(command, global);
    if (!reply) return;
    const bool inFunnel = model.Is<AppModel::InFunnel>() || model.Is<AppModel::FetchingServerUserInFunnel>();
    // The funnel spans two states, so the reply for RunFunnel is tied to these instead of to what
    // the table accepts.
    const bool awaited = command.Is<Cmd::RunFunnel>() ? inFunnel : AppRules().WaitsFor(model.Kind(), reply->Kind());
    if (awaited) Send(*reply);
}

}
