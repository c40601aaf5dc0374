/*
 * Remembers the state of the audio session and tells listeners about it through events. Initialize
 * and Cleanup set the state before they raise, so a listener already sees the new one, and a
 * standard exception from a listener is logged there. HandleResume initialises again with the
 * stored wish before it announces the resume.
 */
#include "app/sound/AudioSessionManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

namespace {

void RaiseOrLog(const Event<>& event, const std::string& ifItFails) {
    try {
        event.Raise();
    } catch (const std::exception& failure) {
        LogError("AudioSessionManager: " + ifItFails + failure.what());
    }
}

}

void AudioSessionManager::Initialize(bool mix) {
    mixWithOthers = mix;
    isInitialized = true;
    RaiseOrLog(OnAudioSessionInitialized, "Failed to initialize audio session: ");
}

void AudioSessionManager::SetMixWithOthers(bool mix) {
    // The same wish again raises nothing; a changed one goes through Initialize and so marks the
    // session as initialised too.
    if (mix != mixWithOthers) Initialize(mix);
}

void AudioSessionManager::HandleResume() {
    Reinitialize();
    OnAudioSessionResumed.Raise();
}

void AudioSessionManager::Cleanup() {
    isInitialized = false;
    RaiseOrLog(OnAudioSessionDeactivated, "Error during cleanup: ");
}

void AudioSessionController::Settings(SettingList& list) {
    list("mixWithOtherApps", mixWithOtherApps);
    list("reinitializeOnFocus", reinitializeOnFocus);
}

}
