// Small components for scenes: a sprite at the camera's edge, a curve as a line, particles that are already running.
#pragma once
#include "engine/drawing/Line.h"
#include "engine/particles/ParticleSystem.h"

namespace app {

NAMED_ENUM(Positions, Top, Middle, Bottom);
NAMED_ENUM(Sides, Left, Centre, Right);

// A second one takes itself off its object.
class PositioningManager : public engine::Component {
public:
    static inline engine::Ref<PositioningManager> Instance;

    void Created() override;
    // Where something of this size stands when it touches that edge of the main camera's view from within.
    // The offset moves it further in, in shares of half the view.
    static engine::Vector CalculatePositionInCurrentCameraSize(Positions position, Sides side, const engine::Box& bounds,
                                                               engine::Vector offset);
};

// Puts its sprite there, once.
class PositionController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;

private:
    Positions position{};
    Sides side{};
    engine::Vector offset;
};

class LineRendererCurveDrawer : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

private:
    engine::Ref<engine::LineRenderer> _lineRenderer;
    engine::Curve _animationCurve; // over 0..1
    int _steps = 2;
    float _offsetX = 1, _offsetY = 1; // between two points, and the curve's scale
};

class ParticleSystemHelper : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override { _particleSystem->Advance(0.1f); }

private:
    engine::Ref<engine::ParticleSystem> _particleSystem;
};

}
