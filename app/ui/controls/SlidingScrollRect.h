// A row of pages that settles on one of them, and ways to the ends of a list.
#pragma once
#include "engine/canvas/ScrollView.h"

namespace app {

// Every scroll view hands drags across its direction to the views around it.
using ScrollRectChildGesture = engine::ScrollView;

namespace ScrollRectExtensions {
void ScrollToTop(engine::ScrollView& view);
void ScrollToBottom(engine::ScrollView& view);
engine::Tween ScrollToTopSmoothly(engine::ScrollView& view, float time);
engine::Tween ScrollToBottomSmoothly(engine::ScrollView& view, float time);
}

// Its content is tied to its left edge, and as wide as all pages.
class SlidingScrollRect : public ScrollRectChildGesture {
public:
    // The first when a drag or a settling begins; the second when a drag ends, and after each step of a settling.
    engine::Event<> OnStartShiftContainer, OnEndShiftContainer;
    // With the page that it now goes to.
    engine::Event<int> OnSwitchScreen;

    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;
    bool Pressed(engine::Touch&) override { return _pointerClick; }
    void Clicked(engine::Touch& touch) override;
    bool DragBegins(engine::Touch& touch) override;
    void DragEnded(engine::Touch& touch) override;
    bool WheelTurned(engine::Vector) override { return false; }

    void InitSlider(int countScreens) { _countScreens = std::max(countScreens, 1); }
    // `forcibly` moves it also while it does not scroll sideways.
    void ShiftContainer(int screenIndex, bool forcibly);
    // To any place between pages, without events.
    void SmallSlideContainer(float value) { target = Step() * value; }
    int CurrentScreenIndex() const;
    int BeginDragScreenIndex() const { return beginIndex; }

private:
    float Step() const { return -content->Size().x / float(_countScreens); }
    void SettleOn(int screenIndex);

    float _swipeDelta = 12;  // pixels of the last step that make a drag a swipe
    float _moveDelta = 0.4f; // the share of a page that a slow drag must cover
    float _smoothTime = 0.15f;
    bool _pointerClick = false; // taps on the screen's halves turn pages
    int _countScreens = 1, beginIndex = 0;
    std::optional<float> target;
    float speed = 0;
};

}
