// Tell when objects on the strip glide into the view and out of it. They look only while the strip glides.
#pragma once
#include "app/catalog/scrolling/CatalogScrollRect.h"
#include <list>

namespace app::catalog {

class ScrollTargetObserver : public engine::Owner {
public:
    using Call = std::function<void()>;
    ScrollTargetObserver(CatalogScrollRect& scroll, engine::Object& target, Call onTargetObserved, Call onTargetLost = {});

private:
    void Look();

    engine::Ref<CatalogScrollRect> _scroll;
    engine::Ref<engine::Object> _target;
    Call _onTargetObserved, _onTargetLost;
    bool _isVisible = false;
};

// Its focus is the target that has been in view the longest.
class ScrollGroupObserver {
public:
    engine::Event<engine::Ref<engine::Object>> OnFocusChanged;

    explicit ScrollGroupObserver(CatalogScrollRect& scroll) : _scroll(scroll) {}
    void AddTarget(engine::Object& target);
    engine::Ref<engine::Object> CurrentFocus() const { return _visible.empty() ? nullptr : _visible.front(); }

private:
    void SetVisible(const engine::Ref<engine::Object>& target, bool visible);

    engine::Ref<CatalogScrollRect> _scroll;
    std::list<ScrollTargetObserver> _observers;
    std::vector<engine::Ref<engine::Object>> _visible;
};

}
