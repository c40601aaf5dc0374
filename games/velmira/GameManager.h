// The map's scene: its build places, the window in which a building is chosen, and the hints that lead to both.
#pragma once
#include "engine/scene/Object.h"
#include "games/velmira/MapProgressData.h"

namespace common {
class IdleTimer;
}
namespace shared {
class Hand;
}

namespace velmira {

class BuildAnchor;
class BuildWindow;
class IntroManager;
class MapAnalytics;
class Speaker;

class GameManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void ShowBuildings(const MapState& state);
    // It replaces what stood on its place, in the state and on the map.
    void AddSuccessFullBuild(MapState& state, const std::string& building, const std::string& zone);
    // The answer lacks its level. With `onboarding` a hero shows the way.
    engine::Task<VelmiraBlocksLaunchData> ChooseBuilding(MapAnalytics* analytics, bool onboarding);

    engine::Ref<IntroManager> intro;
    std::vector<engine::Ref<BuildAnchor>> places; // analytics knows them by their index

private:
    engine::Task<int> ChoosePlace();
    engine::Task<> PlayOnboarding();
    // From now on an idle child is shown this, or nothing.
    void HintAt(engine::Ref<engine::Object> target);
    engine::Ref<engine::Object> VacantPlace() const;

    engine::Ref<BuildWindow> window;
    engine::Ref<Speaker> guide;
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> idle;

    engine::Ref<engine::Object> hinted;
    engine::Task<> onboardingTutorial;
};

}
