// The park's toys that do more than answer.
#pragma once
#include "games/sandbox/toys/Attractions.h"

namespace engine {
class ParticleSystem;
}

namespace sandbox {

// A balloon or a soap bubble: it drifts, can be moved, and pops at a tap. Its figure has "idle", "left", "right" and "boom".
class Drifter : public Grip {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;
    bool Pressed(engine::Touch& touch) override { return !popped && Grip::Pressed(touch); }

    engine::Task<> Pop();
    bool Popped() const { return popped; }

private:
    void Grab() override;
    void Follow(engine::Vector goal) override;
    void LetGo() override;
    void ChangeDrift();

    engine::Ref<engine::Figure> figure;
    engine::Ref<Attachable> point; // inside a bubble
    std::string popSound;
    engine::Template<> burst;

    float driftSpeed = 0, sinceChange = 0;
    bool popped = false;
};

// Swallows what is put in.
class Basket : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    engine::Task<> Swallow(engine::Ref<Draggable> thing);

    engine::Ref<Attachable> point;
    engine::Vector above, inside;
    engine::Ref<engine::ParticleSystem> particles;
};

// Blows a bubble at a tap, and whenever it has been waved far enough.
class BubbleStick : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    void Blow();

    engine::Template<Drifter> bubble;
    engine::Ref<engine::Object> bubbleSpawn;
    std::vector<engine::Ref<Drifter>> blown; // the oldest first
    float waved = 0;
};

class PinWheel : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

private:
    engine::Ref<engine::Object> paper;
    float spinSpeed = 0; // degrees a second
};

// Fills each of its slots again as soon as no finger is down.
class FoodCart : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

private:
    std::vector<engine::Ref<Attachable>> slots;
    Spawner foods; // one template for each slot
};

}
