// One step of what the catalog wants to happen after a game: another game, or the way back.
#pragma once
#include "app/records/MiniGameType.h"
#include "engine/storage/Json.h"

namespace app {

struct ResolverAction {
    static constexpr char RETURN_TO_CATALOG[] = "goto_catalog";
    static constexpr char START_MINIGAME[] = "start_minigame";
    static constexpr char START_WEBGLGAME[] = "start_webglgame";

    static ResolverAction returnToCatalog();
    static ResolverAction startMinigame(GameId id);
    static ResolverAction startWebGlGame(std::string id, std::string configUrl, engine::Json gameParams = {});
    // "start_minigame&ID[&URL-encoded config URL[&JSON object]]" starts a game of either kind; one that cannot be read is
    // logged and gives none. Every other text, "start_webglgame" too, returns to the catalog.
    static std::optional<ResolverAction> FromString(std::string_view text);

    bool isReturnToCatalog() const { return type == RETURN_TO_CATALOG; }
    bool isStartMinigame() const { return type == START_MINIGAME; }
    bool isStartWebGlGame() const { return type == START_WEBGLGAME; }
    bool operator==(const ResolverAction&) const = default;

    std::string type;
    GameId gameId;
    std::string webGlGameId, webGlGameConfigUrl;
    engine::Json gameParams; // an object, or null
};

}
