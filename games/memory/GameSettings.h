// The levels, pictures and tuning values of the game; MemoryScene.json says what each does.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace memory {

struct LevelSettings {
    void Settings(engine::SettingList& list);

    int amount = 0;                   // of cells
    std::vector<std::string> animals; // those that always take part
    float INITIAL_TIME = 0;           // for so long all animals are shown first
};

struct AnimalData {
    engine::Sprite sprite, background;
};

class GameSettings : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // Reports pictures that are missing, and levels that could never be finished.
    void Created() override;

    engine::Sprite animalByName(const std::string& name) const { return ByName(animalAtlas, name); }
    engine::Sprite backgroundByName(const std::string& name) const { return ByName(backgroundAtlas, name); }
    engine::Sprite stoneByName(const std::string& name) const { return ByName(stonesAtlas, name); }

    std::vector<LevelSettings> levels;
    std::vector<std::string> textures, stones, backgrounds, backgrounds2;
    std::string animalAtlas, backgroundAtlas, stonesAtlas;
    bool USE_SHAPES_SLOT = false, USE_SQUARE_GRID = false;
    float IDLE_TIME = 0, RETURN_HIDE_DELAY = 0, NEXT_LEVEL_DELAY = 0;
    float SPOT_SIZE = 0, ANIMAL_SIZE = 0, COVER_SIZE = 0, ARM_SIZE = 0, HIGHLIGHT_SIZE = 0;
    float CELL_DRAW_DELAY = 0, CELL_DRAW_TIME = 0, COVER_MOVE_TIME = 0, COVER_RETURN_TIME = 0, MATCHED_SPEED = 0;
    float HIGHLIGHT_DELAY = 0, HIGHLIGHT_TIME = 0, HIGHLIGHT_SHOW_DURATION = 0, HIGHLIGHT_HIDE_DURATION = 0;
    float FIREWORKS_FREQUENCY = 0, FIREWORKS_RADIUS = 0, FIREWORKS_MIN_SCALE = 0, FIREWORKS_MAX_SCALE = 0;
    std::vector<engine::Color> FIREWORKS_COLORS;

private:
    engine::Sprite ByName(const std::string& atlas, const std::string& name) const;
    void Complain(const std::string& what) const;
};

}
