// One of the three photos. It is dealt, and then shaken off, put aside, or brought to the middle.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/touch/Touch.h"

namespace mosaic {

class VictoryCard : public engine::Component, public engine::Touchable {
public:
    engine::Event<> clicked;

    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch& touch) override;
    void Clicked(engine::Touch&) override;

    engine::Task<> Put(std::string figure);
    engine::Task<> ErrorAndHide();
    engine::Task<> Hide();
    engine::Task<> ZoomTo(const engine::Object& target);
    void Shine();

    std::string figureName;
    bool locked = true, isRight = false;

private:
    engine::Ref<engine::SpriteRenderer> photo;
    engine::Ref<engine::Object> rays;
    float putTime = 0.45f, photoFadeDuration = 0.2f, moveToTargetDuration = 1;
};

}
