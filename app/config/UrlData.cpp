/*
 * Loads the app's addresses and publishes them as one shared set. Load asks ClientConfigUtil for
 * the document, takes the mock if there is none, stores the set and then raises UrlDataLoaded. A
 * new Urls starts from AppIdentity and the built-in static data, which the document can override.
 */
#include "app/config/UrlData.h"
#include "app/content/ClientConfigUtil.h"
#include "app/content/UrlFormatHelper.h"
#include "app/records/AppIdentity.h"
#include "common/settings/AdminData.h"

using namespace engine;

namespace app {

namespace {

using UrlsByKey = std::map<std::string, std::string>;

std::string StaticDataUrl(const std::string& name) {
    return "json-storage://staticdatagamesurls/" + name + ".json";
}

UrlsByKey BuiltInStaticDataUrls() {
    UrlsByKey urls;
    // Each key is also the file's name: "math" leads to "math.json".
    for (const char* key : {"cats", "cats2", "math", "reading", "smiles", "syntax"}) urls[key] = StaticDataUrl(key);
    return urls;
}

Result<UrlsByKey> ReadStaticDataUrls(const Json& json) {
    // Null means the built-in map. Anything else is read as a complete map, and no built-in keys
    // are added to it.
    return json.IsNull() ? BuiltInStaticDataUrls() : FromJson<UrlsByKey>(json);
}

}

Urls::Urls()
    : GooglePlayUrl(AppIdentity::Instance().GooglePlayUrl), AppStoreUrl(AppIdentity::Instance().AppStoreUrl),
      LintaroLoggingWSUrl(AppIdentity::Instance().LoggingUrl), StaticDataUrls(BuiltInStaticDataUrls()) {}

Urls Urls::GetMock() {
    Urls mock;
    // The mock differs from a new Urls only in these two entries.
    mock.StaticDataUrls["math"] = StaticDataUrl("math2");
    mock.StaticDataUrls["reading"] = StaticDataUrl("reading3");
    return mock;
}

void Urls::Describe(JsonMembers& members) {
    members("google_play_url", GooglePlayUrl);
    members("app_store_url", AppStoreUrl);
    members("logging_ws_connect_url", LintaroLoggingWSUrl);
    members("StaticDataGamesUrls", StaticDataUrls, ReadStaticDataUrls, [](const UrlsByKey& urls) { return ToJson(urls); });
}

std::string UrlData::UrlToConfig() {
    return UrlFormatHelper::CombineUri({common::AdminData::Instance().ClusterHost(), PathToJson});
}

Task<> UrlData::Load(ClientConfigUtil& configs) {
    const auto loaded = co_await configs.LoadDataOnlineFromUrl<app::Urls>(UrlToConfig());
    // The old set is replaced and not changed, so a reader that still holds it is not disturbed.
    Urls = std::make_shared<app::Urls>(loaded ? *loaded : app::Urls::GetMock());
    // Comes last, so that listeners find Urls set. It is raised for the mock too and does not tell
    // which one they got.
    UrlDataLoaded.Raise();
}

}
