// One level: for each phase of the house a row of ropes comes down, and the child taps the shapes that its outlines wait for.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/shapes/GameConfig.h"

namespace engine {
class Camera;
class Text;
}
namespace common {
class IdleTimer;
}
namespace shared {
class Hand;
}

namespace shapes {

class GravikAnimation;
class LevelForm;
class PhaseContainer;
class RopeShape;
class Shape;

class GameLoop : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

    // Until the last shape sits.
    engine::Task<> Play(int level, GameConfig tuning);
    // Night falls, and the builder moves in.
    engine::Task<> Celebrate();
    // Nothing more is said or reported.
    void Stop();

private:
    void SetUp(int level);
    void LowerRow();
    engine::Task<> RaiseRow();
    engine::Task<> ShowOutlines(float delay);
    engine::Task<> PraisePhase(int remaining);
    void ShowRemaining(int phases);
    void OnTap(RopeShape& rope);
    engine::Task<> Place(engine::Ref<Shape> shape, engine::Ref<Shape> slot);
    engine::Task<> Drop(engine::Ref<Shape> shape);
    void Hint();

    engine::Ref<engine::Camera> mainCamera;
    engine::Ref<engine::SpriteRenderer> night;
    engine::Ref<engine::Object> levelAnchor, ceiling, progressMark, stars;
    engine::Ref<engine::Object> drawing; // the sheet from which the builder builds
    engine::Template<> markTemplate;
    engine::Ref<GravikAnimation> gravik;
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> idle;
    engine::Template<RopeShape> ropeTemplate;
    engine::Template<> sparkles, confetti;

    GameConfig config;
    engine::Ref<LevelForm> levelForm;
    engine::Ref<PhaseContainer> phase;
    engine::Completion<> phaseBuilt;
    std::vector<engine::Ref<RopeShape>> ropes; // from left to right
    float halfRow = 1;                         // from the middle to its farther end; a row that is too wide is shown smaller
};

}
