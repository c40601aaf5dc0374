// What floats in the sea, and what swims in it.
#pragma once
#include "engine/figures/Figure.h"
#include "games/sandbox/Draggable.h"

namespace sandbox {

// A draggable gives itself one. It dips, comes up, and bobs until somebody takes it.
class WaterFloat : public engine::Component {
public:
    void Created() override;
    void Update() override;

private:
    engine::Task<> Dive(engine::Vector velocity);
    void Splash() const;

    engine::Ref<Draggable> draggable;
    engine::Vector centre;
    float drift = 0, dip = 0, swell = 0; // `swell` grows to 1, so that the bobbing sets in without a jump
    engine::Task<> diving;
};

// It looks left, and its figure has "idle" and "action", a leap.
class Fish : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    void Swim();

private:
    void Turn();
    engine::Task<> Jump();

    engine::Ref<engine::Figure> figure;
    float speed = 2, minChangeTime = 1, maxChangeTime = 3;

    engine::Ref<Draggable> draggable;
    float direction = 1, untilTurn = 0, depth = 0;
};

// Keeps one fish of each of its templates in the world.
class FishSpawner : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;

private:
    engine::Task<> Keep(engine::Template<Fish> kind);

    std::vector<engine::Template<Fish>> kinds;
};

}
