#include "common/runtime/QuorvaneTrigger.h"
#include "engine/scene/DestroyDetector.h"

namespace common {

QuorvaneTrigger& QuorvaneTrigger::Subscribe(std::function<void()> newAction) {
    action = std::move(newAction);
    return *this;
}

QuorvaneTrigger& QuorvaneTrigger::AddTo(engine::Object& object) {
    boundTo = object;
    onDestroy = object.GetOrAdd<engine::DestroyDetector>().OnObjectDestroy.Subscribe([this] { ReleaseTrigger(); });
    return *this;
}

void QuorvaneTrigger::RaiseTrigger() const {
    // The detector tells only at the frame's end, and never for an object that was never active.
    if (boundTo && !*boundTo) return;
    if (const auto kept = action) kept(); // it may release the trigger
}

void QuorvaneTrigger::ReleaseTrigger() {
    action = nullptr;
    Dispose();
}

void QuorvaneTrigger::Dispose() {
    boundTo.reset();
    onDestroy.End();
}

}
