/*
 * Runs a scene change as one coroutine that reports its stages through SetState. LoadingAsync
 * covers the screen with the bubble, loads the loading scene, starts its mini-game and lets the
 * variant decide how the target comes in; then it closes the bubble. The steps share the bubble,
 * so ShowBubbleScreen must come before the others that use it.
 */
#include "app/loading/LoadThroughLoadingSceneTask.h"
#include "app/loading/LoadingSceneController.h"
#include "app/scenes/SceneController.h"
#include "app/sound/AudioSystem.h"
#include "app/ui/popups/StandardScreens.h"
#include "app/ui/screens/UIManager.h"
#include "engine/scene/SceneLoad.h"

using namespace engine;

namespace app {

void LoadThroughLoadingSceneTask::GoTo(GameScene scene) {
    SceneController& scenes = *SceneController::Instance;
    // Casual scenes replace the loading scene, others load behind it. Waited is not chosen here,
    // but by whoever constructs the task.
    const Variant variant = scenes.Settings.GetSceneInfo(scene).IsCasual ? Variant::Single : Variant::Additive;
    scenes.GoTo(scene, std::make_unique<LoadThroughLoadingSceneTask>(scenes.Settings, scene, variant));
}

LoadThroughLoadingSceneTask::LoadThroughLoadingSceneTask(const SceneTransitionSettings& settings, GameScene target,
                                                         Variant variant)
    : targetName(settings.GetSceneName(target)), loadingSceneName(settings.GetSceneName(GameScene::Loading)),
      bubbleScreenName(settings.LoadingBubbleScreenName), variant(variant) {}

void LoadThroughLoadingSceneTask::Stop() {
    SceneLoadTaskBase::Stop();
    // There is no bubble yet if the stop comes early, and none any more once it has closed.
    if (bubble) bubble->Close();
}

Task<> LoadThroughLoadingSceneTask::LoadingAsync() {
    if (const auto audio = AudioSystem::Instance()) audio->StopAllAudioSmoothly();
    // The task runs from its call on, so the bubble is already growing when the state is reported;
    // the wait for it comes after.
    const Task<> shown = ShowBubbleScreen();
    SetState(LoadingState::LoadingStarted);
    co_await shown;

    SetState(LoadingState::LoadingSceneStartLoad);
    const Ref<Object> scene = co_await Load(loadingSceneName, LoadSceneMode::Single);
    const Ref<LoadingSceneController> loading = scene->FindBelow<LoadingSceneController>();
    SetState(LoadingState::LoadingSceneLoaded);
    // Only the image goes, so that the loading scene can be seen. The screen stays open, and gets
    // its image back for the closing.
    bubble->SetImageActive(false);
    co_await loading->StartMiniGame();

    co_await (variant == Variant::Single ? ReplaceLoadingScene(loading) : LoadBehindLoadingScene(loading));
    bubble->SetImageActive(true);
    const Task<> hidden = HideBubbleScreen();
    SetState(LoadingState::TargetSceneActivated);
    co_await hidden;
    SetState(LoadingState::LoadingFinished);
}

Task<> LoadThroughLoadingSceneTask::ReplaceLoadingScene(Ref<LoadingSceneController> loading) {
    // Held, the target gets ready but does not take over until Activate, so the loading scene
    // stays while the conditions are pending.
    const SceneLoad target = LoadScene(*this, targetName, {.held = true});
    if (const auto audio = AudioSystem::Instance())
        for (const auto channel : {AudioChannelType::Music, AudioChannelType::Ambient}) audio->StopChannel(channel);
    co_await Until([&] { return target.Prepared() || target.Done(); });
    // A held load that is done without having been activated has failed.
    if (target.Done()) throw std::runtime_error("The scene " + targetName + " could not be loaded");
    co_await WaitForConditions();
    SetState(LoadingState::TargetSceneLoaded);
    // The mini-game lives in the loading scene, so it must end before the target replaces that
    // scene.
    co_await loading->TerminateMiniGame();
    target.Activate();
    co_await target;
}

Task<> LoadThroughLoadingSceneTask::LoadBehindLoadingScene(Ref<LoadingSceneController> loading) {
    // Waits before the load even begins; without a condition it goes straight on.
    if (variant == Variant::Waited && BundleLoadWaitConditions) co_await Until(BundleLoadWaitConditions);
    co_await Load(targetName, LoadSceneMode::Additive);
    // Reported before the conditions hold, unlike in ReplaceLoadingScene.
    SetState(LoadingState::TargetSceneLoaded);
    co_await WaitForConditions();
    co_await loading->TerminateMiniGame();
    // An additive load removes nothing, so the loading scene has to be taken away here.
    loading->object->Scene().Destroy();
}

Task<> LoadThroughLoadingSceneTask::ShowBubbleScreen() {
    bubble = UIManager::Instance->GetOrSpawn<UILoadingBubble>(bubbleScreenName);
    bubble->Show();
    co_await Until([this] { return bubble->IsShowed(); });
}

Task<> LoadThroughLoadingSceneTask::HideBubbleScreen() {
    bubble->Close();
    // Close only begins the closing. The reference turns empty once the screen is destroyed, which
    // marks the end.
    co_await Until([this] { return !bubble; });
}

}
