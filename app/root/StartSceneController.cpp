#include "app/root/StartSceneController.h"
#include "app/sound/AudioSystem.h"

using namespace engine;

namespace app {

void StartSceneController::Settings(SettingList& list) {
    list("loadingMusic", loadingMusic);
}

// NEUTRAL (ui): these three, over a StartScreenController and the window manager
void StartSceneController::Show() {}

bool StartSceneController::JingleCompleted() const {
    return true;
}

void StartSceneController::CloseAllWindows() {}

// At the first start the sounds are installed only some steps later.
Task<> StartSceneController::PlayMusic() {
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    while (!audio->AudioDatabase()) co_await NextFrame();
    audio->PlayById({.Type = AudioChannelType::Music, .ClipId = loadingMusic, .NeedLoop = true});
}

}
