/*
 * Shows a plot as a building site or as its finished house, depending on the status it is given,
 * and makes it swell when tapped.
 */
#include "games/shapes/map/MapItem.h"
#include "engine/scene/Settings.h"
#include "games/shapes/level/LevelForm.h"

using namespace engine;

namespace shapes {

void MapItem::Settings(SettingList& list) {
    list("levelNumber", levelNumber)("adjacentRoad", adjacentRoad)("hammers", hammers);
    list("house", house)("site", site)("signContainer", signContainer)("particles", particles);
}

void MapItem::Display(MapItemStatus shown) {
    using enum MapItemStatus;
    status = shown;
    const bool built = status == Played || status == JustPlayed;
    site->SetActive(!built);
    signContainer->SetActive(status == Unlocked);
    particles->SetActive(status == Played);
    if (status == JustPlayed) object->Add(hammers);
    // A locked plot stops here, so it shows its site but gets no form of the house.
    if (status == Locked) return;

    LevelForm& form = LevelForm::Add(*house, levelNumber);
    form.ShowAll(ShapeState::Planned, 0.14f);
    if (built) form.Finish();
}

void MapItem::AnimateTap() {
    // Ending the running tween first keeps a quick second tap from taking its 1.2 from a scale
    // already swollen.
    tapTween.Complete();
    tapTween = object->ScaleTo(object->scale * 1.2f, 0.15f).PingPong().Times(2);
}

}
