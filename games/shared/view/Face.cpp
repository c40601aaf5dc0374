#include "games/shared/view/Face.h"

using namespace engine;

namespace shared {

void FitFace(Figure& face, const std::vector<Vector>& outline) {
    Vector middle;
    float area = 0;
    for (std::size_t i = 1; i < outline.size(); ++i) {
        const float piece = Cross(outline[i - 1], outline[i]) / 2;
        middle += (outline[i - 1] + outline[i]) / 3 * piece;
        area += piece;
    }
    middle = middle / area;
    Vector room = Vector::Both(std::numeric_limits<float>::max());
    for (std::size_t i = 1; i < outline.size(); ++i) {
        const Vector from = outline[i - 1] - middle, to = outline[i] - middle;
        if ((from.y < 0) != (to.y < 0)) room.x = std::min(room.x, 2 * std::abs(Between(from.x, to.x, from.y / (from.y - to.y))));
        if ((from.x < 0) != (to.x < 0)) room.y = std::min(room.y, 2 * std::abs(Between(from.y, to.y, from.x / (from.x - to.x))));
    }
    const bool narrow = room.x < 0.4f * room.y, flat = room.y < 0.4f * room.x;
    using Skins = std::vector<std::string>;
    face.SetSkins(narrow ? Skins{"narrow"} : flat ? Skins{"flat"} : Skins{});
    const Vector size{narrow ? 0.75f : 1.6f, flat ? 0.6f : 1.1f}; // with some air round it
    const Vector fits = room * Vector{0.72f, 0.8f} / size;
    face.object->position = middle;
    face.object->scale = Vector::Both(std::min(fits.x, fits.y));
}

}
