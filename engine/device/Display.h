// The device's screen as a thing in the hand: how it is held, what covers its edges, and when it goes dark.
// `Engine::Current().Get<Display>()`. Without a window, turning swaps the engine's width and height.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/device/ScreenOrientation.h"
#include "engine/flow/Event.h"
#include "engine/scene/Scope.h"

namespace engine {

class Display : public System {
public:
    // Where it may turn by itself, which on a desktop is when a person gives the window the other shape.
    struct AutoRotation {
        bool portrait = true, portraitUpsideDown = true, landscapeLeft = true, landscapeRight = true;
    };

    static constexpr int framesToTurn = 3;
    static constexpr int neverSleep = -1, systemSleep = -2;

    explicit Display(Scope& scope);

    // After a frame in which the orientation, the size or the safe area changed.
    Event<> changed;

    // A window that keeps its size turns all the same, so that nobody waits for it: lay things out by the screen's size.
    ScreenOrientation Orientation() const { return orientation; }
    // It turns some frames later, unless another request comes first.
    void Request(ScreenOrientation wanted);
    bool Turning() const { return framesLeft > 0; }
    AutoRotation autoRotation;
    bool refusesToTurn = false;
    // Set by a window, to take the shape or to keep its own.
    std::function<void(bool landscape)> reshape;

    // Sizes the screen for a window. One that lies is never narrower than 4:3: in a taller window it is a band in the middle.
    void FitInto(Vector window);
    // Both in pixels. The corner is the screen's lower left, counted from the window's.
    Vector WindowSize() const;
    Vector CornerInWindow() const;

    // In pixels: what notches and round corners leave. All of the screen, unless somebody sets it in shares of the screen.
    Box SafeArea() const;
    Box safeShares{{0, 0}, {1, 1}};

    // The pixels that an on-screen keyboard covers. A desktop has none; tests and exhibits set it.
    float keyboardHeight = 0;

    // Seconds without a touch, or one of the two constants. A desktop knows only its own time-out, and never.
    int sleepTimeout = systemSleep;

    void FrameEnded() override;

private:
    void Turn();
    void FollowShape();

    ScreenOrientation orientation, requested;
    int framesLeft = 0;
    Vector size, window;
    Box safeArea;
};

}
