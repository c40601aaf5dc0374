/*
 * Queues whatever a window or a script feeds in and plays it back once a frame. Each feeding call
 * only stores a closure; DeliverInput first tidies up the last frame's fingers and keys, then runs
 * the closures in order, and these change the state and raise the events. Nothing therefore
 * changes between two deliveries.
 */
#include "engine/touch/Input.h"
#include "engine/scene/Engine.h"
#include <set>

namespace engine {

bool Input::Pressed(Key key) const {
    return std::ranges::count(keys, key) > 0;
}

// A finger lifted in this frame is still listed and may share its id with a new one, hence the
// test for Down.
Finger* Input::FindDown(int id) {
    const auto at = std::ranges::find_if(fingers, [id](const Finger& one) { return one.id == id && one.Down(); });
    return at == fingers.end() ? nullptr : &*at;
}

void Input::Press(int id, Vector at) {
    const auto deliver = [this, id, at] {
        Lift(id, FingerPhase::Cancelled); // its release was lost
        // The finger turned away is never listed, so its later moves and its release find nothing
        // and do nothing.
        if (!Engine::Current().MultiTouch() && std::ranges::any_of(fingers, &Finger::Down)) return;
        fingerChanged.Raise(fingers.emplace_back(id, FingerPhase::Began, at));
    };
    fed.push_back({.pressOf = id, .deliver = deliver});
}

void Input::Move(int id, Vector at) {
    const auto deliver = [this, id, at] {
        Finger* finger = FindDown(id);
        if (!finger || finger->at == at) return;
        finger->moved += at - finger->at;
        finger->at = at;
        // A finger that began in this frame stays Began for those who look at Fingers, while the
        // event below still reports the move.
        if (finger->phase == FingerPhase::Resting) finger->phase = FingerPhase::Moved;
        fingerChanged.Raise({id, FingerPhase::Moved, at, finger->moved});
    };
    fed.push_back({.deliver = deliver});
}

// The finger stays listed as lifted until the next delivery removes it.
void Input::Lift(int id, FingerPhase how) {
    Finger* finger = FindDown(id);
    if (!finger) return;
    finger->phase = how;
    fingerChanged.Raise(*finger);
}

void Input::Release(int id) {
    fed.push_back({.releaseOf = id, .deliver = [this, id] { Lift(id, FingerPhase::Ended); }});
}

void Input::CancelFingers() {
    fed.push_back({.deliver = [this] {
        for (const Finger& finger : fingers) Lift(finger.id, FingerPhase::Cancelled);
    }});
}

void Input::PressKey(Key key) {
    fed.push_back({.deliver = [this, key] { keyPressed.Raise(keys.emplace_back(key)); }});
}

void Input::Type(std::string text) {
    fed.push_back({.deliver = [this, text] { typed.Raise(text); }});
}

void Input::TurnWheel(Vector at, Vector notches) {
    fed.push_back({.deliver = [this, at, notches] { wheelTurned.Raise(at, notches); }});
}

void Input::DeliverInput() {
    keys.clear();
    std::erase_if(fingers, [](const Finger& one) { return !one.Down(); });
    // Keeps the id and the place, and sets `moved` back to zero for the new frame.
    for (Finger& finger : fingers) finger = {finger.id, FingerPhase::Resting, finger.at};
    std::set<int> begun;
    // The count is taken beforehand, so what a handler feeds in meanwhile waits for the next
    // frame. Returning early leaves the release and all behind it queued in order.
    for (std::size_t left = fed.size(); left > 0; --left) {
        // The quickest tap still takes two frames, so that whoever looks at Fingers sees it begin.
        if (fed.front().releaseOf && begun.contains(*fed.front().releaseOf)) return;
        // Taken out before it runs, since its handlers may add to the queue.
        const Fed next = std::move(fed.front());
        fed.pop_front();
        if (next.pressOf) begun.insert(*next.pressOf);
        next.deliver();
    }
}

}
