// The time of day, the sun with its shadows and glints, and clouds that pass.
#pragma once
#include "engine/drawing/Mesh.h"

namespace shared {

struct DayTimeState {
    void Settings(engine::SettingList& list);

    engine::Vector sunPosition, moonPosition;
    engine::Color skyColor, cloudColor, mountColor, seaFarColor, seaMidColor, seaNearColor;
};

// Recolours the landscape, and places sun and moon. Whatever a scene lacks is left out.
class DayTimeViewer : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    int DayStatesCount() const { return int(states.size()) - 1; }
    // From the look that it has now, in five seconds. Clouds and glints stay as they are.
    void SetTime(int state);
    // The last state from 1 on, else the first.
    void SetTimeInstantly(float normalizedDayCycle);

private:
    using Drawables = std::vector<engine::Ref<engine::Drawable>>;
    void Apply(const DayTimeState& state, float seconds);

    std::vector<DayTimeState> states;
    Drawables sky, farWater, midWater, nearWater, mountains, clouds;
    engine::Ref<engine::Object> sun, moon, windowBlicks;
};

// Drifts its children to the left, and brings them back in at the right.
class ObjectMover : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

private:
    float speed = 0.3f, leftBound = -14, rightBound = 14; // in the world
};

// Raises its object by so much for each 1 that the screen's shape is wider than 4:3.
class PerspectiveRatioOffset : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

private:
    float screenRatioOffsetY = 0, applied = 0;
};

// Marks the object that shadows and glints go by: the first in the scope.
class Sun : public engine::Component {
public:
    static engine::Ref<Sun> Of(const engine::Owner& owner);
};

// A shadow on the ground that leans away from the sun, and grows as that sinks. Without a sun it stays as it is.
class Shadow2D : public engine::MeshRenderer {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

private:
    float length = 1, width = 1, spreading = 1; // the last: how much wider its far end is
    engine::Ref<Sun> sun;
};

// Stays right below the sun.
class SunSpecular : public engine::Component {
public:
    void LateUpdate() override;

private:
    engine::Ref<Sun> sun;
};

}
