/*
 * Builds the chain of planets and lets the player choose one. CreateMap gives each level a planet
 * and a point on the route, and derives its state from the index of the first unwon level. It only
 * appends, and Choose finds planets by index, so it has to run once, before Choose.
 */
#include "games/math/map/MapController.h"
#include "engine/base/Random.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/view/LevelStrip.h"

using namespace engine;

namespace math {

using enum PlanetState;

void MapPlanet::Settings(SettingList& list) {
    list("planetImage", planetImage)("pictogram", pictogram)("pictogramHolder", pictogramHolder);
    list("marker", marker)("number", number)("grayscale", grayscale);
}

void MapPlanet::Configure(const LevelData& level, PlanetState given) {
    Resources& resources = GetScope().resources;
    state = given;
    planetImage->sprite = Sprite::Load(resources, Resource("Map/Planets/" + level.planet));
    // Only a locked planet gets the grey material, and nothing here takes it off again.
    if (state == Locked) planetImage->material = grayscale;
    number->text = std::to_string(level.planetnumber);
    marker->SetActive(state == Current);
    if (state == Won) pictogram->sprite = Sprite::Load(resources, Resource("Map/pictograms/" + level.constructorconfig));
    // Depends on the sprite rather than the state, so the holder is hidden whenever there is no
    // picture to hold.
    pictogramHolder->SetActive(bool(pictogram->sprite));
}

void MapPlanet::AnswerTap() {
    shared::Sounds::Of(*this).Play(IsOpen() ? "planet" : "planet_locked");
    // Ends the animation of the last tap first, so that quick taps do not add up to a lasting tilt
    // or size.
    answer.Complete();
    answer = IsOpen() ? object->PunchScale({0.15f, 0.15f}, 0.4f, 1) : object->PunchRotation(9, 0.4f, 2);
}

void MapAnimatedObject::Settings(SettingList& list) {
    list("delay", delay)("skins", skins);
}

Task<> MapAnimatedObject::Travel() {
    while (true) {
        object->Get<Figure>().SetSkins({Random(skins)});
        object->Get<Figure>().Play("animation");
        // The delay counts from the start of the animation, not from its end, so it has to cover
        // the crossing as well.
        co_await Seconds(delay);
    }
}

void MapController::Settings(SettingList& list) {
    list("strip", strip)("route", route)("planet", planet);
}

void MapController::CreateMap(const std::vector<LevelConfig>& levels, int firstUnwon) {
    const int count = int(levels.size());
    for (int i = 0; i < count; ++i) {
        planets.push_back(strip->Add(planet));
        // With `firstUnwon` 2 and four levels, planets 0 and 1 are won, 2 is current and 3 is
        // locked. With 4 all are won, and none shows the marker.
        planets.back()->Configure(levels[i].Data(), i < firstUnwon ? Won : i == firstUnwon ? Current : Locked);
        route->points.push_back(strip->PlaceOf(i));
    }
    // When every level is won, `firstUnwon` lies one past the end, so the strip goes to the last
    // planet instead.
    strip->JumpTo(std::min(firstUnwon, count - 1));
}

Task<int> MapController::Choose() {
    return strip->Choose([this](int index) {
        // The planet answers before its state is checked, so a locked one also shakes and sounds
        // when tapped.
        planets[index]->AnswerTap();
        return planets[index]->IsOpen();
    });
}

}
