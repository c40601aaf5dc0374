// Hands out the parts of the interface that last for the whole run. It stands at the top of the template UI/AppUI.
#pragma once
#include "engine/scene/Object.h"

namespace app {

class ContentCommonUI;
class UIWindowManager;

class GlobalSettingsProvider : public engine::Component {
public:
    // The first one, for as long as it lives.
    static inline engine::Ref<GlobalSettingsProvider> Instance;

    void Settings(engine::SettingList& list) override;
    void Created() override;

    const engine::Ref<ContentCommonUI>& UiManager() const { return _uiManager; }
    const engine::Ref<UIWindowManager>& UiWindowManager() const { return _uiWindowManager; }
    const std::string& CommonButtonsScreenName() const { return _commonButtonsScreenName; }

private:
    engine::Ref<ContentCommonUI> _uiManager;
    engine::Ref<UIWindowManager> _uiWindowManager;
    std::string _commonButtonsScreenName;
};

}
