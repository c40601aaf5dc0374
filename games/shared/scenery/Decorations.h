// Small things in the scenery that answer a touch, and then need a rest. Several on one object answer together.
#pragma once
#include "engine/animator/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/touch/Touch.h"

namespace shared {

class GarlandSystem;

// A press on its touch area calls DoAction, and so may buttons and clips.
class InteractiveBase : public engine::Component, public engine::Touchable {
public:
    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch&) override;
    void DoAction(float lockDelay);
    bool Locked() const { return rest.Running(); }

protected:
    virtual void Invoke() = 0;
    virtual void Rested() {}

private:
    float LockDelay = 1;
    engine::Tween rest;
};

class InteractiveAnimation : public InteractiveBase {
public:
    void Settings(engine::SettingList& list) override;

private:
    void Invoke() override;

    engine::Ref<engine::Animator> animator;
    std::string activateTrigger;
};

// Switches its way of blinking, at a new pace.
class InteractiveGarland : public InteractiveBase {
public:
    void Settings(engine::SettingList& list) override;

private:
    void Invoke() override;

    engine::Ref<GarlandSystem> garlandSystem;
    engine::Range delayRange{0.3f, 1};
};

// Plays it for as long as the rest lasts.
class InteractiveParticle : public InteractiveBase {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override { Rested(); }

private:
    void Invoke() override;
    void Rested() override;

    engine::Ref<engine::ParticleSystem> particleSystem;
};

// Plays any one of its sounds.
class InteractiveSound : public InteractiveBase {
public:
    void Settings(engine::SettingList& list) override;

private:
    void Invoke() override;

    std::vector<std::string> sounds;
};

// A little creature that strolls out from its place and back, rests, blinks, and jumps when it is touched.
// Its animator has the triggers "Walk", "Idle", "Jump" and "Blink", the float "Speed" and the clip "Jump".
class InteractiveUnit : public InteractiveBase {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;

private:
    void Invoke() override;
    engine::Task<> Live(bool jumpsFirst);
    engine::Task<> Blink();

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::ParticleSystem> idleFx; // a clip plays it with "IdleFx"
    std::vector<engine::Ref<engine::Object>> eyes;
    engine::Range boundsMinMaxX{-1, 1}, randomSpeed{1, 2}, randomIdleTime{1, 3}, randomBlinkTime{2, 5};
    float animationMultiplier = 1;
    float eyesScaleProbability = 30; // percent: at a blink it looks the other way
    engine::Vector home;
    engine::Task<> living;
};

}
