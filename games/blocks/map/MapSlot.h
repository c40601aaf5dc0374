// The map's pieces: a bird house for each level, what the hero jumps on between two of them, and the stretches of landscape.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
}

namespace blocks {

enum class CatalogSlotState { None, Completed, Opened, Locked };

// A rope, a plank, a shard of rock or a ladder; its figure's skin says which.
class MapJumpObject : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    engine::Vector Landing() const { return object->ToWorld(landing); }
    void Bounce();

private:
    engine::Vector landing;
};

class MapSlot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    CatalogSlotState State() const { return state; }
    // A house that has just opened bounces until its level is won, and its bird then dances until the map is next entered.
    void UpdateState(CatalogSlotState now);
    bool Covers(engine::Vector point) const { return area.Contains(object->ToLocal(point)); }
    engine::Tween PlayClick();
    engine::Vector HeroPlace() const { return object->ToWorld(heroPlace); }

    std::vector<engine::Ref<MapJumpObject>> jumps; // towards the next slot

private:
    engine::Ref<engine::Figure> house;
    engine::Ref<engine::Object> glow;
    engine::Box area;
    engine::Vector heroPlace;
    float clickAnimDuration = 0.3f;

    CatalogSlotState state = CatalogSlotState::None;
    engine::Tween click;
};

// The camera shows it by looking at its object. The slots below it are a run of levels, in their order.
class MapSegment : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Where the fog stands while the open level is one of its own.
    engine::Vector DelimiterPosition() const { return object->ToWorld(delimiterAnchor); }

private:
    engine::Vector delimiterAnchor;
};

}
