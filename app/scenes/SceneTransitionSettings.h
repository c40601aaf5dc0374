// Which scene file stands behind each GameScene, and how it is entered.
#pragma once
#include "app/scenes/GameScene.h"

namespace engine {
class Scope;
class SettingList;
}

namespace app {

struct SceneInfo {
    GameScene Scene{};
    std::string Name;
    bool IsCasual = false; // through the loading scene, it replaces that; others are added beside it
    app::LoadSceneMode LoadSceneMode = LoadSceneMode::Single;
    void Settings(engine::SettingList& list);
};

struct SceneTransitionSettings {
    // From Scenes/SceneTransitionSettings.json.
    static SceneTransitionSettings Load(engine::Scope& scope);

    // The first entry of that scene. One without an entry has a file of its own name.
    SceneInfo GetSceneInfo(GameScene scene) const;
    std::string GetSceneName(GameScene scene) const { return GetSceneInfo(scene).Name; }

    std::vector<SceneInfo> SceneInfoList;
    std::string LoadingBubbleScreenName;
    void Settings(engine::SettingList& list);
};

}
