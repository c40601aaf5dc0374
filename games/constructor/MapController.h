// The map: an island for each level, with rocks that drift by behind them.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
class SpriteRenderer;
}
namespace kit {
class IAnalytics;
}
namespace shared {
class LevelStrip;
}

namespace constructor {

enum class IslandState { Closed, Start, Done };

class MapIsland : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Initialize(const std::string& levelName, IslandState given);
    bool IsOpen() const { return state != IslandState::Closed; }
    // It hops, or shakes its head.
    engine::Tween AnswerTap();

private:
    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::SpriteRenderer> pictogram;
    engine::Ref<engine::Object> beacon; // of the island that comes next

    IslandState state = IslandState::Closed;
    engine::Tween answer;
};

// Lays a row of rocks below its object, each in one of the animations.
class RockSpawner : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    engine::Template<engine::Figure> rock;
    int rockCount = 0;
    float rocksDistance = 4;
    std::vector<std::string> possibleRocks;
};

class MapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void CreateMap(const std::vector<std::string>& levels, int firstUnfinished, int focus);
    // The index of an open island, after its hop.
    engine::Task<int> Choose(kit::IAnalytics* analytics);

private:
    engine::Ref<shared::LevelStrip> strip;
    engine::Template<MapIsland> island;

    std::vector<engine::Ref<MapIsland>> islands;
};

}
