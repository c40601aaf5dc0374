/*
 * Reports the balls that enter the dish, and later carries them off and throws them away.
 * MoveToPreviewPoint makes the balls inside its children, so that they travel with it. TossBallsTo
 * finds its balls among those children, so it throws nothing that has not been taken first.
 */
#include "games/dig/level/Dish.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Settings.h"
#include "games/dig/level/Ball.h"

using namespace engine;

namespace dig {

void Dish::Settings(SettingList& list) {
    list("bowlEndPoint", bowlEndPoint)("target", target)("speed", speed);
}

void Dish::TriggerEntered(const Contact& contact) {
    if (contact.Other<Ball>()) entered.Raise();
}

Task<> Dish::MoveToPreviewPoint() {
    for (const Ref<Collider>& inside : Physics::Of(*this).Overlapping(*target))
        if (const Ref<Ball> ball = inside->object->Find<Ball>()) Take(*ball);
    const Vector goal = bowlEndPoint->WorldPosition();
    return object->MoveInWorldTo(goal, Distance(object->WorldPosition(), goal) / speed, Ease::InOutSine);
}

void Dish::Take(Ball& ball) {
    ball.LeavePhysics();
    ball.object->SetParent(*object);
}

void Dish::TossBallsTo(Vector mouth, float seconds) {
    constexpr float flight = 0.45f, height = 1.6f;
    std::vector<Ref<Ball>> balls = object->FindAllBelow<Ball>();
    std::ranges::sort(balls, {}, [](const Ref<Ball>& ball) { return -ball->object->position.y; });
    for (std::size_t i = 0; i < balls.size(); ++i) {
        Object* ball = balls[i]->object;
        const float delay = (seconds - flight) * float(i) / float(balls.size());
        ball->JumpTo(object->ToLocal(mouth), height, flight).After(delay).OnComplete([ball] { ball->Destroy(); });
    }
}

}
