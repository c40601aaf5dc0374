// What kittens ride on, and what the child pushes about without lifting it off its ground.
#pragma once
#include "engine/figures/Figure.h"
#include "games/sandbox/Attachable.h"

namespace sandbox {

// A ride: "idle-action" while any of its seats is taken, and "idle" otherwise.
class Attraction : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override { Run(); }

private:
    bool Occupied() const;
    engine::Task<> Run();
    engine::Task<> Creak();

    engine::Ref<engine::Figure> figure;
    std::vector<engine::Ref<Attachable>> attachables;
    bool finishesTurn = false; // a wheel
    std::string soundStart, soundForward, soundBack;
    float interval = 1;
};

// A toy on a stick. Let go, it falls back to the height where it stood.
class MovableAttraction : public Grip {
public:
    engine::Event<float> onDragged; // how far it has come, ten times a second

    MovableAttraction() { longestTap = 0.5f; }
    void Settings(engine::SettingList& list) override;
    void Created() override { ground = object->position.y; }
    void Update() override;

private:
    void Grab() override;
    void Follow(engine::Vector goal) override;

    engine::Ref<engine::Object> bounceTarget;
    float bouncePower = 0.12f;

    float ground = 0, fallSpeed = 0, sinceMeasured = 0;
    engine::Vector measuredAt;
};

// The rider on a spring: it lags behind the finger the more, the farther it is pulled, and snaps back.
class SpringControl : public Grip {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { rest = object->position; }

private:
    void Grab() override;
    void Follow(engine::Vector goal) override;
    void LetGo() override { SpringBack(); }
    engine::Task<> SpringBack();
    void Bend(engine::Vector pull);

    engine::Ref<engine::Object> coil; // beside it, standing on its own origin
    engine::Curve releaseCurve;
    engine::Vector rest;
};

// Pushed sideways, with the view following closely. Its figure has "idle", "left", "right" and "track-tap".
class Vehicle : public Grip {
public:
    void Settings(engine::SettingList& list) override;
    EdgeScrolling Scrolling() const override { return {1, 3.2f}; }

private:
    void Grab() override;
    void Follow(engine::Vector goal) override;
    void LetGo() override { ShowMoving(0); }
    void ShowMoving(float step);

    engine::Ref<engine::Figure> figure;
    float leftLimit = 0, rightLimit = 0;
    std::vector<engine::Ref<engine::Object>> wheels;
    float wheelRadius = 0.5f;
    std::string tapSound, dragSound;
};

}
