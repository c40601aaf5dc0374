/*
 * Runs one firefly as a state machine. Most orders go through Begin, which clears what was under
 * way, and SetState, which sets touch, sound and animation for the new state. Flights lock the
 * firefly first and enter the next state from a callback on arrival. Update moves it only while it
 * wanders, flies away or follows a dance point; otherwise tweens and the finger do.
 */
#include "games/shared/fireflies/Firefly.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"
#include "games/shared/fireflies/ConstuctorConfig.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/touch/Draggable.h"
#include "games/shared/visit/Visit.h"

using namespace engine;

namespace shared {

using enum FlyState;

// The diagonals are longer, so it hurries a little on them.
static constexpr std::array<Vector, 8> directions{{{0, 1}, {0, -1}, {1, 0}, {-1, 0}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}}};
static constexpr float flightTime = 0.5f, songTime = 2;

void Firefly::Settings(SettingList& list) {
    list("figure", figure)("insertParticles", insertParticles)("collider", collider)("draggable", draggable);
    list("speed", speed)("flyAwaySpeed", flyAwaySpeed)("lookAhead", lookAhead)("slotScale", slotScale);
}

void Firefly::Created() {
    draggable->grabbed.Subscribe(*this, [this] {
        Begin(Drag);
        grabbed.Raise();
    });
    // A cancelled drag goes back to wandering by itself. After a real drop the state stays Drag
    // until a listener answers with one of the public orders.
    draggable->dropped.Subscribe(*this, [this] {
        if (draggable->Cancelled()) Wander();
        else dropped.Raise();
    });
    // The state is Locked already; the call is for its side effects, which turn touch and dragging
    // off until it is let out.
    SetState(Locked);
}

void Firefly::Configure(const std::string& colorName, Vector homePoint) {
    color = colorName;
    home = homePoint;
    WearColor();
}

void Firefly::SetRoom(float toNext) {
    constexpr float leastReach = 0.65f, mostReach = 1;
    // Half way to the next, within limits: 1.6 gives 0.8, and infinity, when there is no other,
    // gives 1. Below a distance of 1.3 the least reach wins and the areas may overlap.
    object->Get<TouchArea>().radius = std::clamp(toNext / 2, leastReach, mostReach);
}

void Firefly::WearColor() {
    constexpr const char* looks[] = {"", "2", "3"};
    // The look is drawn anew each time, so "red" may wear "red", "red2" or "red3".
    figure->SetSkins({color + Random(looks)});
    const Color tint = LightOf(color);
    if (insertParticles) insertParticles->colorOverLife = {tint, tint, Color{}};
}

void Firefly::Begin(FlyState next) {
    // Waiting tasks must end too, or an old FlyHomeAfter would still send it home in the middle of
    // the new order. Call Begin before starting new tweens, since it stops those that run.
    EndWaitingTasks();
    StopTweens();
    SetState(next);
}

void Firefly::SetState(FlyState next) {
    Sounds& sounds = Sounds::Of(*this);
    // The held sound ends on whatever way out of Drag is taken, so no order has to remember it.
    if (std::exchange(state, next) == Drag) sounds.Stop("Keep");
    // One that cannot be picked up does not shield another from the finger.
    const bool touchable = state == Neutral || state == Drag;
    object->Get<TouchArea>().SetEnabled(touchable);
    draggable->SetEnabled(touchable);
    if (insertParticles && (state == InSlot || state == ChangingColor)) insertParticles->Play();

    switch (state) {
    // The animation is left as it is, so the one for a changed colour or a failed connection plays
    // on during the flight home.
    case Locked: return;
    case Neutral:
    case FlyAway: figure->Loop("1_Loop_free"); return;
    case Drag:
        sounds.Play("Tap");
        sounds.Play("Keep");
        figure->Loop("2_Selected");
        return;
    case InSlot: sounds.Play("Position"); return Show("4_Activation", "3_Loop_inserted");
    case ChangingColor:
        sounds.Play("ChangeColor");
        WearColor();
        return Show("7_Color", "1_Loop_free");
    case FailedConnection: sounds.Play("Negative"); return Show("6_Incorrectly", "1_Loop_free");
    case Sing:
        sounds.Play("Celebration");
        figure->Loop("5_Sing");
        return;
    }
}

void Firefly::Show(const char* animation, const char* thenLoop) {
    figure->PlayThenLoop(animation, thenLoop);
}

Task<> Firefly::FlyTo(Vector place, std::function<void()> arrived) {
    // SetState and not Begin, which would stop the scaling that ConnectToSlot has just started.
    SetState(Locked);
    const Vector from = object->WorldPosition();
    const auto step = [this, from, place](float share) { object->SetWorldPosition(Between(from, place, share)); };
    // The callback runs only if the animation reports that it came to its end, so a flight that
    // was cut short can't set a state over a newer order.
    if (co_await AnimateShare(*this, flightTime, Ease::OutQuad, step)) arrived();
}

void Firefly::Wander() {
    Begin(Neutral);
}

void Firefly::FlyHome() {
    Begin(Locked);
    FlyTo(home, [this] { SetState(Neutral); });
}

Task<> Firefly::FlyHomeAfter(float seconds) {
    co_await Seconds(seconds);
    FlyHome();
}

void Firefly::ConnectToSlot(Vector slot) {
    Begin(Locked);
    // This multiplies the present scale: connecting twice without a Dance between would leave 0.36
    // of the size.
    object->ScaleTo(object->scale * slotScale, 0.4f);
    FlyTo(slot, [this] { SetState(InSlot); });
}

void Firefly::FailColorConnection() {
    Begin(FailedConnection);
    FlyHomeAfter(0.5f);
}

void Firefly::ChangeColor(const std::string& colorName, Vector at) {
    Begin(Locked);
    // ColorName gives the new colour at once, but the skin changes only on arrival, when
    // ChangingColor calls WearColor.
    color = colorName;
    FlyTo(at, [this] {
        SetState(ChangingColor);
        FlyHomeAfter(0);
    });
}

void Firefly::Dance(Ref<Object> point) {
    dancePoint = point;
    Begin(Sing);
    object->ScaleTo({1, 1}, 1);
}

void Firefly::SingAndFlyAway() {
    Begin(Sing);
    LeaveAfterSong();
}

Task<> Firefly::LeaveAfterSong() {
    co_await Seconds(songTime + Random(0, 1));
    // The side it last headed for becomes the side it leaves by, since Update reads flipX in
    // FlyAway.
    figure->flipX = direction.x < 0;
    SetState(FlyAway);
}

void Firefly::Update() {
    if (state == Neutral) WanderStep();
    else if (state == FlyAway) object->position.x += (figure->flipX ? -flyAwaySpeed : flyAwaySpeed) * FrameTime();
    else if (state == Sing && dancePoint)
        object->SetWorldPosition(Between(object->WorldPosition(), dancePoint->WorldPosition(), std::min(2 * FrameTime(), 1.f)));
}

void Firefly::WanderStep() {
    // IsInReach uses the main camera without asking, so this check must come first.
    if (!Camera::Main()) return;
    if (!IsInReach(object->WorldPosition())) return FlyHome();
    if (direction == Vector{}) direction = Random(directions);
    // It keeps its heading until something lies ahead, then takes the first free way of a shuffled
    // copy. If none is free, it goes on as before.
    if (!IsWayFree(direction)) {
        auto ways = directions;
        Shuffle(ways);
        const auto free = std::ranges::find_if(ways, [this](Vector way) { return IsWayFree(way); });
        if (free != ways.end()) direction = *free;
    }
    figure->flipX = direction.x < 0;
    // Straight ways go at 0.45 a second, diagonals at about 0.64.
    object->position += direction * (speed * FrameTime());
}

// On the screen, and so far from the back button that a small finger which means its face doesn't leave the game.
bool Firefly::IsInReach(Vector place) const {
    constexpr float leastFromBack = 1.9f;
    return Camera::Main()->WorldBounds().Contains(place) && Distance(place, Visit::Of(*this).BackButtonPlace()) >= leastFromBack;
}

// Of what lies out of reach, and of every collider but its own.
bool Firefly::IsWayFree(Vector way) const {
    const Vector from = object->WorldPosition();
    if (!IsInReach(from + way * lookAhead)) return false;
    return Physics::Of(*this).CastRay(from, way.Direction(), lookAhead).size() < 2;
}

bool Firefly::TouchesScreenEdge() const {
    const Box view = Camera::Main()->WorldBounds(), own = collider->WorldShape().Bounds();
    // If both corners are in view, so is the whole box.
    return !view.Contains(own.min) || !view.Contains(own.max);
}

}
