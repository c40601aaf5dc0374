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

void HostedGame::ComeAgain() {
    const Json record = host->record;
    host.reset();
    game.Frame();
    host.emplace(played).record = record;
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
