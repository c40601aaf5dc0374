/*
 * Reads the scene table from its settings resource and looks up entries in it. Without a usable
 * record the table is empty, and each scene then falls back to its own name.
 */
#include "app/scenes/SceneTransitionSettings.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void SceneInfo::Settings(SettingList& list) {
    list("scene", Scene)("name", Name)("isCasual", IsCasual)("loadSceneMode", LoadSceneMode);
}

SceneTransitionSettings SceneTransitionSettings::Load(Scope& scope) {
    return LoadRecord<SceneTransitionSettings>(scope, "Scenes/SceneTransitionSettings").value_or(SceneTransitionSettings());
}

SceneInfo SceneTransitionSettings::GetSceneInfo(GameScene scene) const {
    const auto entry = std::ranges::find(SceneInfoList, scene, &SceneInfo::Scene);
    // With no entry for Match2, the result is the name "Match2", not casual, in Single mode.
    return entry == SceneInfoList.end() ? SceneInfo{scene, NameOf(scene)} : *entry;
}

void SceneTransitionSettings::Settings(SettingList& list) {
    list("sceneInfoList", SceneInfoList)("loadingBubbleScreenName", LoadingBubbleScreenName);
}

}
