// A way into a cave of games, which takes no tap under a popup or once play time is over. The catalog has no cave yet.
#pragma once
#include "common/services/ITimerWrapper.h"
#include "common/widgets/IRaycastBlocker.h"
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace app::catalog {

class PortalButtonController : public engine::Component, public engine::Touchable {
public:
    void Initialize(std::shared_ptr<common::ITimerWrapper> timer, std::function<void()> onClick) {
        _timerWrapper = std::move(timer);
        _onClick = std::move(onClick);
    }

    bool Pressed(engine::Touch&) override {
        _click = !common::IRaycastBlocker::Any();
        return true;
    }
    void Clicked(engine::Touch&) override {
        if (_click && _timerWrapper && !_timerWrapper->IsBlocked() && _onClick) _onClick();
    }

private:
    std::shared_ptr<common::ITimerWrapper> _timerWrapper;
    std::function<void()> _onClick;
    bool _click = false;
};

}
