/*
 * Keeps track of which building stands on one map place, and matches its picture and icons to
 * that. Names from outside pass through Spelt, so the stored name is in the list's own spelling,
 * or empty when the place has no such building. Offers and IsOccupied read that stored name.
 */
#include "games/velmira/BuildAnchor.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "games/shared/maps/Velmira.h"

using namespace engine;

namespace velmira {

void BuildAnchor::Settings(SettingList& list) {
    list("zone", zone)("buildings", buildings)("picture", picture);
    list("buildIcon", buildIcon)("canBuildIcon", canBuildIcon)("buildAnimation", buildAnimation);
}

std::string BuildAnchor::Spelt(std::string_view name) const {
    const auto found = std::ranges::find_if(buildings, [&](const std::string& one) { return EqualsIgnoringCase(one, name); });
    return found == buildings.end() ? "" : *found;
}

std::vector<std::string> BuildAnchor::Offers() const {
    std::vector<std::string> offers = buildings;
    // Erases from a copy: of three names with one standing, the other two are offered.
    std::erase(offers, building);
    Shuffle(offers);
    if (offers.size() > 2) offers.resize(2);
    return offers;
}

void BuildAnchor::Show(std::string_view name) {
    building = Spelt(name);
    picture->sprite = IsOccupied() ? shared::LoadBuildingMain(GetScope().resources, building, zone) : Sprite();
    buildIcon->SetActive(!IsOccupied());
    canBuildIcon->SetActive(IsOccupied());
}

Task<> BuildAnchor::BuildAnimated(std::string name) {
    // Set before the wait, so that Offers and IsOccupied count the new building while the
    // animation still runs.
    building = Spelt(name);
    object->Add(buildAnimation);
    buildIcon->SetActive(false);
    co_await RealSeconds(1.2);
    Show(name);
    Object& grown = *picture->object->Parent();
    grown.scale = {1, 0.2f};
    grown.ScaleTo({1, 1}, 1.1f, Ease::OutElastic);
}

}
