#include "app/root/StartSceneController.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/SplashWindow.h"
#include "app/sound/AudioSystem.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/popups/StandardScreens.h"
#include "app/ui/screens/ScreenNames.h"
#include "app/ui/screens/UIManager.h"

using namespace engine;

namespace app {

void StartSceneController::Settings(SettingList& list) {
    list("loadingMusic", loadingMusic);
}

void StartSceneController::Show(SplashSource splash) {
    startScreen.emplace(*GlobalSettingsProvider::Instance->UiWindowManager(), std::move(splash)).ShowStartScreen();
    explaining = ExplainLongStart();
}

// Servers hold no start up for so long, but a slow device may still be unpacking what came with the app.
Task<> StartSceneController::ExplainLongStart() {
    co_await Seconds(longStartSeconds);
    UIWindowManager& windows = *GlobalSettingsProvider::Instance->UiWindowManager();
    if (!windows.GetWindow<SplashWindow>() || windows.GetWindow<PaywallFailWindow>()) co_return;
    const auto message = UIManager::Instance->GetOrSpawn<UIMessageWindowScreen>(ScreenNames::Message);
    message->InitScreen(LocalizationUI::StartUnpacksGames(), false);
    message->Show(longStartSeconds);
}

// A start screen that was never shown holds nobody up.
bool StartSceneController::JingleCompleted() const {
    return !startScreen || startScreen->AnimationFinished();
}

void StartSceneController::CloseAllWindows() {
    explaining.Stop();
    GlobalSettingsProvider::Instance->UiWindowManager()->CloseAllWindows();
}

// At the first start the sounds are installed only some steps later.
Task<> StartSceneController::PlayMusic() {
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    while (!audio->AudioDatabase()) co_await NextFrame();
    audio->PlayById({.Type = AudioChannelType::Music, .ClipId = loadingMusic, .NeedLoop = true});
}

}
