#include "games/mosaic/level/PieceShape.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace mosaic {

namespace {

std::vector<Vector> Arc(Vector centre, Vector radii, int degrees) {
    std::vector<Vector> points;
    for (int angle = 0; angle <= std::min(degrees, 355); angle += 5)
        points.push_back(centre + Vector::Towards(float(angle)) * radii);
    return points;
}

// Within the box from -1 to 1.
std::vector<Vector> UnitOutline(PieceType type) {
    switch (type) {
    case PieceType::Box: break;
    case PieceType::Triangle: return {{-1, -1}, {1, -1}, {0, 1}};
    case PieceType::Corner: return {{-1, -1}, {1, -1}, {-1, 1}};
    case PieceType::Circle: return Arc({}, {1, 1}, 360);
    case PieceType::Dome: return Arc({0, -1}, {1, 2}, 180);
    case PieceType::Trapezoid: return {{-1, -1}, {1, -1}, {0.62f, 1}, {-0.62f, 1}};
    case PieceType::Diamond: return {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
    }
    return {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};
}

std::string InSvg(Vector point) {
    return Format("{0:F1},{1:F1}", point.x * usualPixelsPerUnit, -point.y * usualPixelsPerUnit);
}

// `drawing` may use the outline as "#shape", and as the clip path "#inside".
Sprite Drawn(const std::vector<Vector>& outline, const std::string& drawing) {
    const Vector rim = Vector::Both(0.08f);
    Box box;
    std::string points;
    for (const Vector point : outline) {
        box = box.With(point - rim).With(point + rim);
        points += InSvg(point) + " ";
    }
    const std::string svg = Format(
        R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="{0} {1}" data-pivot="0 0" stroke-linejoin="round" stroke-linecap="round">
        <defs><polygon id="shape" points="{2}"/><clipPath id="inside"><use href="#shape"/></clipPath></defs>{3}</svg>)",
        InSvg({box.min.x, box.max.y}), InSvg(box.Size() * Vector{1, -1}), points, drawing);
    return *Sprite::FromBytes("piece", svg);
}

}

void PieceShape::Settings(SettingList& list) {
    list("name", name)("type", type)("size", size)("at", at)("turn", turn)("mirrored", mirrored);
}

std::vector<Vector> PieceShape::Outline() const {
    std::vector<Vector> outline = UnitOutline(type);
    for (Vector& point : outline) point = (point * size * Vector{mirrored ? -0.5f : 0.5f, 0.5f}).Turned(turn);
    outline.push_back(outline.front());
    return outline;
}

bool PieceShape::Fits(const PieceShape& other) const {
    return type == other.type && size == other.size && turn == other.turn && mirrored == other.mirrored;
}

Sprite PieceShape::Picture(Color color) const {
    const std::string drawing = Format(
        R"svg(<use href="#shape" fill="rgb({0:F0},{1:F0},{2:F0})"/>
        <g clip-path="url(#inside)" fill="none" stroke-width="16">
            <use href="#shape" x="-6" y="-8" stroke="#43284F" stroke-opacity="0.14"/>
            <use href="#shape" x="6" y="8" stroke="#FFF" stroke-opacity="0.4"/>
        </g>
        <use href="#shape" fill="none" stroke="#43284F" stroke-width="9"/>)svg",
        color.r * 255, color.g * 255, color.b * 255);
    return Drawn(Outline(), drawing);
}

Sprite PieceShape::Contour() const {
    return Drawn(Outline(), R"(<use href="#shape" fill="#F3DFBA" stroke="#A98467" stroke-width="6"/>)");
}

}
