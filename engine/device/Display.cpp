/*
 * Keeps the orientation and tells of changes at most once a frame, from FrameEnded. Request only
 * starts a countdown. FrameEnded first follows a shape that the screen has taken by itself, then
 * counts down and perhaps turns, and last compares the result with what it reported before. The
 * screen's size lives in the engine: FitInto and Turn may write it there, and the next comparison
 * notices.
 */
#include "engine/device/Display.h"
#include "engine/scene/Engine.h"

namespace engine {

using enum ScreenOrientation;

static bool IsWide(Vector size) {
    return size.x > size.y;
}

Display::Display(Scope& scope) : System(scope), size(Engine::Current().screenSize), safeArea(SafeArea()) {
    orientation = requested = IsWide(size) ? LandscapeLeft : Portrait;
}

void Display::Request(ScreenOrientation wanted) {
    if (wanted == ScreenOrientation::AutoRotation || refusesToTurn || (wanted == requested && framesLeft > 0)) return;
    requested = wanted;
    // Asking for the present orientation calls off a turn that is still counting down.
    framesLeft = wanted == orientation ? 0 : framesToTurn;
}

void Display::FitInto(Vector shownIn) {
    window = shownIn;
    const bool stands = !IsLandscape(orientation) || (autoRotation.portrait && !IsWide(window)); // or is about to
    // With portrait rotation off, a lying screen in a 900 by 1600 window becomes 900 by 675, and
    // CornerInWindow puts it floor(925 / 2) = 462 pixels up.
    Engine::Current().screenSize = {window.x, stands ? window.y : std::min(window.y, std::floor(window.x * 3 / 4))};
}

Vector Display::WindowSize() const {
    const Vector screen = Engine::Current().screenSize;
    return {screen.x, std::max(screen.y, window.y)}; // without a window, that of the screen
}

Vector Display::CornerInWindow() const {
    return {0, std::floor((WindowSize().y - Engine::Current().screenSize.y) / 2)};
}

Box Display::SafeArea() const {
    const Vector screen = Engine::Current().screenSize;
    return {safeShares.min * screen, safeShares.max * screen};
}

void Display::Turn() {
    orientation = requested;
    Vector& screen = Engine::Current().screenSize;
    if (reshape) reshape(IsLandscape(orientation));
    else if (IsWide(screen) != IsLandscape(orientation)) std::swap(screen.x, screen.y);
}

void Display::FollowShape() {
    const bool wide = IsWide(Engine::Current().screenSize);
    // `size` is still that of the last report, so only a fresh change of shape counts. Otherwise a
    // window that kept its size through a turn would be turned back in the next frame.
    if (wide == IsWide(size) || wide == IsLandscape(orientation)) return;
    if (wide ? autoRotation.landscapeLeft : autoRotation.portrait) orientation = wide ? LandscapeLeft : Portrait;
}

void Display::FrameEnded() {
    const ScreenOrientation before = orientation;
    FollowShape();
    if (framesLeft > 0 && --framesLeft == 0) Turn();
    const Vector screen = Engine::Current().screenSize;
    if (orientation == before && size == screen && safeArea == SafeArea()) return;
    size = screen;
    safeArea = SafeArea();
    changed.Raise();
}

}
