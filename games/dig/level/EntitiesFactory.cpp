/*
 * Fills the field with balls and triggers, and answers questions about the balls that are awake.
 * Creation runs in tasks that pause between balls, so maxPoints can still grow after a call has
 * returned. The balls of a trigger are added to that count when the trigger is made, not when it
 * bursts, so one that is never reached still weighs on the stars.
 */
#include "games/dig/level/EntitiesFactory.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/dig/level/Ball.h"
#include "games/dig/level/BonusTrigger.h"
#include "games/shared/grid/CellGrid.h"

using namespace engine;

namespace dig {

void EntitiesFactory::Settings(SettingList& list) {
    list("sphere", sphere)("staticCircle", staticCircle)("triggers", triggers)("bonusBalls", bonusBalls);
}

// The ranges rely on the order of the enum: 2 to 4 are triggers and 102 to 104 their balls. An
// unknown type makes nothing.
void EntitiesFactory::SpawnEntities(const shared::CellObject& spawnPoint, Vector at) {
    const int type = spawnPoint.Whole("type"), count = spawnPoint.Whole("count");
    if (type == StaticCircles) SpawnStaticCircles(count, at);
    if (type >= HeartBalls && type <= MegaBalls) SpawnBonusBalls(type, count, at);
    if (type >= Heart && type <= Mega)
        for (int i = 0; i < count; ++i) SpawnTrigger(type, spawnPoint.Whole("triggerCount"), at);
}

// The type picks both the template and the later balls: Sun is 3, which gives index 1 and then
// 103, SunBalls.
void EntitiesFactory::SpawnTrigger(int type, int triggerCount, Vector at) {
    maxPoints += triggerCount;
    object->Add(triggers.at(type - Heart), at).burst.Subscribe(*this, [=, this] {
        SpawnBonusBalls(type - Heart + HeartBalls, triggerCount, at);
    });
}

Task<> EntitiesFactory::SpawnStaticCircles(int count, Vector at) {
    for (int i = 0; i < count; ++i) {
        AddOfAnySize(staticCircle, at + Vector::Both(Random(-0.5f, 0.5f)));
        co_await Frames(3);
    }
}

Task<> EntitiesFactory::SpawnBonusBalls(int type, int count, Vector at) {
    for (int i = 0; i < (type == HeartBalls ? 3 : count); ++i) {
        object->Add(bonusBalls.at(type - HeartBalls), at + Vector::Both(Random(-0.2f, 0.2f)));
        co_await Frames(3);
    }
}

Task<> EntitiesFactory::BuildCircles(int count, Vector at) {
    for (int i = 0; i < count; ++i) {
        AddOfAnySize(sphere, at + Vector{0.5f, 1} * Random(-0.1f, 0.1f));
        co_await Seconds(0.01);
    }
}

void EntitiesFactory::AddOfAnySize(const Template<Ball>& kind, Vector at) {
    object->Add(kind, at).object->scale = Vector::Both(Random(0.3f, 0.5f));
    ++maxPoints;
}

std::vector<Ref<Ball>> EntitiesFactory::AwakeBalls() const {
    std::vector<Ref<Ball>> balls = object->FindAllBelow<Ball>();
    std::erase_if(balls, [](const Ref<Ball>& ball) { return !ball->IsActive(); });
    return balls;
}

// Null while no ball is awake.
Ref<Ball> EntitiesFactory::LowestBall() const {
    const std::vector<Ref<Ball>> balls = AwakeBalls();
    const auto height = [](const Ref<Ball>& ball) { return ball->object->WorldPosition().y; };
    return balls.empty() ? nullptr : *std::ranges::min_element(balls, {}, height);
}

// Takes the middle height and returns the lowest ball within 4 below it, so that a few stragglers
// don't count. Heights of 1, 7, 8, 9 and 10 have 8 in the middle, and the first from 4 upwards is
// 7. If no ball is moving or on sand, all that are awake are used.
std::optional<float> EntitiesFactory::WhereMostAre() const {
    constexpr float halfView = 4;
    std::vector<float> all, free;
    for (const Ref<Ball>& ball : AwakeBalls()) {
        all.push_back(ball->object->WorldPosition().y);
        if (!ball->Rests() || ball->LiesAgainstSand()) free.push_back(all.back());
    }
    if (all.empty()) return std::nullopt;
    std::vector<float>& heights = free.empty() ? all : free;
    std::ranges::sort(heights);
    return *std::ranges::lower_bound(heights, heights[heights.size() / 2] - halfView);
}

// Without the test for empty, all_of would call a field with no awake balls stuck. The search for
// sand asks the physics for each ball, so it comes last and runs only if all rest.
bool EntitiesFactory::AllAreStuck() const {
    const std::vector<Ref<Ball>> balls = AwakeBalls();
    return !balls.empty() && std::ranges::all_of(balls, [](const Ref<Ball>& ball) { return ball->Rests(); }) &&
           std::ranges::none_of(balls, [](const Ref<Ball>& ball) { return ball->LiesAgainstSand(); });
}

}
