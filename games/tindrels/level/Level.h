// A level, from the resource "Tindrels/Prefabs/Levels/<number>". Its rows are a drawing in which nodes and cells take turns:
//
//     "S o o"     S is the start, E the end, o any other node, and . the lack of one.
//     " a a "     A letter between four nodes covers that cell. Cells of one letter are one obstacle,
//     "o . E"     and `obstacles` names its picture, drawn lying; a standing obstacle turns it.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Scope.h"
#include "games/tindrels/level/Board.h"

namespace tindrels {

// On which side of its node an outlet lies.
NAMED_ENUM(OutletType, None, Left, Right, Up, Down);

struct Level {
    // Throws if there is none.
    static Level Load(engine::Scope& scope, int number);
    void Settings(engine::SettingList& list);

    GridNode StartOutlet() const;
    GridNode EndOutlet() const;

    std::vector<std::string> rows;
    std::map<std::string, engine::Sprite> obstacles;
    OutletType startSide = OutletType::Left, endSide = OutletType::Right;
    engine::Color plate, casing;

    // Read from the rows.
    Board board;
    std::map<std::string, std::vector<GridNode>> cells; // by obstacle
};

}
