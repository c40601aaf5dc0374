/*
 * Leads the child from a tap on a build place to a chosen building, and puts won buildings on the
 * map. ShowBuildings has to run first, as it collects the places that the other methods walk
 * through. ChooseBuilding then loops between map and window until a name is chosen, and HintAt
 * moves the help along with each step.
 */
#include "games/velmira/GameManager.h"
#include "common/widgets/IdleTimer.h"
#include "engine/flow/FirstRaised.h"
#include "engine/scene/Settings.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/touch/TapHandler.h"
#include "games/velmira/BuildAnchor.h"
#include "games/velmira/BuildWindow.h"
#include "games/velmira/IntroManager.h"
#include "games/velmira/MapAnalytics.h"
#include "games/velmira/Speaker.h"

using namespace engine;
using namespace shared;

namespace velmira {

void GameManager::Settings(SettingList& list) {
    list("intro", intro)("window", window)("guide", guide)("hand", hand)("idle", idle);
}

void GameManager::ShowBuildings(const MapState& state) {
    places = object->FindAllBelow<BuildAnchor>();
    for (const Ref<BuildAnchor>& place : places) {
        // The saved names are not tied to places; a place takes the first one that its own list
        // contains.
        const auto owned = std::ranges::find_if(state.OwnedBuildings, [&](const auto& name) { return place->CanBuild(name); });
        place->Show(owned == state.OwnedBuildings.end() ? "" : *owned);
    }
}

void GameManager::AddSuccessFullBuild(MapState& state, const std::string& building, const std::string& zone) {
    if (building.empty()) return;
    for (const Ref<BuildAnchor>& place : places) {
        if (!place->CanBuild(building)) continue;
        // Drops the names that belong to this place, its former building among them, so that the
        // state keeps one name for it. A building that no place lists leaves the state as it was.
        std::erase_if(state.OwnedBuildings, [&](const std::string& name) { return place->CanBuild(name); });
        state.OwnedBuildings.push_back(building);
        place->BuildAnimated(building);
    }
    // The zone comes from saved data, so its phrase is asked for just when some place has that
    // zone.
    if (std::ranges::count(places, zone, &BuildAnchor::zone)) Voice::Of(*this).Say(zone + "/complete");
    Sounds::Of(*this).Play("construction");
}

Task<VelmiraBlocksLaunchData> GameManager::ChooseBuilding(MapAnalytics* analytics, bool onboarding) {
    idle->due.Subscribe(*this, [this] {
        if (hinted && !hand->Shown()) hand->Tap(*hinted);
    });
    // During onboarding nothing is hinted yet, so the idle timer stays without effect and the
    // tutorial moves the hand by itself.
    if (onboarding) onboardingTutorial = PlayOnboarding();
    else HintAt(VacantPlace());

    while (true) {
        const int index = co_await ChoosePlace();
        const Ref<BuildAnchor> place = places[index];
        Sounds::Of(*this).Play("mapBuildingClick");
        analytics->PointStart(index, place->IsOccupied());
        const std::vector<std::string> offers = place->Offers();
        // Nothing else can be built here, so the wait for a tap starts over; the tap has been
        // reported as a PointStart all the same.
        if (offers.empty()) continue;

        analytics->SetScreen("Object");
        const Task<std::string> choosing = window->Choose(offers, place->zone);
        // Has to follow the start of Choose, which switches the options on and off; before that,
        // AnyOption would judge by the previous offers.
        HintAt(window->AnyOption());
        const std::string building = co_await choosing;
        HintAt(building.empty() ? VacantPlace() : nullptr);
        if (building.empty()) {
            analytics->SetScreen("Map");
            continue;
        }
        analytics->ObjectSelected();
        Sounds::Of(*this).Play("selectBuilding");
        co_return {.Building = building, .Zone = place->zone};
    }
}

Task<int> GameManager::ChoosePlace() {
    std::vector<Event<>*> taps;
    for (const Ref<BuildAnchor>& place : places) taps.push_back(&place->object->Get<TapHandler>().OnTap);
    return FirstRaised(*this, taps);
}

Task<> GameManager::PlayOnboarding() {
    guide->ComeAndSay("tutorial");
    if (const Ref<Object> place = VacantPlace())
        while (co_await hand->Tap(*place)) co_await Seconds(0.6);
}

void GameManager::HintAt(Ref<Object> target) {
    // The tutorial is stopped before the hand is hidden, as its loop would otherwise go on asking
    // for taps at the old place.
    onboardingTutorial.Stop();
    guide->Leave();
    hand->Hide();
    hinted = target;
    idle->Restart();
    idle->delay = *idle->laterDelay; // only the first wait is longer
}

Ref<Object> GameManager::VacantPlace() const {
    const auto vacant = std::ranges::find(places, false, &BuildAnchor::IsOccupied);
    return vacant == places.end() ? nullptr : (*vacant)->object;
}

}
