// The one place through which the app changes scenes. Main thread only.
// A direct load just goes ahead. Of the loads that have a task, and can be held up or aborted, one runs at a time.
#pragma once
#include "app/scenes/SceneLoadTask.h"
#include "common/runtime/RestartContainer.h"
#include "engine/flow/Event.h"

namespace app {

class SceneController : public engine::Owner, public common::IRestartable {
public:
    static inline SceneController* Instance = nullptr;

    explicit SceneController(SceneTransitionSettings settings);
    ~SceneController() override;

    const SceneTransitionSettings Settings;
    // Holds up every task that reports its states.
    WaitCondition GlobalWaitCondition;

    engine::Event<> LoadingStarted, LoadingSceneStartLoading, LoadingSceneLoaded;
    engine::Event<> TargetSceneLoaded, TargetSceneActivated, LoadingFinished;

    GameScene CurrentScene() const { return currentScene; }
    // Start, if there was none.
    GameScene PreviousScene() const { return previousScenes.empty() ? GameScene::Start : previousScenes.back(); }

    // Direct loads. They answer false, and raise nothing more, if the scene is missing or the app restarts first.
    engine::Task<bool> SimpleLoadSceneAsync(GameScene scene, LoadSceneMode mode = LoadSceneMode::Single);
    // The key is a content key or a scene's path, if not that of the settings. The caller opens the scope, and ends it.
    engine::Task<bool> GoToMiniGame(GameScene scene, std::string sceneKey = {}, engine::Ref<engine::Scope> scope = {});

    // Loads with a task.
    void LoadStart(std::function<void()> onLoadComplete);
    void GoToWebGlGame(GameScene scene);
    // For a task that reports its states, such as one through the loading scene.
    void GoTo(GameScene scene, std::unique_ptr<SceneLoadTaskBase> task);
    bool HasLoadingTask() const { return loadingTask != nullptr; }
    void AddWaitCondition(WaitCondition condition);
    void AddBundleLoadWaitCondition(WaitCondition condition);
    void AbortLoading();

    // Also drops the direct loads that are under way.
    void Restart() override;

private:
    engine::Task<bool> LoadDirectly(GameScene scene, std::string name, LoadSceneMode mode, engine::Ref<engine::Scope> scope);
    void Enter(GameScene scene);
    bool RefusesTask(std::string_view kind, GameScene scene) const;
    bool WarnsOfNoTask() const;
    void Report(LoadingState state);
    void ForgetTask();

    GameScene currentScene = GameScene::Start;
    std::vector<GameScene> previousScenes;
    std::unique_ptr<SceneLoadTaskBase> loadingTask;
    std::optional<engine::Companion> directLoads{std::in_place, *this};
};

}
