// The engine without window and sound card, on a clock that the caller moves, with a scripted finger. Tests and tools use it.
#pragma once
#include "engine/scene/Engine.h"

namespace engine {

class Rehearsal : public Engine {
public:
    explicit Rehearsal(EngineOptions options = {});

    void Frame() { Engine::Frame(1.f / float(FrameRate())); }
    void Play(float seconds);
    // Both say whether the condition came true in time. The first counts the game's seconds;
    // the second is for threads and servers, and lets game time pass no faster than real time.
    bool PlayUntil(const std::function<bool()>& condition, float seconds = 60);
    bool WaitUntil(const std::function<bool()>& condition, float realSeconds = 30);
    // Plays until the task is over, and gives what co_await would. Throws if that takes too long.
    template <class T> auto Await(const Task<T>& task, float realSeconds = 30) {
        if (!WaitUntil([&] { return task.Done(); }, realSeconds)) throw std::runtime_error("the task did not end");
        return task.Answer();
    }

    // Points are pixels from the screen's lower left. Each plays the frames that it needs.
    void Press(Vector at, int finger = 0);
    void Move(Vector to, int finger = 0);
    void Release(int finger = 0);
    void Tap(Vector at);
    // With a real finger, so whatever covers the object takes the tap. See TouchRouter::ScreenPointOf.
    void Tap(const Object& object) { Tap(ScreenPointOf(object)); }
    Vector ScreenPointOf(const Object& object) const;
    void Drag(Vector from, Vector to, float seconds = 0.3f);
};

}
