// A balloon that bobs until it is tapped, then swells and is gone.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace example {

class Balloon : public engine::Component, public engine::Touchable {
public:
    engine::Event<> popped;

    void Settings(engine::SettingList& list) override;
    void Started() override;
    void Clicked(engine::Touch&) override { Pop(); }

private:
    engine::Task<> Pop();

    engine::Ref<engine::Object> skin;
    float swellTime = 0.3f;
};

}
