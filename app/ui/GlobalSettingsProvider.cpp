/*
 * Ties the shared parts to their setting names and lets the first provider created become
 * Instance; later ones do not replace it while it lives.
 */
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/win/ContentCommonUI.h"
#include "app/ui/windows/UIWindowManager.h"
#include "engine/scene/Settings.h"

namespace app {

void GlobalSettingsProvider::Settings(engine::SettingList& list) {
    list("_uiManager", _uiManager)("_uiWindowManager", _uiWindowManager)("_commonButtonsScreenName", _commonButtonsScreenName);
}

void GlobalSettingsProvider::Created() {
    if (!Instance) Instance = this;
}

}
