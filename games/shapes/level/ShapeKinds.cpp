#include "games/shapes/level/ShapeKinds.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shapes {

constexpr float degreesPerStep = 10; // of an arc
constexpr float cornerCut = 0.2f;

void ShapeKind::Settings(SettingList& list) {
    list("sizeOnRope", sizeOnRope)("outline", outline);
}

static std::vector<Vector> CornersOf(const ShapeKind& kind, float size) {
    std::vector<Vector> corners;
    for (const std::vector<float>& piece : kind.outline) {
        const Vector at{piece.at(0), piece.at(1)};
        if (piece.size() == 2) corners.push_back(at * size);
        else
            for (float angle = piece.at(4); angle <= piece.at(5); angle += degreesPerStep)
                corners.push_back((at + Vector::Towards(angle) * Vector{piece[2], piece[3]}) * size);
    }
    return corners;
}

shared::Path ShapeKind::OutlineAt(float size) const {
    const std::vector<Vector> corners = CornersOf(*this, size);
    const std::size_t count = corners.size();
    shared::Path path;
    for (std::size_t i = 0; i < count; ++i) {
        const Vector corner = corners[i], back = corners[(i + count - 1) % count] - corner,
                     on = corners[(i + 1) % count] - corner;
        const auto cut = [&](Vector side) { return corner + side.Direction() * std::min(cornerCut, side.Length() / 2); };
        const bool sharp = Dot(back.Direction(), on.Direction()) > -0.9f;
        path.LineTo(sharp ? cut(back) : corner);
        if (sharp) path.CurveTo(corner, cut(on));
    }
    path.LineTo(path.At(0));
    return path;
}

ShapeKinds::ShapeKinds(Scope& scope) : System(scope) {
    ReadResource(scope, "ruzirirurevo/shapes", [this](const Node& from) { Read(kinds, from); });
}

const ShapeKind& ShapeKinds::Named(const std::string& name) const {
    if (!kinds.contains(name)) throw std::out_of_range("no kind of shape '" + name + "'");
    return kinds.at(name);
}

std::vector<std::string> ShapeKinds::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, kind] : kinds) names.push_back(name);
    return names;
}

}
