/*
 * Gathers what is known at launch, lets the game add to it, and lays it under the data of each
 * event. StartUp has to run first, since it sets the properties afresh.
 */
#include "app/hosting/builtin/LaunchedGameData.h"
#include "app/hosting/GameHelper.h"
#include "app/hosting/GameSession.h"
#include "app/messages/Loops.h"

using namespace engine;

namespace app {

void LaunchedGameData::StartUp(const GameSession& session) {
    extendedId = GameHelper::TryModifyGameId(session.gameId, session.gameParams);
    // Only the presence of the entry counts, not its value.
    launchFromIcon = session.gameParams.FindExact("LaunchFromIcon");
    const std::string type = GameParamsUtils::TryGetGameType(session.gameParams);
    // Without a game type, GameName repeats the id in Game.
    eventProperties = Json::Members{{"ConfigUrl", session.configUrl.empty() ? "empty_cfg_url" : session.configUrl},
                                    {"Game", extendedId},
                                    {"GameName", type.empty() ? extendedId : type}};
}

void LaunchedGameData::SetAnalyticsProperties(const Json& properties, bool clear) {
    if (clear) eventProperties = Json::Members();
    for (const auto& [name, value] : properties.Entries()) eventProperties.Set(name, value);
}

int LaunchedGameData::PlayTime() const {
    // It is 0 until the game has started. Halves go to the even number by default, so 2.5 seconds
    // count as 2.
    return startGameTime ? int(std::nearbyint(std::chrono::duration<float>(DateTime::UtcNow() - *startGameTime).count())) : 0;
}

Json LaunchedGameData::EventData(const std::string& action, const Json& parameters) const {
    // Works on a copy, so one event's parameters do not leak into the next.
    Json data = eventProperties;
    for (const auto& [name, value] : parameters.Entries()) data.Set(name, value);
    data.Set("Action", action);
    data.Set("PlayTime", PlayTime());
    data.Set("GameStarted", startGameTime.has_value());
    data.Set("ChildAge", int(Loops::Global().User.Personal.AgeCategory()));
    if (launchFromIcon) data.Set("LaunchFromIcon", "True");
    return data;
}

}
