// The level map: a gorge with bird houses, seen as far as the fog, along which the hero jumps to the next level.
#pragma once
#include "engine/scene/Object.h"
#include "games/blocks/rules/UserProgress.h"

namespace engine {
class Figure;
}
namespace shared {
class CameraPan;
}

namespace blocks {

class MapSegment;
class MapSlot;

class MapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    void SetScenery(const engine::Template<>& now);
    // With `animate` the hero goes on to the open level, unless an earlier one was played last.
    void EnterMap(const UserProgressDifficultyData& record, int levelCount, bool animate);
    // The index of the next slot that is tapped and is not locked.
    engine::Task<int> Choose();
    MapSlot& Slot(int index) const { return *slots.at(index); }

private:
    MapSegment& SegmentOf(int index) const;
    void OnTap(engine::Vector point);
    void PlaceHero(std::optional<int> slot);
    engine::Task<> GoOnFrom(int slot);
    engine::Task<> Jump(engine::Vector to);

    engine::Ref<shared::CameraPan> pan;
    engine::Ref<engine::Object> delimiter, scenery;
    engine::Ref<engine::Figure> hero;
    engine::Template<> unveilFog;
    float fogSeen = 2; // so far the view reaches into it
    float jumpTime = 0.833f, jumpHeight = 1.2f;

    std::vector<engine::Ref<MapSlot>> slots;
    std::optional<int> heroSlot; // where he stands, or is going
    engine::Completion<int> choice;
};

}
