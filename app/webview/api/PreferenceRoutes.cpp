// The small texts that pages keep in the app.
#include "app/data/PlayerPrefsHelper.h"
#include "app/webview/api/PageRoute.h"

using namespace app::page_api;

namespace app {

namespace {

Response LoadPlayerPrefs(const Request& request) {
    // A missing key is looked up as the empty text, and a load that yields nothing answers with an
    // empty text, not an error. Only a body that is no JSON object is refused.
    return RespondJson(PlayerPrefsHelper::LoadPrefs(Body(request).TextOrEmpty("key")).Or(""));
}

Response LoadIntPlayerPrefs(const Request& request) {
    return RespondJson(PlayerPrefsHelper::LoadIntPrefs(Body(request).TextOrEmpty("key")).Or(""));
}

Response SavePlayerPrefs(const Request& request) {
    const Body body(request);
    // A request without a value stores the empty text under the key. A false from the helper is
    // answered with a 400 directly, so it does not pass through the refusal and its log line.
    const bool saved = PlayerPrefsHelper::SavePrefs(body.TextOrEmpty("key"), body.TextOrEmpty("value"));
    return saved ? RespondJson("") : Respond400("data not saved");
}

}

PageRoutes PreferenceRoutes() {
    constexpr char unreadable[] = " Error on parse request body";
    return {
        {"/player_prefs/load", LoadPlayerPrefs, Logged("LoadPlayerPrefs", unreadable)},
        {"/player_prefs_int/load", LoadIntPlayerPrefs, Logged("LoadIntPlayerPrefs", unreadable)},
        {"/player_prefs/save", SavePlayerPrefs, Logged("SavePlayerPrefs", unreadable)},
    };
}

}
