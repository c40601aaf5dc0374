// Fingers and keys as they come from a window or a script. The mouse is a finger.
#pragma once
#include "engine/scene/Scope.h"
#include <deque>

namespace engine {

NAMED_ENUM(FingerPhase, Began, Moved, Resting, Ended, Cancelled);

struct Finger {
    int id = 0;
    FingerPhase phase = FingerPhase::Began;
    Vector at, moved; // in pixels from the screen's lower left; how far it came in this frame

    bool Down() const { return phase != FingerPhase::Ended && phase != FingerPhase::Cancelled; }
};

enum class Key { Back, Enter, Backspace, Delete, Left, Right, Home, End, SelectAll };

// `Engine::Current().Get<Input>()`. What is fed in is delivered in the next frame, in order.
class Input : public System {
public:
    using System::System;

    Event<const Finger&> fingerChanged;
    Event<Key> keyPressed; // Escape is Back
    Event<const std::string&> typed;
    Event<Vector /*at*/, Vector /*notches*/> wheelTurned;

    // Those that are down, and those that were lifted in this frame.
    const std::vector<Finger>& Fingers() const { return fingers; }
    bool Pressed(Key key) const;

    void Press(int id, Vector at);
    void Move(int id, Vector at);
    void Release(int id);
    // As when the window loses the focus.
    void CancelFingers();
    void PressKey(Key key);
    void Type(std::string text);
    void TurnWheel(Vector at, Vector notches);

    void DeliverInput() override;

private:
    struct Fed {
        std::optional<int> pressOf, releaseOf;
        std::function<void()> deliver;
    };
    Finger* FindDown(int id);
    void Lift(int id, FingerPhase how);

    std::deque<Fed> fed;
    std::vector<Finger> fingers;
    std::vector<Key> keys;
};

}
