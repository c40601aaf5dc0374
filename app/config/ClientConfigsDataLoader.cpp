#include "app/config/ClientConfigsDataLoader.h"
#include "app/config/ClientLatestData.h"
#include "app/config/StreamingAssetsGamesLatestData.h"
#include "app/config/UrlData.h"
#include "app/network/ConnectionStatusManager.h"
#include "engine/flow/Clock.h"

using namespace engine;

namespace app {

Task<> ClientConfigsDataLoader::BeginLoad() {
    if (std::exchange(begun, true)) co_return;
    const bool timedOut = co_await FirstOf(*this, Load(), Seconds(TimeoutConnectionMinutes * 60)) == 1;
    if (timedOut && connection && connection->Status() == GameConnectionStatus::Online) ShowNoInternetConnection.Raise();
}

Task<> ClientConfigsDataLoader::Load() {
    Report("Start");
    Report("InTask_Start");
    co_await StreamingAssetsGamesLatestData::Load();
    Report("StreamingAssetsGamesLatestData_Loaded");
    co_await UrlData::Load(configs);
    Report("UrlData_Loaded");
    co_await ClientLatestData::Load(configs);
    Report("ClientLatestData_Loaded");
    if (LoadWrapperContent) co_await LoadWrapperContent();
    Report("WebGlGameJsText_Loaded");
    Report("InTask_End");
    Report("End");
}

void ClientConfigsDataLoader::Report(const char* phase) const {
    LogEvent.Raise("ClientConfigsDataLoader_Load", {{"Phase", phase}});
}

}
