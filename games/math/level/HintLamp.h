// The lamp that the child taps for a hint. It then runs empty, and fills again when the hint is over.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace engine {
class Figure;
}

namespace math {

class HintLamp : public engine::Component, public engine::Touchable {
public:
    engine::Event<> asked;

    void Settings(engine::SettingList& list) override;
    void Clicked(engine::Touch&) override;

    engine::Task<> FillLamp();

    bool locked = true; // while no round waits for its answer

private:
    engine::Tween SetLevel(float share, float seconds);

    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Object> light; // the mask through which its light shows, as high as it is full
    float lampFillTime = 3;

    bool filled = true;
    engine::Tween answer;
};

}
