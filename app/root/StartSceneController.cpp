#include "app/root/StartSceneController.h"
#include "app/sound/AudioSystem.h"
#include "app/ui/GlobalSettingsProvider.h"

using namespace engine;

namespace app {

void StartSceneController::Settings(SettingList& list) {
    list("loadingMusic", loadingMusic);
}

void StartSceneController::Show(SplashSource splash) {
    startScreen.emplace(*GlobalSettingsProvider::Instance->UiWindowManager(), std::move(splash)).ShowStartScreen();
}

// A start screen that was never shown holds nobody up.
bool StartSceneController::JingleCompleted() const {
    return !startScreen || startScreen->AnimationFinished();
}

void StartSceneController::CloseAllWindows() {
    GlobalSettingsProvider::Instance->UiWindowManager()->CloseAllWindows();
}

// At the first start the sounds are installed only some steps later.
Task<> StartSceneController::PlayMusic() {
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    while (!audio->AudioDatabase()) co_await NextFrame();
    audio->PlayById({.Type = AudioChannelType::Music, .ClipId = loadingMusic, .NeedLoop = true});
}

}
