// The back-end client with all that the app builds around it, and the steps that a developer asks of it.
#pragma once
#include "app/backend/BackendPersistentStorageImpl.h"
#include "app/backend/BackendService.h"
#include "app/backend/CommandsAnalyticsSender.h"
#include "app/backend/ResponseApplier.h"
#include "app/config/ConfigService.h"
#include "app/loop/AppUpdater.h"
#include "app/loop/testing/NoLocalAssets.h"
#include "tools/programs/backend/Narrator.h"
#include "tools/programs/backend/Options.h"

namespace backend_tool {

// The order of the members matters: they are built from top to bottom, and later ones take earlier
// ones by reference, as the applier does with loop and config, and the service with the applier
// and records.
class Session : public engine::Owner, app::IExperimentsAudience {
public:
    explicit Session(Options options);
    // Called here while the members still stand; the destructor of the Owner base runs only after
    // they are gone.
    ~Session() { EndAll(); }

    void Update();
    // A command that cannot be delivered stays queued and so keeps the session unfinished, even
    // when all steps are done.
    bool Finished() const { return steps.Done() && narrator.Queued() == 0; }
    // The app would have dropped its token or shown the update window.
    bool TurnedAway() const { return !loop.Model().Is<app::AppModel::None>(); }

private:
    engine::Task<> TakeSteps();
    engine::Task<> Start();
    engine::Task<> Save(std::string game, std::string progress);
    engine::Task<> Load(std::string game);
    engine::Task<> Rename(std::string name);
    void SignIn();

    bool IsMetaGameOnMap() const override { return false; }
    void BroadcastReinitializeMessage() override {}

    // TakeSteps walks the steps by reference across its waits, so they must not change.
    const Options options;
    // Reads options and therefore has to be declared after it.
    const std::string host = options.host.value_or(app::ApiHost(true));
    Narrator narrator;
    common::CindralLogger logger;
    app::NoLocalAssets assets;
    app::AppUpdater loop{assets};
    app::ConfigService config{app::Language::Rus};
    app::BaseNetworkingService networking{host};
    app::CommandsAnalyticsSender analytics{[] { return nullptr; }};
    app::ResponseApplier applier{loop, config, *this};
    app::BackendPersistentStorageImpl records;
    app::BackendService service{{.host = host}, {logger, networking, analytics}, applier, records};
    engine::SharedSubscription connectionChanges;
    // Declared last and so destroyed first, before the objects that a waiting step still refers
    // to.
    engine::Task<> steps;
};

}
