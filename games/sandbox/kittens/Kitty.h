// What a kitten does by itself, and what it makes of being carried, seated and dropped.
#pragma once
#include "games/sandbox/Attachable.h"
#include "games/sandbox/kittens/CatAnim.h"

namespace sandbox {

NAMED_ENUM(KittyState, Floor, Plank, Drag, Busy, Water);

class Kitty : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    KittyState State() const { return state; }
    bool AllowedToEat() const { return state == KittyState::Floor || state == KittyState::Plank; }
    // It has been given something, and stays where it is for a while.
    void Occupy();

private:
    void Become(KittyState next, std::string animation);
    void OnCollision(CollisionWith type);
    void OnAttached(const Attachable& point);
    void OnPlayground();
    bool Tilted() const;
    engine::Task<> GetUp();
    engine::Task<> UseTray();
    void Wander();
    void ChangePose();

    float walkSpeed = 0.55f; // it runs five times as fast

    engine::Ref<Draggable> draggable;
    engine::Ref<CatAnim> anim;
    KittyState state = KittyState::Floor;
    engine::Task<> errand; // ends with the state
    float speed = 0, untilPoseChange = 0, tiltedFor = 0;
    double lastLaugh = -INFINITY;
};

}
