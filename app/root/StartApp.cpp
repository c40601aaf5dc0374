/*
 * Puts the app into an engine: it describes the installation, mends the database, builds the
 * services, and adds first the lasting scene with the manager, then the start scene. The engine's
 * keeper owns the services, while the manager merely points to them.
 */
#include "app/root/StartApp.h"
#include "app/data/DatabaseHandle.h"
#include "app/records/AppIdentity.h"
#include "app/root/AppComponents.h"
#include "app/root/AppManager.h"
#include "app/webcontent/Package.h"
#include "common/settings/AdminData.h"
#include "engine/scene/Engine.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// An engine's systems end after its last object and its last worker, and that is when the services may go.
struct ServicesKeeper : System {
    using System::System;
    std::unique_ptr<Services> services;
};

void DescribeInstallation() {
    ApplicationUtils::SetVersion(AppIdentity::Instance().Version);
    ApplicationUtils::SetStreamingAssetsPath(PackageFolder());
}

}

AppManager& StartApp(Engine& engine, StartOptions options) {
    DescribeInstallation();
    // Comes before the services are built, so that they find a database file that can be opened.
    DatabaseHandle::MendDamagedFile();
    if (options.shortcutsFolder.empty()) options.shortcutsFolder = DataFolder() / "shortcuts";
    Scope& scope = engine.App();
    scope.resources.SearchFirst("app/resources");
    AddAppComponents(engine.components);

    auto built = std::make_unique<Services>(std::move(options));
    // Taken before the move below, which leaves built null; the services themselves stay at the
    // same address.
    Services& services = *built;
    engine.Get<ServicesKeeper>().services = std::move(built);

    const Ref<Object> lasting = scope.AddScene("Scenes/Lasting");
    lasting->KeepAcrossScenes();
    if (AdminData::IS_DEV) lasting->Add(scope.LoadTemplate("Scenes/Parts/LogSender"));
    AppManager& app = lasting->Add<AppManager>([&](AppManager& made) { made.services = &services; });
    scope.AddScene(services.scenes.Settings.GetSceneName(GameScene::Start));
    return app;
}

}
