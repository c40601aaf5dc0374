/*
 * Moves one spider through its life: down on a thread, running on the dust, startled, and up
 * again. Startup must come before it runs, and then EnemiesManager calls Step at a fixed pace.
 * Step acts only in the Moving state. ThrowDust and Die are tasks that go on beside it, and the
 * state keeps them apart.
 */
#include "games/mirror/level/Spider.h"
#include "engine/base/Approach.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/mirror/level/Dodge.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/terrain/Terrain.h"

using namespace engine;
using namespace shared;

namespace mirror {

static constexpr float ceiling = 9; // above all that the camera sees

void Spider::Settings(SettingList& list) {
    list("figure", figure)("web", web)("dustFx", dustFx)("collisionFx", collisionFx);
    list("radius", radius)("lookAhead", lookAhead)("speed", speed)("webFireSpeed", webFireSpeed)("segmentCount", segmentCount);
    list("dodgeChanceAbsorberIncrement", dodgeChanceAbsorberIncrement);
    list("dodgeChanceAbsorberDecrement", dodgeChanceAbsorberDecrement);
}

Task<> Spider::Descend() {
    const Vector place = object->position;
    object->position.y = ceiling;
    // The thread's points are relative to the spider. At twice the ceiling its upper end stays out
    // of sight: for a place at y = -4 it hangs from 14.
    web->points = {{}, {0, 2 * ceiling}};
    co_await object->MoveTo(place, 1.4f, Ease::OutCubic).After(Random(0.1f, 0.5f));
    Sounds::Of(*this).Play("spiderLanding");
    Animate(*web, web->color.a, 0, 0.25f);
}

void Spider::Startup(Terrain& on, float dustDiameter, float minLiveArea) {
    dust = on;
    clipDiameter = dustDiameter;
    minDistance = minLiveArea;
    FaceFarthestEdge(); // however near: it gets its first run
    state = State::Moving;
    figure->Loop("Step");
}

bool Spider::FaceFarthestEdge() {
    // The fan is turned by chance, or all spiders would end up on the same two diagonals.
    const float first = Random(0.f, 360.f);
    float farthest = 0;
    // With four segments and a first angle of 30 it looks towards 30, 120, 210 and 300. Where no
    // edge is found the distance counts as 0, and the heading stays.
    for (int i = 0; i < segmentCount; ++i) {
        const Vector direction = Vector::Towards(first + 360.f * float(i) / float(segmentCount));
        const float distance = dust->DistanceToEdge(object->WorldPosition(), direction).value_or(0);
        if (distance <= farthest) continue;
        farthest = distance;
        heading = direction;
    }
    return farthest >= minDistance;
}

// The walk is started again only after a fright; a spider that just turns at an edge keeps its
// stride.
void Spider::RunOnOrLeave() {
    if (!FaceFarthestEdge()) Die();
    else if (std::exchange(state, State::Moving) != State::Moving) figure->Loop("Step");
}

void Spider::Step(float seconds, const Spider* ahead) {
    // Falls while it is startled too, so the readiness to dodge comes back with time.
    dodgeChanceAbsorber = std::max(0.f, dodgeChanceAbsorber - dodgeChanceAbsorberDecrement);
    if (state != State::Moving) return;
    const Vector at = object->WorldPosition();
    // The dust was wiped away right under it.
    if (!dust->IsSolid(at)) return ForceDie();
    // Before the look at the edge, so that a heading chosen here is checked in the same step.
    if (ahead) TryDodge(*ahead);
    if (dust->DistanceToEdge(at, heading).value_or(0) < radius) return RunOnOrLeave();

    object->position += heading * (speed * seconds);
    float& turn = figure->object->rotation; // its face is at the bottom of its picture
    // Turns the shorter way round: from 350 to a wanted 90 the remainder is 100, so it goes on up
    // towards 450 and not back by 260.
    turn = MoveTowards(turn, turn + std::remainder(heading.Angle() + 90 - turn, 360.f), 720 * seconds);
}

void Spider::TryDodge(const Spider& other) {
    constexpr float minDodgeChance = 50;
    // Asked at each step with another spider ahead. With nothing absorbed about half the draws
    // lead to a turn; with 30 absorbed it takes 80 or more. A dodge thus makes the next one less
    // likely, and the spider doesn't jitter.
    if (Random(0.f, 100.f) - dodgeChanceAbsorber < minDodgeChance) return;
    dodgeChanceAbsorber += dodgeChanceAbsorberIncrement;
    heading = Random(DodgeDirections(heading, other.heading));
}

void Spider::Startle() {
    if (state == State::Moving) ThrowDust();
}

Task<> Spider::ThrowDust() {
    // Set before the wait, so that another touch can't start a second throw.
    state = State::Startled;
    startled.Raise();
    Sounds::Of(*this).Play("enemyAttack");
    figure->Play("Spook");
    co_await Seconds(0.2);

    object->Parent()->Add(dustFx, object->position);
    // The dust must be there before the spider looks for its way, and before threwDust has the
    // cleaned share measured.
    dust->ExecuteClip(ClipShape{}.At(object->WorldPosition(), clipDiameter), ClipType::Add);
    Sounds::Of(*this).Play("spiderScattersDust");
    RunOnOrLeave();
    threwDust.Raise();
}

void Spider::ForceDie() {
    Sounds::Of(*this).Play("disgruntledSpider");
    object->Parent()->Add(collisionFx, object->position);
    // Must come before Die, which is itself a task that waits. A throw that went on would set the
    // state back to Moving.
    EndWaitingTasks(); // it throws no more dust
    Die();
}

Task<> Spider::Die() {
    state = State::Gone;
    figure->Loop("Loop");
    // Turns may have added up, say to 450; folded to 90, it rights itself the short way.
    figure->object->rotation = std::remainder(figure->object->rotation, 360.f);
    figure->object->TurnTo(0, 0.3f);
    // The fade from the landing may still run, and would make the thread vanish again.
    web->StopTweens();
    web->color.a = 1;
    web->points = {{}, {}};
    const float length = ceiling - object->position.y;
    // The thread shoots up at an even speed, so a spider lower down waits longer: from y = -3 it
    // has 12 to go.
    co_await Animate(*web, web->points[1].y, length, length / webFireSpeed, Ease::Linear);
    Sounds::Of(*this).Play("spiderFlightAway");
    object->MoveTo({object->position.x, ceiling}, 3, Ease::InOutSine);
}

}
