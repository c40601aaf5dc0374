/*
 * Builds the services, detaches them from the process at the end, and answers the few questions
 * that others put to them as a whole.
 */
#include "app/root/Services.h"
#include "app/catalog/host/ProgressProviderWrapper.h"
#include "app/config/UrlData.h"
#include "app/crash/CrashlyticsWrapper.h"
#include "app/data/RealmDatabase.h"
#include "app/messages/CindralMessagesBroadcaster.h"
#include "common/settings/AdminData.h"
#include "engine/scene/Engine.h"
#include "kit/WebDownloader.h"

using namespace engine;

namespace app {

Services::Services(StartOptions options)
    : options(std::move(options)), proxy(!common::AdminData::IS_DEV),
      scenes(SceneTransitionSettings::Load(Engine::Current().App())) {}

Services::~Services() {
    // This body runs before the members are destroyed. The globals reset here outlive this object,
    // so they must let go of it while its parts still exist.
    kit::WebDownloader::SetDefaultClient(std::make_shared<kit::LocalhostDownloadHandler>());
    CrashlyticsWrapper::SetReporter(nullptr);
    UrlData::Urls.reset();
    RealmDatabase::Dispose();
}

std::shared_ptr<common::IProgressProviderWrapper> Services::ProgressOf(std::int64_t account) {
    return std::make_shared<ProgressProviderWrapper>(hosting.saver, account);
}

bool Services::IsMetaGameOnMap() const {
    // Reads gifts, the last member to be built, so this has no valid answer during construction.
    return gifts.Type == MetaType::Map;
}

void Services::BroadcastReinitializeMessage() {
    CindralMessagesBroadcaster::Instance().BroadcastReinitializeMessage();
}

}
