// Hands the gesture of a lone finger on a surface to a game's handler, and moves what that picks up.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace shared {

class IMoved {
public:
    virtual ~IMoved() = default;
    virtual void MoveTo(engine::Vector inWorld) = 0;
};

class AInputHandler : public engine::Component {
public:
    virtual void StartHandleSingleInput(const engine::Touch& touch) = 0;
    virtual void StopHandleSingleInput(const engine::Touch& touch) = 0;
};

class SingleTouchInputManager : public engine::Component, public engine::Touchable {
public:
    engine::Event<> OnStartHandleSingleInput;
    engine::Event<const engine::Touch&> OnStopHandleSingleInput;

    void Settings(engine::SettingList& list) override;
    void Update() override;
    bool Pressed(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

    // From the handler: this follows the finger until it is lifted, except while a second one is down.
    void ClickHandled(engine::Ref<IMoved> picked) { moved = picked; }

    engine::Ref<AInputHandler> inputHandler;

private:
    std::shared_ptr<const engine::Touch> finger;
    engine::Ref<IMoved> moved;
};

}
