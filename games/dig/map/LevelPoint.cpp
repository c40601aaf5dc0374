/*
 * Draws one level of the map to match its status and stars, and keeps that status for the map to
 * tell open levels from locked ones.
 */
#include "games/dig/map/LevelPoint.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "games/shared/grid/GridMap.h"

using namespace engine;
using shared::LevelStatus;

namespace dig {

void LevelPoint::Settings(SettingList& list) {
    list("view", view)("padlock", padlock)("activeLevelFx", activeLevelFx)("passed", passed)("stars", stars)("skins", skins);
}

void LevelPoint::Show(LevelStatus now, int starsCount) {
    status = now;
    const std::string& skin = skins[shared::IndexOrFirst(skinIndex, skins.size(), "skinIndex")];
    view->sprite = Sprite::Load(GetScope().resources, skin + "-" + NameOf(status));
    padlock->SetActive(status == LevelStatus::NotPassed);
    activeLevelFx->SetActive(status == LevelStatus::Current);
    passed->SetActive(status == LevelStatus::Passed);
    // Stars light up from the front: with three in the list and a count of 2, the third is hidden.
    for (int i = 0; i < std::ssize(stars); ++i) stars[i]->SetActive(i < starsCount);
}

void LevelPoint::Dip() {
    object->StopTweens();
    // Stopping the running tweens first lets a quick second tap start again from 0.8.
    object->scale = Vector::Both(0.8f);
    object->ScaleTo({1, 1}, 0.2f, Ease::OutBack);
}

}
