// A level is a row of stages, and this is what they have in common.
#pragma once
#include "engine/scene/Object.h"
#include "games/math/GameConfig.h"

namespace math {

class MathAnalytics;
struct MiniGameProgress;

struct LevelContext {
    LevelConfig Config;
    bool withConstructor = false;
    MiniGameProgress* progress = nullptr; // both are the visit's
    MathAnalytics* analytics = nullptr;

    int errorCount = 0, hintCount = 0;
    int FliesCount = 0; // one for each round that is won
};

class Stage : public engine::Component {
public:
    // A stage that has nothing to do now is passed over.
    virtual bool HasWork() const = 0;
    // Until the child's last move in it; and then what follows that move.
    virtual engine::Task<> Play() = 0;
    virtual engine::Task<> Show() = 0;
    virtual void Stop() { EndWaitingTasks(); }

    LevelContext* context = nullptr; // the level's, from its start on
};

}
