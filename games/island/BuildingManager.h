// A day on the island: what stands, the greeting, one choice if it is still to be made, and then the wait for tomorrow.
#pragma once
#include "engine/scene/Object.h"
#include "games/island/Rules.h"

namespace common {
class IdleTimer;
}
namespace shared {
class Hand;
}

namespace island {

class Building;
class BuildingPoint;
class ChoiceManager;
class Marker;
class Replies;

class BuildingManager : public engine::Component {
public:
    // With the record to save, before the building rises.
    engine::Event<const IslandProgressData&> chosen;

    void Settings(engine::SettingList& list) override;
    engine::Task<> Play(IslandProgressData saved);
    void Stop();
    // With all of the scene's points.
    IslandProgressData Record() const;

private:
    std::vector<std::string> ReadSequence(const std::string& path) const;
    BuildingPoint& CurrentPoint() const;
    engine::Task<> Greet();
    void PromptIdleChild();
    engine::Task<Style> AskForAChoice();
    engine::Task<> Build(Style choice);
    engine::Task<> EndFirstVisit();
    void OnBuildingTap(Building& building, bool isRuin);

    std::string sequnce, afterSequence;
    engine::Ref<engine::Object> points;
    engine::Ref<Marker> marker;
    engine::Ref<ChoiceManager> choiceManager;
    engine::Ref<Replies> replies;
    engine::Ref<common::IdleTimer> idle;
    engine::Ref<shared::Hand> hand;

    IslandProgressData record;
    BuildOrder order;
    std::vector<engine::Ref<BuildingPoint>> buildingPoints;
    bool canBuild = false; // as of the visit's start: midnight counts from the next one
    engine::Task<> greeting, mascotRun;
};

}
