// Answers the moving finger with the tool's sound and, unless it erases, a trail of sparks in its colour.
#pragma once
#include "engine/particles/ParticleSystem.h"

namespace painting {

class InputController;

class FingerFeedback : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    // None is the eraser.
    void SetColor(std::optional<engine::Color> now);

private:
    void Follow(engine::Vector at);
    void SetMoving(bool now);

    engine::Ref<InputController> input;
    engine::Ref<engine::ParticleSystem> trail;
    int minDeltasCount = 20;         // steps that are judged together
    float deltaMoveThreshold = 0.1f; // a finger rests if their squares add up to less

    std::optional<engine::Color> color;
    std::optional<engine::Vector> last;
    int steps = 0;
    float squares = 0;
    bool moving = false;
};

}
