#include "common/settings/AdminData.h"
#include "engine/base/Log.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace common {

namespace {

AdminData Load() {
    const std::string file = "common/resources/AdminPanel/Prod/AdminData.json";
    const Result<std::string> text = ReadFile(PackagedRoot() / file);
    const Result<AdminData> data = text ? FromJsonText<AdminData>(*text, {.refuseUnknown = true}) : Failure{text.Why()};
    if (!data) Log(LogLevel::Fault, file + ": " + data.Why());
    return data.Or({});
}

}

AdminData& AdminData::Instance() {
    static AdminData instance = Load();
    return instance;
}

void AdminData::Describe(JsonMembers& members) {
    members("_envName", envName);
    members("_connectionsData", connectionsData);
    members("_debugMaskData", debugMaskData);
    members("_pluginsData", pluginsData);
}

void ConnectionsData::Describe(JsonMembers& members) {
    members("_clusterHost", ClusterHost);
    members("_apiHost", ApiHost);
    members("_testApiHost", TestApiHost);
    members("_pushHost", PushHost);
    members("_messengerHost", MessengerHost);
}

void DebugMaskData::Describe(JsonMembers& members) {
    members("_forceRunClientMask", ForceRunClientMask);
    members("_debugMask", DebugMask);
}

void PluginsData::Describe(JsonMembers& members) {
    members("_isReleaseIosPushNotifications", IsReleaseIosPushNotifications);
    members("_allowFakeSignIn", AllowFakeSignIn);
}

void GameCheatsData::Describe(JsonMembers& members) {
    members("_autoRunGame", AutoRunGame);
    members("_runTutorial", RunTutorial);
}

}
