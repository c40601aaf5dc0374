// For tests: the app's windows and screens in a scene, with the English texts.
#pragma once
#include "app/texts/LocalizationSystem.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/UIComponents.h"
#include "app/ui/screens/UIManager.h"
#include "app/ui/windows/UIWindowManager.h"
#include "engine/TestScene.h"

namespace app {

// Members initialise in the order they are declared, so the game must stay first: Open adds the UI
// components to it before loading the scene, then the windows come from that scene's settings, and
// the screens' instance is read last.
struct TestUI : testing::Test {
    TestUI() { LocalizationSystem::LoadExistingText(Language::Eng); }

    engine::TestScene game{"app/resources"};
    GlobalSettingsProvider& settings = Open(game);
    UIWindowManager& windows = *settings.UiWindowManager();
    UIManager& screens = *UIManager::Instance;

private:
    static GlobalSettingsProvider& Open(engine::TestScene& game) {
        AddUIComponents(game.components);
        return game.scope->AddScene("UI/AppUI")->Get<GlobalSettingsProvider>();
    }
};

}
