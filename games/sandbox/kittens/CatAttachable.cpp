/*
 * Turns things that come near a kitten into reactions. Update only looks: it finds the nearest
 * loose thing and sets the mouth. When the kitten or a thing is let go, Receive sorts by kind, and
 * Take moves the thing onto the kitten and keeps Update quiet for two seconds. Eating and playing
 * then run on as tasks that nobody waits for, so they can overlap with what comes next.
 */
#include "games/sandbox/kittens/CatAttachable.h"
#include "engine/base/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/sandbox/GameLoop.h"
#include "games/sandbox/toys/BeachToys.h"

using namespace engine;

namespace sandbox {

using Mouth = CatMouthReactionType;
using Kind = DraggableObjectType;
static constexpr int bitesPerMeal = 8, crumbsPerBite = 5;
static constexpr float biteTime = 0.2f, reactionTime = 2, trashDelay = 1, trashIgnoredFor = 3;

void Eatable::Settings(SettingList& list) {
    list("masks", masks)("crumbs", crumbs);
}

void Eatable::Bite() {
    // Bites beyond the last mask change nothing.
    if (bites < masks.size()) masks[bites++]->SetActive(true);
}

void CatAttachable::Settings(SettingList& list) {
    list("hatParent", hatParent)("mouth", mouth)("paws", paws)("toyReleasePosition", toyReleasePosition);
    list("crumbs", crumbs)("trash", trash);
}

void CatAttachable::Created() {
    kitty = object->Get<Kitty>();
    anim = object->Get<CatAnim>();
    GameLoop::Of(*this).catAttachables.Add(*this);
    // Covers the case where the kitten is brought to the thing and not the other way round.
    object->Get<Draggable>().onPointerUp.Subscribe(*this, [this] {
        if (const Ref<Draggable> thing = NearestThing()) Receive(*thing);
    });
}

Ref<Draggable> CatAttachable::NearestThing() const {
    Ref<Draggable> nearest;
    float least = reach;
    for (const Ref<Draggable>& thing : GameLoop::Of(*this).draggables.All()) {
        if (thing->objectType == Kind::Cat || thing->objectType == Kind::Container) continue;
        if (!thing->CanBeTouched() || thing->AttachedTo) continue;
        // Starting from the reach, this gives the nearest thing closer than 1.5 units, or none.
        if (const float away = Distance(thing->object->position, object->position); away < least) {
            nearest = thing;
            least = away;
        }
    }
    return nearest;
}

void CatAttachable::Update() {
    if (GetClock().time < busyUntil) return;
    const Ref<Draggable> near = NearestThing();
    // Reacts once for each new thing, not on every frame that it stays near.
    if (near && near != hovering) LookAt(*near);
    if (!near && anim->mouthHeld) anim->SetMouthReaction(Mouth::Smile);
    hovering = near;
    anim->mouthHeld = bool(near);
}

void CatAttachable::LookAt(const Draggable& thing) {
    if (thing.objectType == Kind::Toy) anim->SetMouthReaction(Mouth::Laugh);
    if (thing.objectType == Kind::Food) anim->SetMouthReaction(Mouth::Surprized);
    if (thing.objectType == Kind::Trash && GetClock().time >= mindsTrashFrom) anim->SetMouthReaction(Mouth::Disdain);
}

void CatAttachable::Offer(Draggable& thing) {
    if (thing.objectType == Kind::Food && !kitty->AllowedToEat()) thing.ApplyForce();
    else Receive(thing);
}

void CatAttachable::Receive(Draggable& thing) {
    kitty->Occupy();
    if (thing.objectType == Kind::Food) Eat(thing);
    else if (thing.objectType == Kind::Toy) PlayWithToy(thing);
    else if (thing.objectType == Kind::Hat) PutOnHat(thing);
}

void CatAttachable::Take(Draggable& thing, Object& holder) {
    // The place is noted before the parent changes and restored after it, so the thing glides to
    // its holder from where it was let go instead of jumping.
    const Vector place = thing.object->position;
    thing.TakenBy(Holder::Kitten);
    thing.object->SetParent(holder, Object::Keep::Local);
    thing.object->SetWorldPosition(place);
    thing.object->MoveTo({}, 0.25f, Ease::InOutQuad);
    busyUntil = GetClock().time + reactionTime;
    hovering = nullptr;
    anim->mouthHeld = false;
}

Task<> CatAttachable::Eat(Ref<Draggable> food) {
    Take(*food, *mouth);
    anim->SetMouthReaction(Mouth::Eat);
    GameLoop::Of(*this).PlayMeow("yam");
    ThrowTrash();
    const Ref<Eatable> eatable = food->object->Get<Eatable>();
    for (int bite = 0; bite < bitesPerMeal; ++bite) {
        // No pause before the first bite: eight bites have seven pauses, 1.4 seconds in all.
        if (bite) co_await RealSeconds(biteTime);
        // Odd rounds uncover a mask, so a meal of eight uses up to four.
        if (bite % 2) eatable->Bite();
        crumbs->colors = {eatable->crumbs};
        crumbs->EmitAt(mouth->WorldPosition(), crumbsPerBite);
    }
    food->object->Destroy();
}

Task<> CatAttachable::ThrowTrash() {
    co_await RealSeconds(trashDelay);
    // Set before the litter appears, so that the kitten does not scorn its own rubbish for the
    // first 3 seconds.
    mindsTrashFrom = GetClock().time + trashIgnoredFor;
    GameLoop& loop = GameLoop::Of(*this);
    // Stays 1 unit inside the right edge: with the edge at 30, a kitten at 29.5 drops it at 29.
    const Vector beside{std::min(object->position.x + 1, loop.area.max.x - 1), object->position.y};
    trash.Spawn(loop, beside).ApplyForce({3, 3});
}

Task<> CatAttachable::PlayWithToy(Ref<Draggable> toy) {
    GameLoop::Of(*this).Play("toy");
    Take(*toy, *paws);
    anim->SetMouthReaction(toy->GetCatMouthReaction());
    // A count and not a flag, since a second toy can arrive while the first is still being played
    // with.
    ++anim->toysInPaws;
    const Ref<Object> held = toy->object;
    const Ref<Scoop> scoop = held->Find<Scoop>();
    const Vector normal = held->scale;
    co_await held->ScaleTo(normal * 0.6f, 0.3f, Ease::InOutQuad);
    if (scoop) scoop->SetSpraying(true);
    // Not awaited, so the pulsing runs alongside the swaying below.
    held->ScaleTo(normal * 0.8f, 0.33f).PingPong().Times(5);
    co_await held->MoveTo({0.3f, 0}, 0.99f, Ease::InOutSine).PingPong().Times(5);

    if (scoop) scoop->SetSpraying(false);
    anim->SetMouthReactions({});
    held->MoveTo(toyReleasePosition, 0.3f, Ease::InOutQuad);
    co_await held->ScaleTo(normal, 0.3f, Ease::InOutQuad);
    --anim->toysInPaws;
    toy->ApplyForce({});
}

void CatAttachable::PutOnHat(Draggable& newHat) {
    if (hat) hat->ApplyForce({float(RandomInteger(-3, 3)), 3});
    hat = newHat;
    Take(newHat, *hatParent);
    anim->SetMouthReaction(Mouth::Laugh);
}

}
