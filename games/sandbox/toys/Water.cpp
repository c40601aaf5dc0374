/*
 * Moves floating things and fish while the sea holds them. Touching the water makes Holder::Water
 * the holder, and both Update methods do nothing under any other, so taking a thing out of the sea
 * is enough to end its movement. A float's position is put together in each frame from a slowly
 * moving centre, a wave and the dip of its dive. A fish steers by direction and depth, and the
 * spawner replaces it when it is gone.
 */
#include "games/sandbox/toys/Water.h"
#include "engine/base/Approach.h"
#include "engine/scene/Settings.h"
#include "games/sandbox/GameLoop.h"
#include "kit/GameUtils.h"

using namespace engine;

namespace sandbox {

static constexpr float bobHeight = 0.4f, bobsPerSecond = 0.4f, shoreDistance = 1.2f;

// In a sea from 0 to 20 this gives 1.2 to 18.8. The sea must be at least 2.4 wide, since
// std::clamp needs its bounds in order.
static float OffShore(float x, const Box& sea) {
    return std::clamp(x, sea.min.x + shoreDistance, sea.max.x - shoreDistance);
}

void WaterFloat::Created() {
    draggable = object->Get<Draggable>();
    draggable->onCollisionEnter.Subscribe(*this, [this](CollisionWith type, const Contact& contact) {
        if (type != CollisionWith::Water) return;
        // An older dive would go on changing the same dip.
        diving.Stop();
        diving = Dive(-contact.relativeVelocity);
    });
}

Task<> WaterFloat::Dive(Vector velocity) {
    constexpr float deepest = 1.4f;
    draggable->TakenBy(Holder::Water);
    centre = object->position;
    drift = velocity.x;
    dip = swell = 0;
    Splash();
    // This has to stand before the new animations, or it would stop them too.
    StopTweens();
    Animate(*this, swell, 1, 1);
    // The harder the fall, the deeper the dip: a falling speed of 5 gives 1, and from 7 on it
    // stays at 1.4. Whoever takes the thing meanwhile spares it the second splash.
    co_await Animate(*this, dip, std::min(-0.2f * velocity.y, deepest), 0.5f).PingPong().Times(2);
    if (draggable->GetHolder() == Holder::Water) Splash();
}

void WaterFloat::Splash() const {
    GameLoop& loop = GameLoop::Of(*this);
    loop.PlayIfSeen(*object, "objectOutWater");
    loop.PlaySplash(object->position.x);
}

void WaterFloat::Update() {
    if (draggable->GetHolder() != Holder::Water) return;
    const Box& sea = GameLoop::Of(*this).sea;
    centre.x = std::clamp(centre.x + drift * FrameTime(), sea.min.x, sea.max.x - draggable->radius);
    // The centre heads for the surface, and away from the shore, at one unit a second.
    centre = MoveTowards(centre, {OffShore(centre.x, sea), sea.max.y}, FrameTime());
    // About 37 % of the drift is left after a second. The lower bound keeps a frame longer than a
    // second from reversing it.
    drift *= std::max(1 - FrameTime(), 0.f);
    const float wave = swell * bobHeight * float(std::sin(2 * pi * bobsPerSecond * GetClock().time));
    object->position = {centre.x, centre.y + wave - dip};
    // Only the dive may go below the sea's lower edge.
    if (diving.Done()) object->position.y = std::max(object->position.y, sea.min.y);
}

void Fish::Settings(SettingList& list) {
    list("figure", figure)("speed", speed)("minChangeTime", minChangeTime)("maxChangeTime", maxChangeTime);
}

void Fish::Created() {
    draggable = object->Get<Draggable>();
    draggable->onCollisionEnter.Subscribe(*this, [this](CollisionWith type, const Contact&) {
        if (type != CollisionWith::Water) return;
        GameLoop::Of(*this).PlaySplash(object->position.x);
        Swim();
    });
}

void Fish::Swim() {
    draggable->TakenBy(Holder::Water);
    depth = GameLoop::Of(*this).sea.min.y + Random(-0.3f, 0.3f);
    Turn();
}

void Fish::Turn() {
    direction = -direction;
    figure->flipX = direction > 0;
    untilTurn = Random(minChangeTime, maxChangeTime);
}

void Fish::Update() {
    if (draggable->GetHolder() != Holder::Water) return;
    Vector& place = object->position;
    place = {place.x + direction * speed * FrameTime(), MoveTowards(place.y, depth, 2 * FrameTime())};
    // The product is positive only for a fish beyond the limit that is still heading outwards.
    // Once turned, it can swim back in without turning again in each frame.
    if ((place.x - OffShore(place.x, GameLoop::Of(*this).sea)) * direction > 0) Turn();
    // During a jump the countdown stands still, so no second jump can begin; turning at the shore
    // still works.
    if (draggable->untouchable || (untilTurn -= FrameTime()) > 0) return;
    Turn();
    if (kit::GameUtils::RandomBool()) Jump();
}

Task<> Fish::Jump() {
    GameLoop& loop = GameLoop::Of(*this);
    // The fish is out of reach for the 1.4 s of the waits below. The leap is in the figure's
    // animation, and the splashes are timed to it.
    draggable->untouchable = true;
    figure->PlayThenLoop("action", "idle");
    co_await Seconds(0.2);
    loop.PlayIfSeen(*object, "objectOutWater");
    loop.PlaySplash(object->position.x);
    co_await Seconds(1.05);
    loop.PlayIfSeen(*object, "objectInWater");
    loop.PlaySplash(object->position.x);
    co_await Seconds(0.15);
    draggable->untouchable = false;
}

void FishSpawner::Settings(SettingList& list) {
    list("kinds", kinds);
}

void FishSpawner::Started() {
    for (const Template<Fish>& kind : kinds) Keep(kind);
}

Task<> FishSpawner::Keep(Template<Fish> kind) {
    const Ref<GameLoop> loop = GameLoop::Of(*this);
    while (true) {
        const Box& sea = loop->sea;
        const Ref<Fish> fish = loop->object->Add(kind, Vector{OffShore(Random(sea.min.x, sea.max.x), sea), sea.min.y});
        // This fish has not fallen in, so it is handed to the water here; without that its Update
        // would do nothing.
        fish->Swim();
        fish->object->Get<Draggable>().PopIn();
        // The reference turns empty when the fish is destroyed, and two seconds later the next one
        // of its kind appears.
        co_await Until([fish] { return !fish; });
        co_await Seconds(2);
    }
}

}
