// Numbers: tiles lie in disorder, and the child taps them as one counts, upwards or downwards.
#pragma once
#include "engine/touch/Touch.h"
#include "games/math/level/MathGame.h"

namespace engine {
class SpriteRenderer;
class Text;
}

namespace math {

class NumbersGameTile : public engine::Component, public engine::Touchable {
public:
    engine::Event<const engine::Touch&> pressed;

    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch&) override;

    void Configure(int number);
    int Value() const { return value; }
    // Its number flies to this place of the world, and the rest is gone.
    engine::Task<> Take(engine::Vector slot);
    engine::Task<> Shake();
    engine::Task<> LightHint();

private:
    engine::Ref<engine::Text> text;
    engine::Ref<engine::Object> body;
    engine::Ref<engine::SpriteRenderer> highlight;

    int value = 0;
    bool busy = false;
};

class NumbersGame : public MathGame {
public:
    NumbersGame() : MathGame({1, "Numbers", Tutorial::Numbers, "math_stage1_tutorial_01"}) {}
    void Settings(engine::SettingList& list) override;
    engine::Task<> Show() override;

private:
    int RoundCount() const override { return int(context->Config.stage1Configs.size()); }
    void CreateRound(int round) override;
    engine::Task<> ShowHint() override;
    void OnPress(NumbersGameTile& tile, bool unseen);

    engine::Ref<engine::Object> gridSpawnPoint;
    engine::Ref<engine::SpriteRenderer> backPic, backPicBlured;

    std::vector<engine::Ref<NumbersGameTile>> waiting; // in the order in which they are wanted
};

}
