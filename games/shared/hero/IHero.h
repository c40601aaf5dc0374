// What a reward needs of the hero, whether he walks paths or a graph.
#pragma once
#include "engine/scene/Object.h"

namespace shared {

class IHero {
public:
    virtual ~IHero() = default;
    // Where sparks fly to.
    virtual engine::Object& GetBulletTarget() const = 0;
    // He giggles, unless he is busy.
    virtual void OnHeroTap() = 0;
};

}
