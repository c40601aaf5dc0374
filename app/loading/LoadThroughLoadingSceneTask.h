// A move to another scene by way of the loading scene, which gives the child something to do meanwhile.
// A bubble grows over the screen first, and goes last.
// Only its test uses it today.
#pragma once
#include "app/scenes/SceneLoadTask.h"

namespace app {

class LoadingSceneController;
class UILoadingBubble;

class LoadThroughLoadingSceneTask : public SceneLoadTaskBase {
public:
    enum class Variant {
        Single,   // the target replaces the loading scene, once the conditions hold
        Additive, // the target is loaded behind it, and then the conditions are waited for
        Waited,   // the same, but not before the bundle's condition holds
    };

    // Through the scene controller, in the variant that the scene's settings ask for.
    static void GoTo(GameScene scene);

    LoadThroughLoadingSceneTask(const SceneTransitionSettings& settings, GameScene target, Variant variant);
    // Never leaves the bubble over the screen.
    void Stop() override;

private:
    engine::Task<> LoadingAsync() override;
    engine::Task<> ReplaceLoadingScene(engine::Ref<LoadingSceneController> loading);
    engine::Task<> LoadBehindLoadingScene(engine::Ref<LoadingSceneController> loading);
    engine::Task<> ShowBubbleScreen();
    engine::Task<> HideBubbleScreen();

    const std::string targetName, loadingSceneName, bubbleScreenName;
    const Variant variant;
    engine::Ref<UILoadingBubble> bubble;
};

}
