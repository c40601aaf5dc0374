/*
 * Passes on changes of the device's media volume, leaving out the small ones. The active
 * controller initialises the manager, forwards its event, and starts or stops the tracking as the
 * app gains or loses focus. Tracking needs Initialize first, and compares reports with lastVolume,
 * which is set afresh at each start.
 */
#include "app/sound/VolumeManager.h"
#include "engine/base/Log.h"
#include "engine/device/MediaVolume.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include <cmath>

using namespace engine;

namespace app {

namespace {

constexpr float leastChange = 0.01f;

MediaVolume& Device() {
    return Engine::Current().Get<MediaVolume>();
}

}

VolumeManager& VolumeManager::Instance() {
    return Engine::Current().Get<VolumeManager>();
}

void VolumeManager::Initialize(bool startTracking) {
    isInitialized = true;
    if (startTracking) StartVolumeTracking();
    Log("VolumeManager: Successfully initialized with native event handling");
}

void VolumeManager::StartVolumeTracking() {
    // Calls while tracking change nothing, so a focus and a pause event that both tell of a return
    // leave one subscription.
    if (!isInitialized || tracking) return;
    tracking = Device().changed.Subscribe([this](float volume) { DeviceChanged(volume); });
    // Otherwise a change made while nobody listened would count in the first report after the
    // return.
    lastVolume = CurrentVolume();
    Log("VolumeManager: Started native volume tracking");
}

void VolumeManager::StopVolumeTracking() {
    if (!tracking) return;
    tracking.reset();
    Log("VolumeManager: Stopped volume tracking");
}

void VolumeManager::Cleanup() {
    StopVolumeTracking();
    isInitialized = false;
    Log("VolumeManager: Cleanup completed");
}

float VolumeManager::CurrentVolume() const {
    return Device().Fraction();
}

void VolumeManager::DeviceChanged(float volume) {
    // Measured from the last volume told, so small steps add up: after 0.5, 0.505 is dropped, and
    // 0.52 is told.
    if (std::abs(volume - lastVolume) <= leastChange) return;
    lastVolume = volume;
    OnVolumeChanged.Raise(volume);
}

void VolumeController::Settings(SettingList& list) {
    list("trackVolumeChanges", trackVolumeChanges);
}

void VolumeController::Started() {
    if (instance) return SetEnabled(false);
    instance = this;
    VolumeManager::Instance().Initialize(trackVolumeChanges);
    VolumeManager::Instance().OnVolumeChanged.Subscribe(*this, [this](float volume) { VolumeChanged.Raise(volume); });
}

void VolumeController::FocusChanged(bool focused) {
    // A duplicate that disabled itself must not stop the tracking of the active controller.
    if (instance != this) return;
    if (!focused) VolumeManager::Instance().StopVolumeTracking();
    else if (trackVolumeChanges) VolumeManager::Instance().StartVolumeTracking();
}

void VolumeController::Destroyed() {
    if (instance != this) return;
    instance = nullptr;
    VolumeManager::Instance().Cleanup();
}

}
