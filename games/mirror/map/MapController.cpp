/*
 * Builds the strip of levels from a grid file, shows how far the player has come and waits for a
 * choice. Startup fills points and must run before Show and Choose, which index it; a point's
 * place in that list is also its index on the strip. Show sets the statuses that IsOpen reads, and
 * these decide whether a tap is a choice or rattles the lock.
 */
#include "games/mirror/map/MapController.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "games/mirror/CameraZoom.h"
#include "games/mirror/ContentManager.h"
#include "games/mirror/map/LevelPoint.h"
#include "games/shared/grid/GridMap.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using namespace shared;

namespace mirror {

void MapController::Settings(SettingList& list) {
    list("mapConfigJson", mapConfigJson)("icons", icons)("strip", strip)("light", light);
    list("buttonPrototype", buttonPrototype)("decorations", decorations);
}

void MapController::Startup(const ContentManager& content) {
    CameraZoom::Main().Set(1);
    Sounds::Of(*this).Play("cameraUnBump");
    const Result<CellGrid> grid = CellGrid::Load(GetScope().resources, mapConfigJson);
    // Without a grid there is no map, so this throws; a painting that is missing is logged, and
    // its level shows dust.
    if (!grid) throw std::runtime_error(grid.Why());
    strip->Decorate(*grid, decorations);
    for (const CellObject& cell : strip->Lay(*grid, {"imageIndex"})) {
        LevelPoint& point = *points.emplace_back(strip->Add(buttonPrototype));
        // A cell without an introSound gets -1.
        point.cfg = {cell.Whole("levelIndex"), cell.Whole("imageIndex"), cell.Whole("introSound", -1)};
        point.object->name = "Level" + std::to_string(point.cfg.LevelIndex);
        const std::string& key = content.GetLocationKey(point.cfg.ImageIndex);
        point.painting = Sprite::Load(GetScope().resources, icons + "/" + key);
        if (!point.painting) LogWarning("[IconsManager.GetIconByKey] iconItems not contains item with key " + key);
    }
    strip->tapped.Subscribe(*this, [this](int index) {
        if (!IsOpen(index)) points[index]->RattleLock();
    });
}

void MapController::Show(int currentLevel) {
    for (int i = 0; i < std::ssize(points); ++i) points[i]->Show(StatusOf(i, currentLevel));
    // An earlier show that still waits would open a padlock which the line above has just closed.
    unlocking.Stop();
    // Beyond the list nobody's turn it is: with 10 levels, 0 to 9 get the light and an unlocking,
    // while -1 and 10 turn the light off.
    const bool anyLeft = currentLevel >= 0 && currentLevel < std::ssize(points);
    light->SetActive(anyLeft);
    if (anyLeft) unlocking = UnlockShow(currentLevel);
}

Task<> MapController::UnlockShow(int index) {
    constexpr float farAway = 10;
    light->position = strip->PlaceOf(index);
    // The shift is heard only for a level more than 10 units along the strip; a nearer one is
    // reached in silence.
    if (light->position.x > farAway) Sounds::Of(*this).Play("shiftOfCamera");
    strip->JumpTo(index);
    co_await Seconds(0.6);
    points[index]->Unlock();
}

bool MapController::IsOpen(int index) const {
    return points[index]->status != LevelStatus::NotPassed;
}

Task<LevelPointCfg> MapController::Choose() {
    const Ref<LevelPoint> point = points[co_await strip->Choose([this](int index) { return IsOpen(index); })];
    Sounds::Of(*this).Play("cameraBump");
    strip->SetEnabled(false); // it would follow the camera's shrinking view
    co_await CameraZoom::Main().ZoomOnTarget(0.07f, point->object->WorldPosition(), 1);
    co_return point->cfg;
}

}
