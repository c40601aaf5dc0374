#include "app/scenes/SceneTransitionSettings.h"
#include "common/Exception.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void SceneInfo::Settings(SettingList& list) {
    list("scene", Scene)("name", Name)("isCasual", IsCasual)("loadSceneMode", LoadSceneMode);
}

SceneTransitionSettings SceneTransitionSettings::Load(Scope& scope) {
    return LoadRecord<SceneTransitionSettings>(scope, "Scenes/SceneTransitionSettings").value_or(SceneTransitionSettings());
}

const SceneInfo& SceneTransitionSettings::GetSceneInfo(GameScene scene) const {
    const auto entry = std::ranges::find(SceneInfoList, scene, &SceneInfo::Scene);
    if (entry == SceneInfoList.end()) throw common::Exception("The scene settings have no entry for " + NameOf(scene));
    return *entry;
}

void SceneTransitionSettings::Settings(SettingList& list) {
    list("sceneInfoList", SceneInfoList)("loadingBubbleScreenName", LoadingBubbleScreenName);
}

}
