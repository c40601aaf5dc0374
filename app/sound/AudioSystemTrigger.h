// How a sound that follows an object is heard, and the way by which its owner ends it.
#pragma once
#include "engine/scene/Object.h"

namespace app {

struct SoundSetting3D {
    float spatialBlend = 0, minDistance = 0, maxDistance = 0, pitch = 0;
};

// Copies share it, so the caller keeps one and hands another to the sound service.
class AudioSystemTrigger {
public:
    AudioSystemTrigger& Subscribe(std::function<void()> action);
    // Releases the trigger when this object is destroyed.
    void AddTo(engine::Object& object);
    void RaiseTrigger() const;
    // Raising does nothing from now on.
    void ReleaseTrigger();
    // Undoes AddTo; the action stays.
    void Dispose() { state->watch.End(); }

private:
    struct State {
        std::function<void()> action;
        engine::Subscription watch;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

}
