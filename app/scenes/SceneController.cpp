/*
 * Moves the app from scene to scene in two ways and raises the same events for both. Direct loads
 * are coroutines owned by directLoads, and several may be under way. Loads with a task live in
 * loadingTask, which is also the lock that refuses a second one; the task's states come back
 * through Report. Finishing, aborting and restarting all let go of the task through ForgetTask,
 * which delays its destruction by a frame.
 */
#include "app/scenes/SceneController.h"
#include "app/sound/AudioSystem.h"
#include "common/log/DebugTarv.h"
#include "engine/drawing/UnusedPictures.h"
#include "engine/scene/Engine.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// A task is often forgotten from inside its own call.
Task<> FreeNextFrame(Owner&, std::unique_ptr<SceneLoadTaskBase>) {
    // The coroutine holds the task as its parameter, so the task lives until this wait is over and
    // the call stack that gave it up has unwound.
    co_await NextFrame();
}

// The scenes that were left end with this frame.
Task<> FreeTheirPictures(Owner&) {
    // Until then the destroyed scenes still hold their pictures, and dropping the unused ones
    // would miss them.
    co_await NextFrame();
    DropUnusedPictures();
}

// A load into a game's scope replaces only what is in that scope.
void DestroyScenesOutside(const Scope& scope) {
    for (const Scope* other : Engine::Current().Scopes())
        if (other != &scope)
            for (Object* scene : other->Scenes()) scene->Destroy();
}

}

SceneController::SceneController(SceneTransitionSettings settings) : Settings(std::move(settings)) {
    // The first controller stays the Instance while it lives; a later one neither replaces it nor
    // clears it on its way out.
    if (!Instance) Instance = this;
    RestartContainer::Register(this);
    LoadingFinished.Subscribe(*this, [this] { FreeTheirPictures(*this); });
}

SceneController::~SceneController() {
    EndAll();
    if (Instance == this) Instance = nullptr;
}

Task<bool> SceneController::SimpleLoadSceneAsync(GameScene scene, LoadSceneMode mode) {
    // Enter is not called here, so this load leaves PreviousScene as it was.
    return LoadDirectly(scene, Settings.GetSceneName(scene), mode, {});
}

Task<bool> SceneController::GoToMiniGame(GameScene scene, std::string sceneKey, Ref<Scope> scope) {
    // CurrentScene names the game from here on, before its scene is there, and keeps doing so if
    // the load fails.
    Enter(scene);
    return LoadDirectly(scene, sceneKey.empty() ? Settings.GetSceneName(scene) : sceneKey, LoadSceneMode::Single, scope);
}

Task<bool> SceneController::LoadDirectly(GameScene scene, std::string name, LoadSceneMode mode, Ref<Scope> scope) {
    LoadingStarted.Raise();
    if (const auto audio = AudioSystem::Instance()) audio->StopAllAudio();
    // Owned by directLoads rather than by the controller, so that Restart can end these loads and
    // leave the controller's other coroutines alone.
    const Ref<Object> loaded = co_await LoadScene(*directLoads, name, {.onTop = mode == LoadSceneMode::Additive, .scope = scope});
    if (!loaded) co_return false;
    // Only after the new scene is there, so a failed load leaves the old ones standing.
    if (scope) DestroyScenesOutside(*scope);
    currentScene = scene;
    TargetSceneLoaded.Raise();
    TargetSceneActivated.Raise();
    LoadingFinished.Raise();
    co_return true;
}

void SceneController::LoadStart(std::function<void()> onLoadComplete) {
    if (RefusesTask("SceneLoadTask", GameScene::Start)) return;
    loadingTask = std::make_unique<SceneLoadTask>(Settings.GetSceneName(GameScene::Start), LoadSceneMode::Single);
    SceneLoadTaskBase& task = *loadingTask;
    LoadingStarted.Raise();
    task.Run([this, onLoadComplete] {
        currentScene = GameScene::Start;
        TargetSceneActivated.Raise();
        // Report forgets the task before onLoadComplete is called, so the callback may start the
        // next load without being refused.
        Report(LoadingState::LoadingFinished);
        if (onLoadComplete) onLoadComplete();
    });
}

void SceneController::GoToWebGlGame(GameScene scene) {
    GoTo(scene, std::make_unique<WebGlGameLoadingSceneTask>(Settings.GetSceneInfo(scene)));
}

void SceneController::GoTo(GameScene scene, std::unique_ptr<SceneLoadTaskBase> task) {
    Enter(scene);
    if (RefusesTask("LoadThroughLoadingSceneTask", scene)) return;
    loadingTask = std::move(task);
    // Set before Run, as the task may report its first state from inside that call.
    loadingTask->onStateChanged = [this](LoadingState state) { Report(state); };
    // The task gets a copy: a condition assigned to GlobalWaitCondition later counts only from the
    // next task on.
    loadingTask->AddWaitCondition(GlobalWaitCondition);
    loadingTask->Run();
}

void SceneController::AddWaitCondition(WaitCondition condition) {
    if (!WarnsOfNoTask()) loadingTask->AddWaitCondition(std::move(condition));
}

void SceneController::AddBundleLoadWaitCondition(WaitCondition condition) {
    if (!WarnsOfNoTask()) loadingTask->AddBundleLoadWaitCondition(std::move(condition));
}

void SceneController::AbortLoading() {
    if (loadingTask) loadingTask->Stop();
    ForgetTask();
}

void SceneController::Restart() {
    AbortLoading();
    // Replacing the companion ends the loads that the old one owned and leaves a fresh one for the
    // next run.
    directLoads.emplace(*this);
    previousScenes.clear();
}

void SceneController::Enter(GameScene scene) {
    // Going from Start to memory pushes Start and makes memory current, so PreviousScene then
    // answers Start.
    previousScenes.push_back(std::exchange(currentScene, scene));
}

bool SceneController::RefusesTask(std::string_view kind, GameScene scene) const {
    if (loadingTask)
        DebugTarv::LogErrorFormat(
            DebugTag::Critical, "SceneController: can't start {0}({1}), because another loading task running", kind, scene);
    return HasLoadingTask();
}

bool SceneController::WarnsOfNoTask() const {
    if (!loadingTask)
        DebugTarv::LogWarning(DebugTag::Client,
                              "SceneController: trying to add wait condition for loading, but there isn't loading task now!");
    return !loadingTask;
}

void SceneController::Report(LoadingState state) {
    switch (state) {
    case LoadingState::LoadingStarted: return LoadingStarted.Raise();
    case LoadingState::LoadingSceneStartLoad: return LoadingSceneStartLoading.Raise();
    case LoadingState::LoadingSceneLoaded: return LoadingSceneLoaded.Raise();
    case LoadingState::TargetSceneLoaded: return TargetSceneLoaded.Raise();
    case LoadingState::TargetSceneActivated: return TargetSceneActivated.Raise();
    case LoadingState::LoadingFinished:
        ForgetTask(); // first, as a listener may begin the next load
        return LoadingFinished.Raise();
    }
}

void SceneController::ForgetTask() {
    // The move empties loadingTask at once, so a new load is accepted although the old task lives
    // on for a frame.
    if (loadingTask) FreeNextFrame(*this, std::move(loadingTask));
}

}
