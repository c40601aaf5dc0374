/*
 * Turns the strip's glide events into calls about single targets, and those into one focus for a
 * group. Each observer compares its target's position with the view and calls back only on a
 * change; the group keeps the visible targets in order of arrival.
 */
#include "app/catalog/scrolling/ScrollObservers.h"

using namespace engine;

namespace app::catalog {

// What the catalog passes by itself has not been looked at by the child: of such a move only the end counts.
ScrollTargetObserver::ScrollTargetObserver(CatalogScrollRect& scroll, Object& target, Call onTargetObserved, Call onTargetLost)
    : _scroll(scroll), _target(target), _onTargetObserved(std::move(onTargetObserved)), _onTargetLost(std::move(onTargetLost)) {
    scroll.OnTweenPositionUpdate.Subscribe(*this, [this](const ScrollUpdateEventArgs& move) {
        if (move.Source != PositionUpdateSource::Reset) Look();
    });
    scroll.OnTweenPositionFinish.Subscribe(*this, [this](const ScrollUpdateEventArgs& move) {
        if (move.Source == PositionUpdateSource::Reset) Look();
    });
}

void ScrollTargetObserver::Look() {
    if (!_target || _scroll->IsPositionInView(_target->WorldPosition()) == _isVisible) return;
    // Flipped before the call, so that a callback that leads back here sees the new state.
    _isVisible = !_isVisible;
    if (const Call& tell = _isVisible ? _onTargetObserved : _onTargetLost) tell();
}

void ScrollGroupObserver::AddTarget(Object& target) {
    const Ref<Object> kept = target;
    // The observer's handlers hold its address, which a list keeps as it grows.
    _observers.emplace_back(
        *_scroll, target, [this, kept] { SetVisible(kept, true); }, [this, kept] { SetVisible(kept, false); });
}

void ScrollGroupObserver::SetVisible(const Ref<Object>& target, bool visible) {
    const Ref<Object> before = CurrentFocus();
    if (visible) _visible.push_back(target);
    else std::erase(_visible, target);
    // If A and then B come into view, only A raises the event. When A leaves, B becomes the focus,
    // and when B leaves the event carries null.
    if (CurrentFocus() != before) OnFocusChanged.Raise(CurrentFocus());
}

}
