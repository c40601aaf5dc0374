// What the restaurant and the menu share for the length of a visit. The tuning that a level changes stays changed.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Scope.h"
#include "games/diner/DishService.h"
#include "games/diner/Records.h"

namespace diner {

class DinerRoot : public engine::System {
public:
    // Links its two modules, so it is first asked for before the visit begins.
    explicit DinerRoot(engine::Scope& scope);
    static DinerRoot& Of(const engine::Owner& owner) { return owner.GetScope().Get<DinerRoot>(); }

    LevelConfig& Level() { return Config.levels.at(0); }
    engine::Sprite DishSprite(const std::string& name) const;

    DinerAnalytics& Analytics;
    DinerProgress& Progress;
    GameConfig Config;
    DishService Dishes{Config, Progress.Data};
};

}
