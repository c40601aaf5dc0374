#include "app/hosting/GameRunner.h"
#include "app/accounts/timer/ActivityBlockerAnalyticsEvents.h"
#include "app/hosting/GameHosting.h"
#include "app/messages/Loops.h"
#include "app/scenes/SceneController.h"
#include "common/log/DebugTarv.h"
#include "engine/scene/Engine.h"
#include "kit/CindralBridge.h"

using namespace engine;
using namespace common;

namespace app {

GameRunner::~GameRunner() {
    EndAll();
    if (scope) scope->End();
}

Task<> GameRunner::Start() {
    rescue = OfferRescue();
    try {
        if (co_await Run()) co_return; // it stops short if what it waits for will never answer
    } catch (const std::exception& error) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[{0}.Run] {1}", NameOf(typeid(*this)), error.what());
    }
    if (left) co_return;
    co_await NextFrame(); // the loop may still be handing out the commands of this launch
    hosting.session.LaunchFailed.Raise();
    Abandon();
}

void GameRunner::Leave() {
    if (std::exchange(left, true)) return;
    HideBackButton();
    EndWaitingTasks();
    OnLeft();
    if (scope && scope->Scenes().empty()) scope->End(); // so that a scene that is on its way stays away
}

void GameRunner::Abandon() {
    Loops::Session().returnedToCatalog();
}

Task<> GameRunner::OfferRescue() {
    co_await Seconds(rescueDelay);
    ShowBackButton([this] { Abandon(); });
}

void GameRunner::ShowBackButton(std::function<void()> action) {
    rescue.Stop();
    onBack = std::move(action);
    buttons.TryCreateButtonsScreen();
}

void GameRunner::HideBackButton() {
    rescue.Stop();
    buttons.CloseButtonsScreen();
}

void GameRunner::OpenScope(const kit::Game& game, const std::optional<std::filesystem::path>& ownFolder) {
    Engine& engine = Engine::Current();
    kit::AddKitComponents(engine.components);
    if (game.addComponents) game.addComponents(engine.components);
    std::vector<std::string> folders = game.folders;
    if (ownFolder) folders.at(0) = *ownFolder;
    scope = engine.OpenScope(folders);
}

// Two games must never be there together, as they would share one protocol; and no frame may be drawn with neither.
Task<> GameRunner::LoadRootScene(GameScene scene, std::string path) {
    co_await EndOfFrame();
    hosting.session.EndLeftGames();
    if (!co_await SceneController::Instance->GoToMiniGame(scene, path, scope)) throw std::runtime_error("no scene " + path);
    ActivityBlockerAnalyticsEvents::Scene = "Game";
}

}
