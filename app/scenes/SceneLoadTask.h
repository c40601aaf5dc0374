// One move from scene to scene. The SceneController builds it, runs it and may stop it; each is run once.
#pragma once
#include "app/scenes/SceneTransitionSettings.h"
#include "engine/flow/Ref.h"
#include "engine/flow/Task.h"
#include <functional>

namespace engine {
class Object;
}

namespace app {

NAMED_ENUM(LoadingState, LoadingStarted, LoadingSceneStartLoad, LoadingSceneLoaded, TargetSceneLoaded, TargetSceneActivated,
           LoadingFinished);

// True if the load may go on. An empty one holds nothing up.
using WaitCondition = std::function<bool()>;

class SceneLoadTaskBase : public engine::Owner {
public:
    virtual ~SceneLoadTaskBase() = default;

    // A failure is logged, and `onComplete` is not called then.
    engine::Task<> Run(std::function<void()> onComplete = {});
    void AddWaitCondition(WaitCondition condition) { WaitConditions.push_back(std::move(condition)); }
    void AddBundleLoadWaitCondition(WaitCondition condition) { BundleLoadWaitConditions = std::move(condition); }
    // A scene that is not there yet stays away, and nothing more is reported.
    virtual void Stop() { EndAll(); }

    std::function<void(LoadingState)> onStateChanged;

protected:
    virtual engine::Task<> LoadingAsync() = 0;
    void SetState(LoadingState state) const;
    // Fails if there is no such scene.
    engine::Task<engine::Ref<engine::Object>> Load(std::string name, LoadSceneMode mode);
    // One after another, also for those that are added meanwhile.
    engine::Task<> WaitForConditions();

    std::vector<WaitCondition> WaitConditions;
    WaitCondition BundleLoadWaitConditions;
};

// The plain load. It reports no states.
class SceneLoadTask : public SceneLoadTaskBase {
public:
    SceneLoadTask(std::string sceneName, LoadSceneMode mode) : sceneName(std::move(sceneName)), mode(mode) {}

private:
    engine::Task<> LoadingAsync() override;

    std::string sceneName;
    LoadSceneMode mode;
};

// Adds the web games' scene, drops those that were there, and waits for the conditions.
class WebGlGameLoadingSceneTask : public SceneLoadTaskBase {
public:
    explicit WebGlGameLoadingSceneTask(SceneInfo sceneInfo) : sceneInfo(std::move(sceneInfo)) {}

private:
    engine::Task<> LoadingAsync() override;

    SceneInfo sceneInfo;
};

}
