// One piece of a figure as its file describes it, and the outline and pictures that follow from that.
#pragma once
#include "engine/base/Names.h"
#include "engine/drawing/Sprite.h"

namespace engine {
class SettingList;
}

namespace mosaic {

// Unturned: a triangle points up, a corner has its right angle at the lower left, a dome and a trapezoid stand on their long
// side.
NAMED_ENUM(PieceType, Box, Triangle, Corner, Circle, Dome, Trapezoid, Diamond);

struct PieceShape {
    void Settings(engine::SettingList& list);

    // Closed, round `at`, turned and mirrored as it lies in the figure.
    std::vector<engine::Vector> Outline() const;
    // Whether it looks the same, wherever it lies.
    bool Fits(const PieceShape& other) const;
    engine::Sprite Picture(engine::Color color) const;
    // Its empty place in the figure.
    engine::Sprite Contour() const;

    std::string name; // that of the part which it becomes (see LivingFigure.h)
    PieceType type = PieceType::Box;
    engine::Vector size{1, 1}, at; // `at` is the middle of its box
    float turn = 0;
    bool mirrored = false;
};

}
