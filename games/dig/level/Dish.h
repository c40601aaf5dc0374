// The bowl under the sand. It tells of each ball that comes in, and is a lift down to the dragon.
#pragma once
#include "engine/physics/Contacts.h"

namespace dig {

class Ball;

class Dish : public engine::Component, public engine::ContactListener {
public:
    // A ball that jumps out and falls in again is told again.
    engine::Event<> entered;

    void Settings(engine::SettingList& list) override;
    void Created() override { gamePoint = object->position; }
    void TriggerEntered(const engine::Contact& contact) override;

    void MoveToGamePoint() { object->position = gamePoint; }
    void ForceToPreviewPoint() { object->SetWorldPosition(bowlEndPoint->WorldPosition()); }
    // With the balls that lie in it.
    engine::Task<> MoveToPreviewPoint();
    // It moves with the dish from now on, and meets nothing.
    void Take(Ball& ball);
    // They fly there one after the other, and are gone.
    void TossBallsTo(engine::Vector mouth, float seconds);

private:
    engine::Ref<engine::Object> bowlEndPoint;
    engine::Ref<engine::BoxCollider> target;
    float speed = 6;
    engine::Vector gamePoint;
};

}
