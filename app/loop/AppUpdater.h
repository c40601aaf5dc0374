// The app loop: takes the app from its first message through start-up to the running catalog. Main thread only.
//
// Sending is synchronous and nests. The next state is stored first; then the commands go out one by one, and an answer sent
// inside a command is handled, with its own commands, before the next one of the outer list.
#pragma once
#include "app/loop/AppModel.h"
#include "app/loop/Cmd.h"
#include "app/loop/ILocalAssets.h"
#include "engine/flow/Event.h"

namespace app {

class AppUpdater : public engine::Owner {
public:
    // The tags of the three batches of local assets.
    static constexpr char ASSETS_FOR_APP_INITIALIZING[] = "ASSETS_FOR_APP_INITIALIZING";
    static constexpr char ASSETS_FOR_FUNNEL_NOT_REQUIRED[] = "ASSETS_FOR_FUNNEL_NOT_REQUIRED";
    static constexpr char ASSETS_TO_LAUNCH_CATALOG[] = "ASSETS_TO_LAUNCH_CATALOG";

    static inline AppUpdater* Instance = nullptr;

    explicit AppUpdater(const ILocalAssets& localAssets);
    ~AppUpdater();

    const Msgs msgs;
    // The old state, the new one and the cause; not for a new record of the same case.
    engine::Event<const AppModel&, const AppModel&, const Msg&> StateChanged;
    // A listener that throws is logged, and its step gets the neutral reply.
    engine::Event<const Cmd&> CommandSent;

    AppModel Model() const { return model; }
    IGlobalModel& GlobalModel() const { return global; }

    // The same care for an executor that is a task: start-up goes on if it fails or is ended, however late.
    // Not after a restart: the new run hands out commands of its own.
    engine::Task<> Supervise(Cmd command, engine::Task<> execution);

private:
    void Send(const Msg& msg);
    void Announce(const AppModel& before, const AppModel& after, const Msg& msg);
    void HandOut(const Cmd& command);
    void AnswerForFailed(const Cmd& command);

    const ILocalAssets& localAssets;
    AppModel model = AppModel::none();
    app::GlobalModel global;
    int run = 0; // counts the restarts
};

}
