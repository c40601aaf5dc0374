// The points that a child earns by playing, and the gifts for them.
#include "app/gifts/MetaGameController.h"
#include "app/webview/api/PageRoute.h"

using namespace engine;
using namespace app::page_api;

namespace app {

namespace {

Response HandleMetaGetCounter(const Request&) {
    // Both numbers are read within one call without a wait, so current and max belong together.
    const MetaGameController& meta = MetaGameController::Instance();
    return RespondJson(Json(Json::Members{{"current", meta.GetPoints()}, {"max", meta.GetMaxPoints()}}).Compact());
}

// Answers 400 to whatever is asked. It reads nothing that could throw, so its route goes without a
// refusal.
Response HandleMetaGetAvailableGift(const Request&) {
    return Respond400("obsolete, use /meta/get-info instead");
}

Response HandleGetMetaInfo(const Request&) {
    const MetaGameController& meta = MetaGameController::Instance();
    const Json info =
        Json::Members{{"availableGift", meta.AvailableGift()}, {"collectedGifts", ToJson(meta.GetCollectedGifts())}};
    return RespondJson(info.Compact());
}

Response HandleMetaGameLaunched(const Request& request) {
    // Text throws when "game" is missing, and then no launch is counted. The counter is read after
    // GameLaunched, so the answer already reflects this launch.
    MetaGameController::Instance().GameLaunched(Body(request).Text("game"));
    return HandleMetaGetCounter(request);
}

// A route's Handler is built from a plain function pointer. With the operation as a template
// argument, Call<&Meta::TakeGift> is such a function, where a lambda with a capture would not fit.
// The operations return nothing, so a failure reaches the page only if they throw.
template <void (MetaGameController::*operation)()> Response Call(const Request&) {
    (MetaGameController::Instance().*operation)();
    return RespondOk();
}

}

PageRoutes MetaRoutes() {
    using Meta = MetaGameController;
    // The text in Named is what the log and the body of the 400 show. It need not be the handler's
    // name: a failed game-launched appears as HandleMetaCompleteGame.
    return {
        {"/meta/counter", HandleMetaGetCounter, Named("HandleMetaGetCounter")},
        {"/meta/available-gift", HandleMetaGetAvailableGift},
        {"/meta/get-info", HandleGetMetaInfo, Named("HandleGetMetaInfo")},
        {"/meta/game-launched", HandleMetaGameLaunched, Named("HandleMetaCompleteGame")},
        {"/meta/take-gift", Call<&Meta::TakeGift>, Named("HandleMetaTakeGift")},
        {"/meta/cheat-unlock-gift", Call<&Meta::Cheat_UnlockNextGift>, Named("HandleMetaCheatUnlockGift")},
        {"/meta/cheat-unlock-all-gifts", Call<&Meta::Cheat_UnlockAllGifts>, Named("HandleMetaCheatUnlockAllGifts")},
        {"/meta/cheat-clear-progress", Call<&Meta::Cheat_ClearProgress>, Named("HandleMetaCheatClearProgress")},
    };
}

}
