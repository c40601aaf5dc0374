// The beach's toys that do more than answer.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "games/sandbox/Attachable.h"

namespace engine {
class ParticleSystem;
}

namespace sandbox {

class GrillableObject : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Roast();

private:
    engine::Sprite grilled; // for a sprite; a figure has the skin "grilled"
};

// Roasts what can be grilled under its lid, and throws anything else off.
class Grill : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    engine::Task<> Roast(engine::Ref<Draggable> food);
    engine::Task<> ThrowOff(engine::Ref<Draggable> thing);

    engine::Ref<engine::Figure> figure;
    engine::Ref<Attachable> plate;
    engine::Template<> smokeTrail;
    engine::Task<> roasting;
};

// Digs for as long as it is held.
class Scoop : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    // In a kitten's paws.
    void SetSpraying(bool on);

private:
    engine::Task<> Dig();

    engine::Ref<engine::Object> shovel;
    engine::Ref<engine::ParticleSystem> spray;
    float digDistance = 0.7f, tiltAngle = 30, digDuration = 0.2f;
    int digCount = 3;
    engine::Task<> digging;
};

// Leaves a shape of sand at every press but its first.
class SandMould : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    int formIdx = 0; // among the playground's sand forms
    bool pressedBefore = false;
};

// Crumbles in the sea.
class SandShape : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    engine::Task<> Crumble();

    engine::Ref<engine::SpriteRenderer> sprite;
    engine::Ref<engine::ParticleSystem> particles;
};

// A tap on the rod, or on the dock while nobody sits there, fishes something out.
class FishingRod : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    void Cast();
    engine::Task<> Catch();

    engine::Ref<engine::Figure> figure;
    engine::Ref<TapHandler> rod, dock;
    engine::Ref<Attachable> hook, dockSeat;
    Spawner catches;
    engine::Task<> fishing;
};

// Always bears one fruit, and drops it at a tap.
class Palm : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

private:
    engine::Task<> Drop();

    engine::Ref<engine::Figure> figure;
    engine::Ref<Attachable> branch;
    Spawner fruit;
    engine::Task<> dropping;
};

}
