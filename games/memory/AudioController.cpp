#include "games/memory/AudioController.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "games/memory/GameSettings.h"
#include "kit/GameUtils.h"

using namespace engine;

namespace memory {

void AudioController::Settings(SettingList& list) {
    list("move", move);
    list("match", match);
    list("settings", settings);
}

void AudioController::PlayMoveSound() {
    move->Play();
}

void AudioController::PlayMoveSoundDelayed() {
    kit::GameUtils::ExecuteAfterTime(*this, settings->COVER_RETURN_TIME, [this] { PlayMoveSound(); });
}

void AudioController::PlayMatchSound() {
    match->Play();
}

}
