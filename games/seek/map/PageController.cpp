/*
 * Fills a page's tiles with their levels and turns a touch into a tap on a level. The page uses
 * either the single tile or the pair, by the number of tiles in the config. Each tile then
 * compares its level with the current one to choose between its own picture, the question mark and
 * the locked mark.
 */
#include "games/seek/map/PageController.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/seek/Brand.h"
#include "games/seek/map/MapConfig.h"

using namespace engine;

namespace seek {

void TileController::Settings(SettingList& list) {
    list("picture", picture)("questionMark", questionMark)("lockedMark", lockedMark);
}

bool TileController::Pressed(Touch&) {
    swiped = false;
    return true;
}

void TileController::Dragged(Touch& touch) {
    // Once set, it stays until the next press, so a finger that slides away and returns makes no
    // tap.
    swiped |= touch.Slipped();
}

void TileController::Released(Touch& touch) {
    if (!touch.cancelled && !touch.unseen && !swiped) tapped.Raise(levelIndex);
}

void TileController::Setup(int level, const std::string& pictureKey, int currentLevel) {
    levelIndex = level;
    // With current level 3, tile 2 loads its picture, 3 gets the question mark and 4 the locked
    // mark. If no picture is loaded, the sprite stays as it was.
    if (level >= currentLevel) picture->sprite = level == currentLevel ? questionMark : lockedMark;
    else if (const Sprite own = Sprite::Load(GetScope().resources, Brand::Of(*this).tilesFolder + "/" + pictureKey))
        picture->sprite = own;
}

void PageController::Settings(SettingList& list) {
    list("singleTile", singleTile)("firstTile", firstTile)("secondTile", secondTile);
}

void PageController::Setup(const MapConfig& config, int page, int currentLevel) {
    const bool exists = page >= 0 && page < std::ssize(config.Pages);
    const std::vector<Tile> tiles = exists ? config.Pages[page].Tiles : std::vector<Tile>();
    const int level = config.FirstLevelOf(page);
    singleTile->object->SetActive(tiles.size() == 1);
    firstTile->object->SetActive(tiles.size() == 2);
    secondTile->object->SetActive(tiles.size() == 2);
    if (tiles.size() == 1) singleTile->Setup(level, tiles[0].BigImgPath, currentLevel);
    else if (tiles.size() == 2) {
        firstTile->Setup(level, tiles[0].SmallImgPath, currentLevel);
        secondTile->Setup(level + 1, tiles[1].SmallImgPath, currentLevel);
    } else if (exists) LogError(Format("[PageController.Setup] wrong tiles count: {0}", tiles.size()));
}

Ref<TileController> PageController::GetTile(int level) const {
    for (const Ref<TileController>& tile : object->FindAllBelow<TileController>())
        if (tile->LevelIndex() == level) return tile;
    return nullptr;
}

}
