// The top of the running app: connects the rooms (steps/), sends the first message, and ticks the services.
// It lies in the lasting scene, so a restart of the flow replaces neither it nor its services.
#pragma once
#include "app/root/CommandDispatcher.h"
#include "app/root/Services.h"
#include "engine/flow/SharedEvent.h"
#include "engine/scene/Object.h"

namespace app {

class AppManager : public engine::Component {
public:
    struct AppStateItem {
        AppModel Model;
        Msg ByMsg;
    };

    Services* services = nullptr;
    const Msgs& msgs() const { return services->loop.msgs; }
    IGlobalModel& global() const { return services->loop.GlobalModel(); }

    // For steps/. An executor takes the app and, if it likes, its command by value; it may be a task.
    template <class Command, class Executor> void On(Executor executor) {
        dispatcher->Set(Command::kind, [this, executor](const Cmd& command) {
            if constexpr (std::invocable<Executor, AppManager&>) return AsExecution([&] { return executor(*this); });
            else return AsExecution([&] { return executor(*this, *command.As<Command>()); });
        });
    }
    // Keeps a subscription to an event of any thread for as long as the app runs.
    void Hold(engine::SharedSubscription subscription) { held.push_back(std::move(subscription)); }
    engine::Event<> Restarting; // after the RestartContainer, while the start scene loads

    CommandDispatcher& Dispatcher() { return *dispatcher; }
    const std::vector<AppStateItem>& AppStatesHistory() const { return history; }
    // The state that the loop is in decides whether it accepts.
    void StartRestartGame() const { msgs().restart(); }

    void Created() override;
    void Started() override;
    void Update() override;
    void FocusChanged(bool focused) override;
    void Quitting() override;
    void Destroyed() override { held.clear(); }

private:
    template <class Call> static engine::Task<> AsExecution(Call call) {
        if constexpr (std::is_void_v<decltype(call())>) return call(), engine::Ready();
        else return call();
    }
    void HandleAppStateChanged(const AppModel& before, const AppModel& after, const Msg& msg);

    std::optional<CommandDispatcher> dispatcher;
    std::vector<engine::SharedSubscription> held;
    std::vector<AppStateItem> history;
    double latestFrame = 0; // by the real clock
};

}
