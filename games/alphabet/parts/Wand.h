// A spirit of fire, leaves or water. It carries keys, lends its colour to a traced letter, and rides on the rocket.
#pragma once
#include "engine/figures/Figure.h"

namespace alphabet {

NAMED_ENUM(WandElement, Fire, Earth, Water);

class Wand : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

    // A spiral of half a turn, against the clock for direction 1. Places are seen from its parent.
    engine::Tween AnimateTo(engine::Vector target, float seconds, float direction);
    // Follows a finger: at once, or by bending the flight that it is on.
    void PositionAt(engine::Vector at);
    void AnimateAppear(float size);
    engine::Tween Hide(float seconds);
    // Its last sparks get a second more.
    engine::Task<> AnimateFadeOut(float seconds);
    // A small copy of its brush spirals to the target, drawn at `order`, and for the last bit at `endOrder`.
    engine::Tween AnimateBrushInstanceTo(engine::Vector target, int order, int endOrder, float seconds, float direction);
    // Once, and then it hovers again.
    void Gesture(std::string_view animation);

    WandElement element = WandElement::Fire;
    engine::Color brushColor;
    engine::Template<> brush; // the particles of what it draws

private:
    engine::Ref<engine::Figure> body;
    engine::Tween flight;
    engine::Vector centre, lastPosition;
};

}
