/*
 * Decides what a kitten does with its body. Collisions, attachment points and the finger report
 * through the draggable's events, and nearly all changes pass through Become, which ends the
 * running errand and halts the kitten. Update handles what no event announces: lying tilted for
 * too long, and wandering, which happens only in the Floor state.
 */
#include "games/sandbox/kittens/Kitty.h"
#include "engine/scene/Settings.h"
#include "games/sandbox/GameLoop.h"
#include "kit/GameUtils.h"

using namespace engine;
using kit::GameUtils::RandomBool;

namespace sandbox {

using Mouth = CatMouthReactionType;
static constexpr float longestPose = 5, mostTilt = 60, longestTilt = 3, laughRest = 5, trayTime = 2.3f;

void Kitty::Settings(SettingList& list) {
    list("walkSpeed", walkSpeed);
}

void Kitty::Created() {
    draggable = object->Get<Draggable>();
    anim = object->Get<CatAnim>();
    untilPoseChange = Random(1, longestPose); // they are all still there when the child arrives
    draggable->onCollisionEnter.Subscribe(*this, [this](CollisionWith type, const Contact&) { OnCollision(type); });
    draggable->onAttached.Subscribe(*this, &Kitty::OnAttached);
    draggable->onDetached.Subscribe(*this, [this](Attachable&) { Become(KittyState::Busy, "Sits"); });
    draggable->onDeniedAttach.Subscribe(*this, [this](Attachable& point) { anim->SetMouthReactions(point.mouthReactions); });
    draggable->onPointerDown.Subscribe(*this, [this] {
        Become(KittyState::Drag, "Transfer");
        anim->SetMouthReactions({});
    });
}

void Kitty::Become(KittyState next, std::string animation) {
    errand.Stop();
    state = next;
    speed = 0;
    anim->body = std::move(animation);
}

void Kitty::Occupy() {
    // Puts the next change of pose off by 5 seconds, so the kitten does not walk away from what it
    // was given.
    untilPoseChange = longestPose;
    if (speed != 0) Become(state, "Stand");
}

void Kitty::OnCollision(CollisionWith type) {
    // Only water interrupts a kitten that is getting up or using the tray.
    if (type != CollisionWith::Water && !errand.Done()) return;
    switch (type) {
    case CollisionWith::Floor:
        if (Tilted()) errand = GetUp();
        else if (state != KittyState::Floor) Become(KittyState::Floor, "Sits");
        break;
    case CollisionWith::Kitty:
        Become(KittyState::Floor, "Sits");
        anim->SetMouthReactions({Mouth::Socialize});
        break;
    case CollisionWith::Trampoline:
    case CollisionWith::Plank:
    case CollisionWith::Slides: return OnPlayground();
    case CollisionWith::Water: return Become(KittyState::Water, "Swims");
    case CollisionWith::Unknown: return Become(state, "Stand");
    }
}

// Now and then it is free to wander off; between those moments it stays for the fun.
void Kitty::OnPlayground() {
    const bool rested = GetClock().time - lastLaugh >= laughRest;
    // A kitten already in the Plank state keeps its mouths, so repeated contacts do not restart
    // them.
    if (rested || state != KittyState::Plank)
        anim->SetMouthReactions({Mouth::Laugh, Mouth::Laugh, Mouth::Laugh, Mouth::Surprized});
    if (rested) lastLaugh = GetClock().time;
    // After a laugh at second 10, contacts until 15 hold it in Plank, where it cannot wander; the
    // next one sets it free.
    Become(rested ? KittyState::Floor : KittyState::Plank, "Stand");
}

void Kitty::OnAttached(const Attachable& point) {
    // In the order of CatReactionType.
    constexpr const char* animations[] = {"Sits", "Attraction", "Sits_container", "Stand", "WC", "Transfer", "Sleeps"};
    Become(KittyState::Busy, animations[int(point.catReactionType)]);
    // Must follow Become, which would stop the errand.
    if (point.catReactionType == CatReactionType::WC) errand = UseTray();
    anim->SetMouthReactions(point.mouthReactions);
    // Zero leaves the kitten facing as it was.
    if (point.forceFlip) draggable->look->scale.x = float(point.forceFlip);
}

Task<> Kitty::UseTray() {
    co_await RealSeconds(trayTime);
    anim->body = "Sits";
}

bool Kitty::Tilted() const {
    return draggable->GetHolder() == Holder::Nobody && std::abs(kit::GameUtils::AngleDiff(object->rotation, 0)) > mostTilt;
}

Task<> Kitty::GetUp() {
    Become(KittyState::Busy, "Get_up");
    anim->SetMouthReactions({Mouth::Sad});
    anim->Meow("getup");
    co_await Seconds(1.2);
    draggable->ApplyForce({0, 3.5f});
    object->rotation = kit::GameUtils::AngleDiff(object->rotation, 0);
    co_await object->TurnTo(0, 0.4f);
    object->Get<Body>().angularVelocity = 0;
    // Set directly, because Become would stop the errand, which is this very task.
    state = KittyState::Floor;
    anim->body = "Sits";
}

void Kitty::Update() {
    // Starts again from 0 as soon as the kitten is upright, held or busy with an errand, so only 3
    // unbroken seconds count.
    tiltedFor = Tilted() && errand.Done() ? tiltedFor + FrameTime() : 0;
    if (tiltedFor > longestTilt) errand = GetUp();
    if (state == KittyState::Floor && !anim->toysInPaws && !Tilted()) Wander();
}

void Kitty::Wander() {
    if ((untilPoseChange -= FrameTime()) <= 0) ChangePose();
    // Left to themselves, they would all end up in the sea.
    const GameLoop& loop = GameLoop::Of(*this);
    float& facing = draggable->look->scale.x;
    // Facing 1 walks left. With a sea that begins at 10, a kitten past 8 is turned back; a sea of
    // no width is ignored.
    if (speed > 0 && loop.sea.Size().x > 0 && object->position.x > loop.sea.min.x - 2) facing = 1;
    object->position.x -= facing * speed * FrameTime();
}

void Kitty::ChangePose() {
    untilPoseChange = Random(0.5f, longestPose - 1);
    anim->SetMouthReactions({});
    // Half of the changes end here, standing or sitting; the other half run or walk.
    if (RandomBool()) return Become(state, RandomBool() ? "Stand" : "Sits");
    const bool runs = RandomBool();
    Become(state, runs ? "Run" : "Go");
    // Follows Become, which sets the speed to 0.
    speed = walkSpeed * (runs ? 5 : 1);
    // Each new walk turns the kitten round, so it goes to and fro.
    draggable->look->scale.x *= -1;
    anim->Meow(runs ? "run" : "walk");
}

}
