/*
 * Moves scroll views to chosen places: lists to their ends by a tween, and a row of pages to one
 * page. Drags, taps and ShiftContainer come to SettleOn, which stores a target; LateUpdate then
 * brings the content there over the next frames. Meanwhile the base view's own LateUpdate is left
 * out, unless a drag is going on.
 */
#include "app/ui/controls/SlidingScrollRect.h"
#include "engine/base/Approach.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

static Tween ScrollSmoothly(ScrollView& view, float to, float time) {
    return Animate(
        view, [&view] { return view.Position().y; }, [&view](float now) { view.SetPosition(Axis::Y, now); }, to, time,
        Ease::Linear);
}

void ScrollRectExtensions::ScrollToTop(ScrollView& view) {
    // The position counts from 0 at the bottom to 1 at the top.
    view.SetPosition(Axis::Y, 1);
}

void ScrollRectExtensions::ScrollToBottom(ScrollView& view) {
    view.SetPosition(Axis::Y, 0);
}

Tween ScrollRectExtensions::ScrollToTopSmoothly(ScrollView& view, float time) {
    return ScrollSmoothly(view, 1, time);
}

Tween ScrollRectExtensions::ScrollToBottomSmoothly(ScrollView& view, float time) {
    return ScrollSmoothly(view, 0, time);
}

void SlidingScrollRect::Settings(SettingList& list) {
    ScrollView::Settings(list);
    list("_swipeDelta", _swipeDelta)("_moveDelta", _moveDelta)("_smoothTime", _smoothTime)("_pointerClick", _pointerClick);
    list("_countScreens", _countScreens);
}

int SlidingScrollRect::CurrentScreenIndex() const {
    // Step is negative, as the content moves left for later pages: 3 pages on 3840 pixels give
    // -1280, and an offset of -1400 rounds to page 1.
    return Step() == 0 ? 0 : std::clamp(int(std::nearbyint(content->offset.x / Step())), 0, _countScreens - 1);
}

bool SlidingScrollRect::DragBegins(Touch& touch) {
    if (!ScrollView::DragBegins(touch)) return false;
    touch.mayClick = false;
    beginIndex = CurrentScreenIndex();
    target.reset();
    OnStartShiftContainer.Raise();
    return true;
}

void SlidingScrollRect::DragEnded(Touch& touch) {
    ScrollView::DragEnded(touch);
    if (horizontal) {
        // Both parts are negative on the way to a later page: -600 / -1280 is 0.47, more than a
        // _moveDelta of 0.4.
        const float pages = (content->offset.x - dragStartOffset.x) / Step();
        int page = beginIndex;
        if (std::abs(touch.moved.x) > _swipeDelta) page += touch.moved.x > 0 ? -1 : 1;
        else if (std::abs(pages) > _moveDelta) page += pages < 0 ? -1 : 1;
        SettleOn(page);
    }
    OnEndShiftContainer.Raise();
}

void SlidingScrollRect::Clicked(Touch& touch) {
    if (target || Dragging()) return;
    const int page = CurrentScreenIndex() + (touch.at.x > Engine::Current().screenSize.x / 2 ? 1 : -1);
    if (page >= 0 && page < _countScreens) ShiftContainer(page, false);
}

void SlidingScrollRect::ShiftContainer(int screenIndex, bool forcibly) {
    if (!horizontal && !forcibly) return;
    beginIndex = CurrentScreenIndex();
    SettleOn(screenIndex);
}

void SlidingScrollRect::SettleOn(int screenIndex) {
    const int page = std::clamp(screenIndex, 0, _countScreens - 1);
    target = Step() * float(page);
    OnStartShiftContainer.Raise();
    // Callers set beginIndex first; a drag that falls back to its page raises no switch.
    if (page != beginIndex) OnSwitchScreen.Raise(page);
}

void SlidingScrollRect::LateUpdate() {
    if (!target || Dragging()) return ScrollView::LateUpdate();
    // Otherwise the view's leftover speed could carry the content on after the settling.
    velocity = {};
    content->offset.x = SmoothDamp(content->offset.x, *target, speed, _smoothTime, FrameTime());
    // SmoothDamp nears its target ever more slowly, so the last half pixel is jumped.
    if (std::abs(content->offset.x - *target) <= 0.5f) {
        content->offset.x = *std::exchange(target, std::nullopt);
        speed = 0;
    }
    OnEndShiftContainer.Raise();
}

}
