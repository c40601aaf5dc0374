// Life in the background: particles, and flocks that cross the sky now and then. A controller plays one group of them.
#pragma once
#include "engine/particles/ParticleSystem.h"

namespace shared {

class InteractiveEffectBase : public engine::Component {
public:
    virtual void Play() = 0;
};

// In a file: a list of paths.
using InteractiveEffectInfo = std::vector<engine::Ref<InteractiveEffectBase>>;

// When it starts, one group is picked and played, and the objects of the others are switched off.
class InteractiveEffectController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;

private:
    std::vector<InteractiveEffectInfo> infos;
};

// All particle systems on and below its object. They rest until Play.
class InteractiveEffectParticleSystem : public InteractiveEffectBase {
public:
    void Started() override;
    void Play() override;
    void Stop();
    void StopAndClear();

private:
    void Tell(void (engine::ParticleSystem::*what)());

    bool playing = false;
};

// One bird of a flock. A Figure on or below it beats as fast as it flies; an Animator gets the speed as "FlySpeed".
class SequencerObject : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { initialScale = object->scale; }

    // A flight lasts 100 / speed seconds; its height is the curve's value times `height`.
    void Init(const engine::Curve& curve, float height, float endX, float startX, float speed);
    bool InAction() const { return flight.Running(); }

private:
    void InitAnimation(float speed);

    engine::Range scale{0.5f, 1};
    engine::Vector initialScale{1, 1};
    engine::Tween flight;
};

// Sends the SequencerObjects below it across, a few at a time.
class InteractiveEffectSequencer : public InteractiveEffectBase {
public:
    void Settings(engine::SettingList& list) override;
    void Play() override;
    void Spawn();
    // Shifts the flights to come, on top of earlier shifts.
    void SetBoundOffset(float offset) { boundOffset += offset; }
    int GetFreeObjectCount() const { return int(Free().size()); }

private:
    engine::Task<> KeepSpawning();
    std::vector<engine::Ref<SequencerObject>> Free() const;

    std::vector<engine::Curve> curves; // none: level flight
    float startX = -12, endX = 12, boundOffset = 0;
    engine::Range height{2, 4}, delay{4, 9}, speed{8, 12};
    int maxSpawnObjects = 3; // at one time it sends fewer than this, but one at least
    engine::Task<> spawning;
};

}
