/*
 * Carries out a single scene load as a coroutine. Run wraps the LoadingAsync of the concrete task:
 * it calls the completion callback at the end and turns an exception, such as that of Load for a
 * missing scene, into a log entry. Both tasks load first and wait for the conditions afterwards,
 * so the new scene is already there while they wait.
 */
#include "app/scenes/SceneLoadTask.h"
#include "app/sound/AudioSystem.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"
#include "engine/scene/Engine.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

std::vector<Ref<Object>> LoadedScenes() {
    std::vector<Ref<Object>> scenes;
    for (const Scope* scope : Engine::Current().Scopes()) std::ranges::copy(scope->Scenes(), std::back_inserter(scenes));
    return scenes;
}

void LogFailedRun(const Exception& error) {
    const auto scenes = LoadedScenes();
    DebugTarv::LogErrorFormat(
        DebugTag::Critical,
        "[SceneLoadTaskBase.Run] [activeScene: {0}; loadedScenesCount: {1}] {2} with message: {3}. exception: {4}",
        scenes.empty() ? "" : scenes.front()->name, scenes.size(), error.TypeName(), error.Message(), error);
}

}

Task<> SceneLoadTaskBase::Run(std::function<void()> onComplete) {
    try {
        const bool finished = co_await LoadingAsync();
        // Stopping the task ends its coroutines, so a stopped load must not report completion.
        if (finished && !Ended() && onComplete) onComplete();
    } catch (const std::exception&) {
        LogFailedRun(Exception::From(std::current_exception()));
    }
}

void SceneLoadTaskBase::SetState(LoadingState state) const {
    // Silent after Stop, so a late state can't reach the controller.
    if (onStateChanged && !Ended()) onStateChanged(state);
}

Task<Ref<Object>> SceneLoadTaskBase::Load(std::string name, LoadSceneMode mode) {
    const Ref<Object> scene = co_await LoadScene(*this, name, {.onTop = mode == LoadSceneMode::Additive});
    if (!scene) throw Exception("The scene " + name + " could not be loaded");
    co_return scene;
}

Task<> SceneLoadTaskBase::WaitForConditions() {
    // Goes by index and copies the condition, because one added during the wait may move the
    // vector's storage. Each is waited for once: if the first turns false again while the second
    // is awaited, the load still goes on.
    for (std::size_t at = 0; at < WaitConditions.size(); ++at)
        if (const WaitCondition condition = WaitConditions[at]) co_await Until(condition);
}

Task<> SceneLoadTask::LoadingAsync() {
    if (const auto audio = AudioSystem::Instance()) audio->StopAllAudio();
    co_await Load(sceneName, mode);
    co_await WaitForConditions();
    co_await NextFrame();
}

Task<> WebGlGameLoadingSceneTask::LoadingAsync() {
    if (const auto audio = AudioSystem::Instance()) audio->StopAllAudioSmoothly();
    SetState(LoadingState::LoadingStarted);
    // Added beside the old scenes, which go only after it is there. If it is missing, Load throws
    // and they stay.
    const Ref<Object> target = co_await Load(sceneInfo.Name, LoadSceneMode::Additive);
    // LoadedScenes returns a copy of the list, so destroying scenes does not disturb the loop.
    for (const Ref<Object>& scene : LoadedScenes())
        if (scene && scene != target) scene->Destroy();
    SetState(LoadingState::TargetSceneLoaded);
    co_await WaitForConditions();
    SetState(LoadingState::LoadingFinished);
}

}
