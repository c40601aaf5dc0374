/*
 * Plays a game through a row of hosts in one lasting test scene. ChangeHost makes each change and
 * hands the record and the gifts on to the new host. FollowLaunch puts the map game and its record
 * aside for ReturnToMap, and each new host still has to be started.
 */
#include "engine/drawing/Camera.h"
#include "engine/sound/Mixer.h"
#include "engine/storage/Preferences.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/visit/Visit.h"

using namespace engine;

namespace shared {

HostedGame::HostedGame(kit::Game hosted) : played(std::move(hosted)), host(std::in_place, played) {
    Preferences::DeleteAll(); // a new device, whichever tests ran in this process before
}

// The record comes by value and the gifts are copied first, since the callers' record and the
// gifts may belong to the host that is destroyed here. One frame passes without a host before the
// next is made.
void HostedGame::ChangeHost(const kit::Game& next, Json record) {
    const kit::MetaInfo gifts = host->metaInfo;
    host.reset();
    game.Frame();
    host.emplace(played = next).record = std::move(record);
    host->metaInfo = gifts;
}

void HostedGame::ComeAgain() {
    ChangeHost(played, host->record);
}

void HostedGame::FollowLaunch(kit::Game launched) {
    const auto launch =
        std::ranges::find(host->messages, Json("catalog.w.launch_game"), [](const Json& one) { return one["m"]; });
    ASSERT_TRUE(launch != host->messages.end() && (*launch)["gameId"] == launched.id) << launched.id << " was not launched";
    // Must come before ChangeHost, which overwrites played.
    map.emplace(played, host->record);
    Json record = host->record;
    record.Set("webgame", Json::Members{{"id", launched.id}, {"gameParams", (*launch)["gameParams"]}});
    ChangeHost(launched, record);
}

void HostedGame::ReturnToMap(bool success) {
    // Without a launch before it, the present game counts as the map. Otherwise the map's record
    // is as it was at the launch, without what the launched game changed in its own.
    auto [mapGame, record] = std::exchange(map, std::nullopt).value_or(std::pair(played, host->record));
    Json& gameParams = *record.FindPath("webgame.gameParams");
    Json::List params = gameParams["params"].Items();
    // An older result goes, so that the map finds just one.
    std::erase_if(params, [](const Json& one) { return one.Find("success"); });
    params.push_back(Json::Members{{"success", success ? "true" : "false"}});
    gameParams.Set("params", params);
    ChangeHost(mapGame, record);
}

void HostedGame::AskForMapLevel(int level) {
    SetParams(R"({ "gameMapLevel": )" + std::to_string(level) + "}");
}

void HostedGame::SetParams(const std::string& params) {
    host->record.Merge(*Json::Parse(R"({ "webgame": { "gameParams": )" + params + "} }"));
}

Vector HostedGame::OnScreen(Vector inWorld) {
    return Camera::Main()->WorldToScreen(inWorld);
}

Object& HostedGame::At(std::string_view path) const {
    for (Object* scene : host->scope->Scenes())
        if (const auto found = scene->At(path)) return *found;
    throw std::runtime_error("no scene of the game has '" + std::string(path) + "'");
}

Ref<Object> HostedGame::Back() const {
    return host->miniGame ? host->backButton : Visit::Of(*host->scope).BackButton();
}

void HostedGame::PressBack() {
    game.Tap(*Back());
}

int HostedGame::TimesPlayed(std::string_view clip) const {
    return game.Get<Mixer>().TimesPlayed(clip);
}

}
