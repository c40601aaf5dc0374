// Surfaces that move: pictures that scroll (their material has the effect Scroll), a mesh that waves, a clock for shaders.
#pragma once
#include "engine/drawing/Mesh.h"

namespace shared {

// Scrolls the material of its object's drawable sideways, and with it all that share the material.
class MaterialOfsetter : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

private:
    float offsetSpeed = 0.1f; // pictures a second
};

// Scrolls its object's drawable alone, as fast as a curve says. It rests until it is given one.
class WaterManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;
    // After the length it stops, or keeps the last speed.
    void ChangeWaterValues(engine::Curve speeds, float animationLength, bool stopAtEnd);

private:
    engine::Curve curve;
    float curveMultiplier = 1, length = 0, time = 0;
    bool stops = false;
};

// Raises and lowers the corners of its object's mesh by smooth noise.
class PerlinAnimateMesh : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override { rest = object->Get<engine::MeshRenderer>().mesh.corners; }
    void Update() override;

private:
    float perlinScale = 4.56f, waveSpeed = 1, waveHeight = 2;
    std::vector<engine::Corner> rest;
};

// Gives all shaders "_TimeClamped", a tenth of the game's time.
class CgincInitializer : public engine::Component {
public:
    void Update() override { engine::GlobalValues(GetScope()).Set("_TimeClamped", float((time += FrameTime()) / 10)); }

private:
    double time = 0;
};

}
