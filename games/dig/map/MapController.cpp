/*
 * Builds the row of levels and turns taps on it into a chosen level. Startup lays one point per
 * grid cell, and Show then gives each its status and stars and moves the strip and the dragon to
 * the current one. Those stored statuses decide which taps Choose accepts, so Startup, Show and
 * Choose must run in that order.
 */
#include "games/dig/map/MapController.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/dig/map/LevelPoint.h"
#include "games/shared/grid/GridMap.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using namespace shared;

namespace dig {

void MapController::Settings(SettingList& list) {
    list("strip", strip)("dragonDecoration", dragonDecoration)("buttonPrototype", buttonPrototype);
    list("decorations", decorations)("decorationSkins", decorationSkins);
}

void MapController::Startup(const CellGrid& grid) {
    Camera::Main()->object->position = {};
    strip->Decorate(grid, decorations, decorationSkins);
    for (const CellObject& cell : strip->Lay(grid)) {
        LevelPoint& point = *points.emplace_back(strip->Add(buttonPrototype));
        // The point is already in the list, so its own index is the size less one: the first is
        // "Level0".
        point.object->name = "Level" + std::to_string(points.size() - 1);
        point.skinIndex = cell.Whole("skin");
        point.preview = cell.Whole("startScene") == 1;
    }
    strip->RestOutOfSight(*dragonDecoration);
    strip->tapped.Subscribe(*this, &MapController::OnTap);
}

void MapController::Show(const StarProgress& progress) {
    const int current = progress.CurrentLevelIndex;
    for (int i = 0; i < std::ssize(points); ++i) points[i]->Show(StatusOf(i, current), progress.StarsOf(i));
    const int dragonsLevel = IndexOrFirst(current, points.size(), "level index");
    dragonDecoration->position.x = strip->PlaceOf(dragonsLevel).x;
    strip->JumpTo(dragonsLevel);
}

Task<int> MapController::Choose() {
    return strip->Choose([this](int index) { return IsOpen(index); });
}

bool MapController::IsOpen(int index) const {
    // A point that was never shown has the status none, which counts as open here.
    return points[index]->status != LevelStatus::NotPassed;
}

bool MapController::HasPreview(int index) const {
    return points[index]->preview;
}

Vector MapController::PlaceOf(int index) const {
    return points[index]->object->WorldPosition();
}

void MapController::OnTap(int index) {
    // Locked levels come through here too: they dip and are reported like open ones, with another
    // sound and event.
    points[index]->Dip();
    Sounds::Of(*this).Play(IsOpen(index) ? "mapEnabledButton" : "mapDisabledButton");
    Report::Of(*this).Set("level", index);
    Report::Of(*this).Reach(IsOpen(index) ? "OpenTap" : "LockedTap");
}

}
