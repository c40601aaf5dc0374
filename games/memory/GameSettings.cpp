#include "games/memory/GameSettings.h"
#include "engine/base/Log.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "games/memory/LevelGrid.h"

using namespace engine;

namespace memory {

void LevelSettings::Settings(SettingList& list) {
    list("amount", amount);
    list("animals", animals);
    list("INITIAL_TIME", INITIAL_TIME);
}

void GameSettings::Settings(SettingList& list) {
    list("levels", levels);
    list("animalAtlas", animalAtlas)("textures", textures);
    list("stonesAtlas", stonesAtlas)("stones", stones);
    list("backgroundAtlas", backgroundAtlas)("backgrounds", backgrounds)("backgrounds2", backgrounds2);
    list("USE_SHAPES_SLOT", USE_SHAPES_SLOT)("USE_SQUARE_GRID", USE_SQUARE_GRID);
    list("IDLE_TIME", IDLE_TIME)("RETURN_HIDE_DELAY", RETURN_HIDE_DELAY)("NEXT_LEVEL_DELAY", NEXT_LEVEL_DELAY);
    list("SPOT_SIZE", SPOT_SIZE)("ANIMAL_SIZE", ANIMAL_SIZE)("COVER_SIZE", COVER_SIZE)("ARM_SIZE", ARM_SIZE);
    list("CELL_DRAW_DELAY", CELL_DRAW_DELAY)("CELL_DRAW_TIME", CELL_DRAW_TIME);
    list("COVER_MOVE_TIME", COVER_MOVE_TIME)("COVER_RETURN_TIME", COVER_RETURN_TIME)("MATCHED_SPEED", MATCHED_SPEED);
    list("HIGHLIGHT_SIZE", HIGHLIGHT_SIZE)("HIGHLIGHT_DELAY", HIGHLIGHT_DELAY)("HIGHLIGHT_TIME", HIGHLIGHT_TIME);
    list("HIGHLIGHT_SHOW_DURATION", HIGHLIGHT_SHOW_DURATION)("HIGHLIGHT_HIDE_DURATION", HIGHLIGHT_HIDE_DURATION);
    list("FIREWORKS_FREQUENCY", FIREWORKS_FREQUENCY)("FIREWORKS_RADIUS", FIREWORKS_RADIUS)("FIREWORKS_COLORS", FIREWORKS_COLORS);
    list("FIREWORKS_MIN_SCALE", FIREWORKS_MIN_SCALE)("FIREWORKS_MAX_SCALE", FIREWORKS_MAX_SCALE);
}

void GameSettings::Created() {
    for (const auto& name : textures) animalByName(name);
    for (const auto& name : stones) stoneByName(name);
    for (const auto& name : backgrounds) backgroundByName(name);
    for (const auto& name : backgrounds2) backgroundByName(name);
    for (const LevelSettings& level : levels) {
        const GridSize size = calculateLevelGridSize(level.amount);
        if (level.amount < 2 || level.amount % 2 || size.columns * size.rows < level.amount)
            Complain("a level of " + std::to_string(level.amount) + " cells cannot be finished");
        for (const auto& name : level.animals)
            if (!std::ranges::count(textures, name)) Complain("'" + name + "' is not among the textures");
    }
}

Sprite GameSettings::ByName(const std::string& atlas, const std::string& name) const {
    Sprite sprite = Sprite::Load(GetScope().resources, atlas + "/" + name);
    if (!sprite) Complain("no picture '" + name + "' in '" + atlas + "'");
    return sprite;
}

void GameSettings::Complain(const std::string& what) const {
    Log(LogLevel::Fault, object->Scene().name + ": " + object->Path() + ": GameSettings: " + what);
}

}
