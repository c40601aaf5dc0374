// Makes the balls and what holds more of them, as children of its object, and counts how many a level has to give.
#pragma once
#include "engine/scene/Object.h"

namespace shared {
struct CellObject;
}

namespace dig {

class Ball;
class BonusTrigger;

class EntitiesFactory : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Both spread their balls over several frames.
    void SpawnEntities(const shared::CellObject& spawnPoint, engine::Vector at);
    engine::Task<> BuildCircles(int count, engine::Vector at);

    // Of those that are awake.
    engine::Ref<Ball> LowestBall() const;
    // The lower end, in the world, of where most are that digging can still move. Not for every frame.
    std::optional<float> WhereMostAre() const;
    // Every ball lies still, and not on sand.
    bool AllAreStuck() const;
    int MaxPoints() const { return maxPoints; }

private:
    enum Type { StaticCircles = 1, Heart, Sun, Mega, HeartBalls = 102, SunBalls, MegaBalls };

    void SpawnTrigger(int type, int triggerCount, engine::Vector at);
    engine::Task<> SpawnStaticCircles(int count, engine::Vector at);
    engine::Task<> SpawnBonusBalls(int type, int count, engine::Vector at);
    std::vector<engine::Ref<Ball>> AwakeBalls() const;
    void AddOfAnySize(const engine::Template<Ball>& kind, engine::Vector at);

    engine::Template<Ball> sphere, staticCircle;
    std::vector<engine::Template<BonusTrigger>> triggers; // heart, sun, mega
    std::vector<engine::Template<Ball>> bonusBalls;       // likewise
    int maxPoints = 0;
};

}
