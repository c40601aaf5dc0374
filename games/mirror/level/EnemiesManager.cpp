/*
 * Runs all spiders of a level together. Descend creates them and must be finished before Startup,
 * which gives them the dust and passes their events on. From then on PhysicsStep moves them,
 * settles collisions and keeps the running sound in line with them.
 */
#include "games/mirror/level/EnemiesManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/mirror/level/Spider.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using namespace shared;

namespace mirror {

void EnemiesManager::Settings(SettingList& list) {
    list("spiderPrototype", spiderPrototype)("startPoints", startPoints);
}

Task<> EnemiesManager::Descend(int count) {
    // Taking the first few after a shuffle gives chance places, with no start point used twice.
    Shuffle(startPoints);
    for (int i = 0; i < std::min(count, int(startPoints.size())); ++i)
        spiders.emplace_back(object->Add(spiderPrototype, startPoints[i]))->Descend();
    // The slowest spider waits 0.5 seconds, comes down in 1.4 and fades its thread in 0.25, which
    // makes 2.15.
    co_await Seconds(spiders.empty() ? 0.01 : 2.2);
}

void EnemiesManager::Startup(Terrain& dust, const LevelConfig& level) {
    if (!spiders.empty()) Report::Of(*this).Reach("SpidersStart");
    for (const Ref<Spider>& spider : spiders) {
        spider->Startup(dust, level.EnemyDustAttackDiameter, level.MinEnemyLiveArea);
        spider->startled.Subscribe(*this, [this] { startled.Raise(); });
        spider->threwDust.Subscribe(*this, [this] {
            Report::Of(*this).Reach("SpiderAct");
            threwDust.Raise();
        });
    }
}

bool EnemiesManager::StartleAt(Vector point, float reach) {
    bool any = false;
    // Doesn't stop at the first hit: one touch may startle several.
    for (const Ref<Spider>& spider : spiders)
        if (spider->OnTheGlass() && spider->Within(point, reach)) {
            spider->Startle();
            any = true;
        }
    return any;
}

void EnemiesManager::PhysicsStep() {
    bool anyRuns = false;
    for (const Ref<Spider>& spider : spiders) {
        const Spider* ahead = nullptr;
        for (const Ref<Spider>& other : spiders) {
            // Asked anew for each pair, since Collide may just have sent one of them off.
            // Otherwise the same pair would collide again when its other half has its turn.
            if (other == spider || !other->OnTheGlass() || !spider->OnTheGlass()) continue;
            if (spider->Meets(*other)) Collide(*spider, *other);
            else if (spider->SeesAhead(*other)) ahead = other.Get();
        }
        spider->Step(GetClock().physicsStep, ahead);
        anyRuns |= spider->GetState() == Spider::State::Moving;
    }
    if (anyRuns) Sounds::Of(*this).Play("spiderRun");
    else if (Sounds::Of(*this).IsPlaying("spiderRun")) Sounds::Of(*this).Stop("spiderRun");
}

// No further step would stop the sound once the level is left.
void EnemiesManager::Disabled() {
    Sounds::Of(*this).Stop("spiderRun");
}

void EnemiesManager::Collide(Spider& first, Spider& second) {
    Report::Of(*this).Reach("SpidersCollide");
    Sounds::Of(*this).Play("spidersCollision");
    (RandomInteger(0, 2) ? first : second).ForceDie();
}

}
