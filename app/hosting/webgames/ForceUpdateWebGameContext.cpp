/*
 * Makes a bundle context out of a web game's configured build, and returns a Failure before
 * anything is constructed if the game, its build or a readable version is lacking.
 */
#include "app/hosting/webgames/ForceUpdateWebGameContext.h"
#include "app/hosting/GameHelper.h"
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

Result<std::shared_ptr<ForceUpdateWebGameContext>> ForceUpdateWebGameContext::Of(const std::string& gameId) {
    const std::optional<GameData> game = GameHelper::FindWebGlGame(gameId);
    if (!game || !game->Build) return Failure{"the configuration has no build of '" + gameId + "'"};
    const auto version = VersionNumber::Parse(game->Build->Version.value_or(""));
    if (!version) return Failure{Format("'{0}' is no version of '{1}'", game->Build->Version, gameId)};
    // The version is written out from its parsed form, so the bundle info and ConfigVersion agree
    // however the configuration spells it.
    const WebBundleInfo info(gameId, version->ToString(), GameHelper::GetDownloadUrlByGameId(gameId), game->Build->ZipSize, true);
    return std::make_shared<ForceUpdateWebGameContext>(info, *version);
}

}
