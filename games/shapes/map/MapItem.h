// A plot on the map: a building site with the plan of its house, or the house itself.
#pragma once
#include "engine/scene/Object.h"
#include "games/shapes/map/Village.h"

namespace shapes {

class MapItem : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Display(MapItemStatus shown);
    void AnimateTap();
    MapItemStatus Status() const { return status; }

    int levelNumber = 0;
    engine::Ref<engine::Object> adjacentRoad; // lies on the tile where walkers set off and arrive

private:
    engine::Ref<engine::Object> house, site, signContainer, particles;
    engine::Template<> hammers;
    MapItemStatus status = MapItemStatus::Locked;
    engine::Tween tapTween;
};

}
