/*
 * Chooses one of three panel settings for the screen as it is now. A horizontal screen has a
 * single choice; a vertical one is also judged by its aspect.
 */
#include "app/ui/windows/PanelSettingsResolver.h"
#include "common/scene/Aspects.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void PanelSettings::Settings(SettingList& list) {
    list("reference", reference)("match", match);
}

void PanelSettingsResolver::Settings(SettingList& list) {
    list("_settingsVerticalNormal", _settingsVerticalNormal)("_settingsVerticalStretched", _settingsVerticalStretched);
    list("_settingsHorizontalNormal", _settingsHorizontalNormal);
}

const PanelSettings& PanelSettingsResolver::ResolveSettings() const {
    constexpr float narrowestNormalAspect = 0.37f;
    if (Orientation.IsHorizontal()) return _settingsHorizontalNormal;
    // An aspect of 0.36 takes the stretched settings; 0.37 itself and 0.56 take the normal ones.
    return common::CurrentAspect() < narrowestNormalAspect ? _settingsVerticalStretched : _settingsVerticalNormal;
}

}
