/*
 * Beach toys whose answers are timed sequences, written as coroutines and started by a tap, by
 * something being attached, by touching water or from Update. Where two runs must not overlap, the
 * task is kept in a field and a new one starts only when the old one is done; a task that was
 * never started has to count as done, or the first run would never begin. What a sequence brings
 * forth is spawned through the GameLoop, either free or into an Attachable.
 */
#include "games/sandbox/toys/BeachToys.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/sandbox/GameLoop.h"

using namespace engine;

namespace sandbox {

void GrillableObject::Settings(SettingList& list) {
    list("grilled", grilled);
}

void GrillableObject::Roast() {
    const Object& look = *object->Get<Draggable>().look;
    if (grilled) look.Get<SpriteRenderer>().sprite = grilled;
    else look.Get<Figure>().SetSkins({"grilled"});
}

void Grill::Settings(SettingList& list) {
    list("figure", figure)("plate", plate)("smokeTrail", smokeTrail);
}

void Grill::Created() {
    plate->onAttached.Subscribe(*this, [this](Draggable& thing) {
        // Only the roasting is kept in a field, so that taking the food off can stop it. ThrowOff
        // checks for itself whether its thing is still there.
        if (thing.object->Find<GrillableObject>()) roasting = Roast(thing);
        else ThrowOff(thing);
    });
    // Food that is snatched from under the closing lid must not vanish from the child's hand.
    plate->onDetached.Subscribe(*this, [this](Draggable&) {
        roasting.Stop();
        figure->Loop("idle");
    });
}

Task<> Grill::Roast(Ref<Draggable> food) {
    const GameLoop& loop = GameLoop::Of(*this);
    figure->Loop("idle-closed-roast");
    loop.Play("grillClose");
    co_await Seconds(0.33);
    loop.Play("grillCooking");
    // The food is hidden for 1.5 s and changes its look in the same step in which it comes back,
    // so the raw look is not seen again.
    food->object->SetActive(false);
    co_await Seconds(1.5);
    food->object->SetActive(true);
    food->object->Get<GrillableObject>().Roast();
    food->object->Add(smokeTrail);
    figure->Loop("idle");
    loop.Play("grillOpen");
}

Task<> Grill::ThrowOff(Ref<Draggable> thing) {
    // The frame in between keeps the release out of the plate's own onAttached. By then the thing
    // may have been taken away, and releasing the plate blindly could throw off something else.
    co_await NextFrame();
    if (plate->attached != thing) co_return;
    plate->Release({3, 3});
    figure->Play("track-tap", {.track = 1});
    thing->object->Add(smokeTrail);
}

void Scoop::Settings(SettingList& list) {
    list("shovel", shovel)("spray", spray)("digDistance", digDistance)("tiltAngle", tiltAngle);
    list("digDuration", digDuration)("digCount", digCount);
}

void Scoop::Update() {
    // A run that has begun is finished even if the scoop is let go; being held only decides
    // whether another follows.
    if (digging.Done() && object->Get<Draggable>().Held()) digging = Dig();
}

void Scoop::SetSpraying(bool on) {
    if (on) spray->Play();
    else spray->Stop();
}

Task<> Scoop::Dig() {
    // The turns are not awaited, so they run beside the moves of equal length. With the default
    // values a stroke takes three moves of 0.2 s, and the whole run 3 * 0.6 + 0.1 = 1.9 s. Each
    // stroke ends at the parent's origin, which must therefore be the shovel's resting place.
    for (int dig = 0; dig < digCount; ++dig) {
        shovel->TurnTo(tiltAngle, digDuration, Ease::InQuad);
        co_await shovel->MoveTo(Vector::Towards(225) * digDistance, digDuration, Ease::InQuad);
        spray->Emit(10);
        GameLoop::Of(*this).Play("grass");
        shovel->TurnTo(-tiltAngle / 2, digDuration);
        co_await shovel->MoveTo({-digDistance, 0}, digDuration);
        co_await shovel->MoveTo({}, digDuration);
    }
    co_await shovel->TurnTo(0, digDuration / 2);
}

void SandMould::Settings(SettingList& list) {
    list("formIdx", formIdx);
}

void SandMould::Created() {
    object->Get<Draggable>().onPointerDown.Subscribe(*this, [this] {
        // std::exchange hands back the old value, so the first press only sets the flag.
        if (!std::exchange(pressedBefore, true)) return;
        GameLoop& loop = GameLoop::Of(*this);
        if (formIdx >= std::ssize(loop.sandForms.templates)) return LogError("impossible sand form");
        loop.Play("newObject");
        loop.sandForms.Spawn(loop, object->position, {}, formIdx).PopIn();
    });
}

void SandShape::Settings(SettingList& list) {
    list("sprite", sprite)("particles", particles);
}

void SandShape::Created() {
    object->Get<Draggable>().onCollisionEnter.Subscribe(*this, [this](CollisionWith type, const Contact&) {
        if (type == CollisionWith::Water) Crumble();
    });
}

Task<> SandShape::Crumble() {
    Draggable& shape = object->Get<Draggable>();
    // The shape changes hands and becomes untouchable before the first wait, so it cannot be
    // picked up while it fades. The fade takes half a second, and the particles have the rest of
    // the second before the object goes.
    shape.TakenBy(Holder::Water);
    shape.untouchable = true;
    particles->Play();
    sprite->FadeTo(0, 0.5f);
    co_await Seconds(1);
    object->Destroy();
}

void FishingRod::Settings(SettingList& list) {
    list("figure", figure)("rod", rod)("dock", dock)("hook", hook)("dockSeat", dockSeat)("catches", catches);
}

void FishingRod::Created() {
    rod->OnTap.Subscribe(*this, &FishingRod::Cast);
    dock->OnTap.Subscribe(*this, [this] {
        if (!dockSeat->attached) Cast();
    });
}

void FishingRod::Cast() {
    // Taps during a cast are ignored. Its waits add up to 3 s.
    if (fishing.Done()) fishing = Catch();
}

Task<> FishingRod::Catch() {
    GameLoop& loop = GameLoop::Of(*this);
    // The hook is emptied twice: here by flinging off the last catch, and again just before the
    // new one is spawned, which needs a free hook.
    hook->Release({-7, 8});
    figure->Play("Tap");
    co_await Seconds(0.3);
    loop.Play("rodThrow");
    co_await Seconds(0.2);
    loop.Play("objectInWater");
    loop.PlaySplash(hook->object->WorldPosition().x);
    co_await Seconds(1);
    hook->Release({}); // what the child has hung on it meanwhile
    catches.Spawn(loop, {}, hook).PopIn();
    co_await Seconds(0.2);
    loop.Play("rodPull");
    loop.PlaySplash(hook->object->WorldPosition().x);
    co_await Seconds(0.5);
    loop.Play("rodBonus");
    co_await Seconds(0.8);
    figure->Loop("idle");
    loop.Play("tapPost");
}

void Palm::Settings(SettingList& list) {
    list("figure", figure)("branch", branch)("fruit", fruit);
}

void Palm::Created() {
    object->Get<TapHandler>().OnTap.Subscribe(*this, [this] {
        // The creak answers every tap, even one that comes too soon to drop a fruit.
        GameLoop::Of(*this).Play("treeCreek");
        if (dropping.Done()) dropping = Drop();
    });
}

void Palm::Update() {
    // A fruit that is picked by hand is replaced at once, one that is dropped only after the 0.3 s
    // of Drop, when it has fallen clear of the branch.
    if (!branch->attached && dropping.Done()) fruit.Spawn(GameLoop::Of(*this), {}, branch).PopIn();
}

Task<> Palm::Drop() {
    GameLoop::Of(*this).Play("treeBananaFalls");
    figure->Play("track-tap", {.track = 1});
    branch->Release({Random(-3, 3), -3});
    co_await Seconds(0.3);
}

}
