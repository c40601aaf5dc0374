// Small helpers for windows: swipes, idleness, a time-out and a colour gradient. The mouse is a finger to all of them.
#pragma once
#include "engine/scene/Object.h"

namespace app {

// Hears swipes anywhere on the screen. Fingers that go opposite ways cancel each other.
class SwipeListener : public engine::Component {
public:
    engine::Event<> OnSwipeUp, OnSwipeDown, OnSwipeLeft, OnSwipeRight;

    void Settings(engine::SettingList& list) override;
    void Update() override;
    void Reset();
    // The fingers that are down begin new swipes where they are.
    void SoftReset();

private:
    std::map<int, engine::Vector> _touches; // where each began
    float _minSwipeDistance = 4, _resetDelay = 0.5f;
    engine::Tween pendingReset;
};

// Calls its handler whenever nobody has pressed for a while. Its window calls Update in every frame.
class InputIdleNotifier {
public:
    InputIdleNotifier(float firstInterval, float interval, std::function<void()> handler);

    engine::Event<> InputReceived;
    bool Repeat = true; // without it, the handler is called in every frame until the next press

    void Initialize(float firstInterval, float interval, std::function<void()> handler);
    void Update(float frameTime);
    void SetSuspended(bool suspended);

private:
    std::function<void()> _handlerCallback;
    float _interval = 0, _elapsed = 0;
    bool _suspended = false;
};

// Calls back once, when its updates add up to the time-out.
class TimeoutHandler {
public:
    TimeoutHandler(float timeout, std::function<void()> callback) : _callback(std::move(callback)), left(timeout) {}

    void Update(float frameTime);
    void Dispose() { _callback = nullptr; }

private:
    std::function<void()> _callback;
    float left;
};

namespace RichTextGradient {
// Wraps each character in a colour tag, blending through colours such as "#FF8800".
std::string Paint(const std::vector<std::string>& colors, std::string_view text);
}

}
