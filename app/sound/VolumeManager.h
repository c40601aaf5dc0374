// Tells analytics how loud the device is set, and when that changes. Main thread only.
#pragma once
#include "engine/scene/Scope.h"

namespace app {

class VolumeManager : public engine::System {
public:
    using System::System;
    static VolumeManager& Instance();

    // From 0 to 1. Raised while tracking, for changes of more than a hundredth.
    engine::Event<float> OnVolumeChanged;

    void Initialize(bool startTracking);
    void StartVolumeTracking();
    void StopVolumeTracking();
    void Cleanup();

    float CurrentVolume() const;
    bool IsInitialized() const { return isInitialized; }
    bool IsTracking() const { return tracking.has_value(); }

private:
    void DeviceChanged(float volume);

    bool isInitialized = false;
    std::optional<engine::Subscription> tracking;
    float lastVolume = -1;
};

// Keeps the manager tracking for as long as the app is in front. A second one disables itself.
class VolumeController : public engine::Component {
public:
    engine::Event<float> VolumeChanged;

    void Settings(engine::SettingList& list) override;
    void Started() override;
    void FocusChanged(bool focused) override;
    void PauseChanged(bool paused) override { FocusChanged(!paused); }
    void Destroyed() override;

private:
    bool trackVolumeChanges = true;

    static inline VolumeController* instance = nullptr;
};

}
