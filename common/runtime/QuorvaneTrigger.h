// An action that can be raised for as long as an object lives.
// Only its test uses it today.
#pragma once
#include "engine/scene/Object.h"

namespace common {

class QuorvaneTrigger {
public:
    // Replaces the earlier action.
    QuorvaneTrigger& Subscribe(std::function<void()> newAction);
    QuorvaneTrigger& AddTo(engine::Object& object);
    void RaiseTrigger() const;
    // Drops the action; happens by itself when the object is destroyed.
    void ReleaseTrigger();
    // Lets go of the object and keeps the action.
    void Dispose();

    QuorvaneTrigger() = default;
    QuorvaneTrigger(const QuorvaneTrigger&) = delete;

private:
    std::function<void()> action;
    std::optional<engine::Ref<engine::Object>> boundTo;
    engine::Subscription onDestroy;
};

}
