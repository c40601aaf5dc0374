// The state of the device's audio session. A desktop has no such session, so this only remembers and tells. Main thread only.
#pragma once
#include "engine/scene/Scope.h"

namespace app {

class AudioSessionManager : public engine::System {
public:
    using System::System;

    engine::Event<> OnAudioSessionInitialized, OnAudioSessionInterrupted, OnAudioSessionResumed, OnAudioSessionDeactivated;

    void Initialize(bool mix);
    void Reinitialize() { Initialize(mixWithOthers); }
    void SetMixWithOthers(bool mix);
    void HandleInterruption() { OnAudioSessionInterrupted.Raise(); }
    void HandleResume();
    void Cleanup();

    bool IsInitialized() const { return isInitialized; }
    bool MixWithOthers() const { return mixWithOthers; }

private:
    bool isInitialized = false, mixWithOthers = false;
};

// Holds a scene's wishes for the session, for platforms that have one.
class AudioSessionController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    bool mixWithOtherApps = true, reinitializeOnFocus = true;
};

}
