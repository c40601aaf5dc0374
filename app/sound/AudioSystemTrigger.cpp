/*
 * Runs an action on request until it is cleared, by hand or by the destruction of a watched
 * object.
 */
#include "app/sound/AudioSystemTrigger.h"
#include "engine/scene/DestroyDetector.h"

using namespace engine;

namespace app {

AudioSystemTrigger& AudioSystemTrigger::Subscribe(std::function<void()> action) {
    state->action = std::move(action);
    return *this;
}

void AudioSystemTrigger::AddTo(Object& object) {
    // The handler holds a plain pointer, so it does not keep the state alive.
    state->watch = object.GetOrAdd<DestroyDetector>().OnObjectDestroy.Subscribe([shared = state.get()] { shared->action = {}; });
}

void AudioSystemTrigger::RaiseTrigger() const {
    if (const auto action = state->action) action(); // a copy: it may release the trigger
}

void AudioSystemTrigger::ReleaseTrigger() {
    state->action = {};
    Dispose();
}

}
