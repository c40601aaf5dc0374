/*
 * Takes an in-app game from loading to its win screen. Run opens the scope, loads the scene and
 * prepares the game, and throws if the game cannot be had or will not run. Begin then starts it
 * and connects its end, the back button, the pause messages and the analytics; from there on,
 * control comes in through those handlers. They rely on the analytics object, which exists only
 * from Begin on, and pass the main steps on to Loops::Session().
 */
#include "app/hosting/minigames/MiniGameRunner.h"
#include "app/config/RemoteConfig.h"
#include "app/hosting/GameHosting.h"
#include "app/hosting/minigames/ProgressProviderUser.h"
#include "app/messages/InitializeRecord.h"
#include "app/messages/Loops.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/win/ContentCommonUI.h"
#include "kit/InitializeDto.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// Types not listed are looked up by name, so a new game needs no case here if its scene bears the
// same name. With no scene found, as for AnimalPuzzle, Run throws.
std::optional<GameScene> MiniGameTypeToGameScene(MiniGameType type) {
    switch (type) {
    case MiniGameType::Fishes: return GameScene::Match2;
    case MiniGameType::Memory: return GameScene::memory;
    case MiniGameType::Cats: return Loops::Config()->Client.Cats == ClientConfig::CATS_OLD ? GameScene::Cats : GameScene::Cats2;
    case MiniGameType::Read: return GameScene::Reading;
    case MiniGameType::Math: return GameScene::FunnyMath;
    case MiniGameType::AnimalPuzzle: return std::nullopt;
    default: return FromName<GameScene>(NameOf(type));
    }
}

}

Task<> MiniGameRunner::Run() {
    Loops::App().setWebGameInfo(std::nullopt);
    const std::optional<GameScene> scene = MiniGameTypeToGameScene(type);
    const kit::Game* game = hosting.FindGame(MiniGameTypeMapper::MgTypeToString(type).value_or(""));
    // Both are checked before OpenScope, so a game that is not there fails before a scope is
    // opened for it.
    if (!scene || !game) throw std::runtime_error("there is no in-app game " + NameOf(type));
    OpenScope(*game);
    co_await LoadRootScene(*scene, game->scene);
    // The run may have been left while the scene was loading, and the game is then not looked for.
    if (Left()) co_return;

    ShowBackButton([this] { Abandon(); }); // until it has begun, the loop knows no other way back
    miniGame = FindInGame<kit::MiniGameBase>();
    miniGame->TakeRecord(*FromJson<kit::InitializeDto>(InitializeRecord::ForInAppGame(game->id)));
    const bool prepared = co_await miniGame->PrepareToRun(std::make_shared<ProgressProviderUser>(type));
    // The order counts: sounds are preloaded only once the preparation has succeeded, and a false
    // from either ends the run.
    if (!prepared || !co_await miniGame->PreloadSounds()) throw std::runtime_error(NameOf(type) + " will not run");
    Begin();
}

void MiniGameRunner::Begin() {
    miniGame->Run();
    miniGame->GameEnded.Subscribe(*this, [this](bool, const Sprite& reward) { GameEnded(reward); });
    analytics.emplace(miniGame, type);
    analytics->Start();
    // Until now a back press led to Abandon; OnPressBack needs the analytics made above.
    ShowBackButton([this] { OnPressBack(); });
    CindralMessagesBroadcaster::Instance().AddMessageHandler(this);
    // A pause that began before the handler was added was not heard, so the present state is asked
    // for once.
    SetPaused(CindralMessagesBroadcaster::ShouldPause());
    Loops::Session().gameLoaded();
}

// Lost or won, the child has finished, and is praised.
void MiniGameRunner::GameEnded(const Sprite& reward) {
    // Only the first end counts: a second one would report another win and show the win screen
    // again.
    if (Left() || std::exchange(ended, true)) return;
    analytics->Stop();
    Loops::Session().gameWon();
    // The win screen can outlast this runner, so the callback holds a Ref and tests it before
    // telling the session.
    const auto goOn = [self = Ref(*this)] {
        if (self && !self->Left()) Loops::Session().winAnimFinished();
    };
    GlobalSettingsProvider::Instance->UiManager()->Congratulate(reward, goOn, true, winScreenSeconds);
}

void MiniGameRunner::OnPressBack() {
    Loops::Session().backButtonPressed();
    if (miniGame) miniGame->Lose();
    analytics->Skipped();
}

void MiniGameRunner::HandleCindralMsg(const CindralMessage& message) {
    // The message says whether the game is active, so active = false means pause.
    if (const auto* pause = message.As<PauseGameMessage>(); pause && scope) SetPaused(!pause->active);
}

void MiniGameRunner::SetPaused(bool paused) {
    // The lock doubles as the paused flag. Without this return, a second pause would store the
    // scale 0 as scaleBeforePause, and resuming would leave the clock standing still.
    if (paused == bool(pauseLock)) return;
    float& scale = scope->GetClock().scale;
    if (paused) scaleBeforePause = scale;
    scale = paused ? 0 : scaleBeforePause;
    pauseLock = paused ? TouchLock::Of(*scope).Take() : nullptr;
    if (miniGame) miniGame->SetPaused(paused);
}

}
