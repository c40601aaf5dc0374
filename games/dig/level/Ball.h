// A ball. A grey one sleeps where it has dropped until a moving one wakes it, and with it all that touch it.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/physics/Contacts.h"

namespace dig {

class Ball : public engine::Component, public engine::ContactListener {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;
    void Update() override;
    void CollisionEntered(const engine::Contact& contact) override;

    bool IsActive() const { return isActive; }
    // It has not got anywhere for a while.
    bool Rests() const { return restedFor > 1.5f; }
    bool LiesAgainstSand() const;
    // It is moved by its object from now on, and meets nothing.
    void LeavePhysics();

private:
    engine::Task<> Settle();
    void Wake();
    void TakeAnyColor();
    bool Touches(const Ball& other) const;

    bool isActive = true;
    engine::Ref<engine::SpriteRenderer> skin, face;
    engine::Sprite awakeFace;
    std::vector<engine::Color> palette; // none: it keeps its picture's colours
    engine::Template<> transformationFx;

    engine::Vector restingPlace;
    float restedFor = 0;
};

}
