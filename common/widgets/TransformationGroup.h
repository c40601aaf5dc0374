// Lets several bodies breathe and sway for ever, each between two scales and two angles.
#pragma once
#include "engine/scene/Object.h"

namespace common {

// Starts at the maximum, reaches the minimum after `_lerpTime`, and swings on.
struct MinMaxLerper {
    void Settings(engine::SettingList& list);
    float GetProgress(double time) const;
    float GetValue(double time) const;

    float _minValue = 0, _maxValue = 0;
    float _lerpTime = 0; // without one it stays at the maximum
};

struct MinMaxTransformLerper {
    void Settings(engine::SettingList& list);
    void UpdateRotationZ(double time) const;
    void UpdateScale(double time) const;

    engine::Ref<engine::Object> _body;
    MinMaxLerper _zRotationLerper, _scaleLerper{1, 1};
};

class TransformationGroup : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    float TimeScale = 1;

private:
    std::vector<MinMaxTransformLerper> _elements;
    double _lifetime = 0;
};

}
