#include "games/shared/scenery/Dots.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

namespace {

// The places of a block of three by three, numbered row by row.
constexpr std::string_view dice[] = {"", "4", "17", "048", "0268", "02468", "023568", "0234568", "01235678", "012345678"};

// As column, and row above the middle one.
Vector PlaceOf(int dot, int count) {
    if (dot >= 9) return {float(dot / 3), std::array{0.f, 1.f, -1.f}[dot % 3]};
    const int place = dice[std::min(count, 9)][dot] - '0';
    return {float(place % 3), float(1 - place / 3)};
}

}

void Dots::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("count", count)("sprite", sprite)("pitch", pitch)("size", size);
}

void Dots::Draw(Painter& painter) const {
    const Vector middle{float(Columns() - 1) / 2, 0};
    for (int dot = 0; dot < count; ++dot)
        painter.Quad(sprite, painter.Placed(), Box::Around((PlaceOf(dot, count) - middle) * pitch, Vector::Both(size)));
}

Box Dots::Bounds() const {
    return Box::Around({}, Vector{float(Columns() - 1), 2} * pitch + Vector::Both(size));
}

}
