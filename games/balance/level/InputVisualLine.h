// Fades the LineRenderer on its object in and out, from the object to a point that stays put in the world.
#pragma once
#include "engine/drawing/Line.h"

namespace balance {

class InputVisualLine : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void LateUpdate() override;

    void ShowLine();
    void HideLine();
    // In the object's own units, as it stands now.
    void UpdateLineTargetPosition(engine::Vector local) { target = object->ToWorld(local); }

    engine::Vector target; // in the world

private:
    engine::Ref<engine::LineRenderer> line;
    engine::Color showColor, hideColor{1, 1, 1, 0};
    float fadeTime = 0.2f;
};

}
