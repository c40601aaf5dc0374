/*
 * Loads the list of packaged games for this version of the app into the static Config. The address
 * made from host, path and version serves to find the packaged copy, which is then read as JSON.
 */
#include "app/config/StreamingAssetsGamesLatestData.h"
#include "app/content/PackagedContent.h"
#include "app/content/UrlFormatHelper.h"
#include "common/files/JsonUtilities.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "common/settings/AdminData.h"

using namespace engine;
using namespace common;

namespace app {

std::string StreamingAssetsGamesLatestData::UrlToConfig() {
    return UrlFormatHelper::CombineUri({AdminData::Instance().ClusterHost(), "/latest/web-games", ApplicationUtils::Version()});
}

Task<> StreamingAssetsGamesLatestData::Load() {
    // Kept from before the wait, so the error below names the address that was really looked up.
    const std::string url = UrlToConfig();
    const std::string file = PackagedContent::CopyOf(url).value_or("");
    const auto loaded = co_await JsonUtilities::LoadJsonFile<StreamingAssetsGamesConfig>(file);
    // Puts a new object in place, so whoever holds the old pointer still has a whole list.
    Config = loaded ? std::make_shared<StreamingAssetsGamesConfig>(*loaded) : nullptr;

    const std::string writer = "[StreamingAssetsGamesLatestData.Load] ";
    if (Config) DebugTarv::Log(DebugTag::Client, writer + "Config is loaded: " + Config->ToString());
    else DebugTarv::LogError(DebugTag::Critical, writer + "Config from streaming assets is null! url: " + url);
}

}
