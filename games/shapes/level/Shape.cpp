#include "games/shapes/level/Shape.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"
#include "games/shapes/level/ShapeKinds.h"
#include "games/shared/view/Face.h"

using namespace engine;

namespace shapes {

constexpr Color ink = Color::Hex(0x43284F), lampLight = Color::Hex(0xFFE27A);
constexpr Color onRope = Color::Hex(0xFFC145); // all alike, so that the child goes by the outline
constexpr float dashEvery = 0.46f, dashSpeed = 0.35f;

void Shape::Settings(SettingList& list) {
    list("kind", kind)("size", size)("color", ownColor)("pattern", pattern)("decoration", decoration);
}

void Shape::Created() {
    const auto load = [this](const std::string& name) {
        return Sprite::Load(GetScope().resources, "ruzirirurevo/textures/" + name);
    };
    if (decoration == Decoration::Bush) pattern = load("berries");
    if (decoration == Decoration::Door) {
        pattern = load("planks");
        knob = load("knob");
    }
    Resize(size);
}

void Shape::Resize(float to) {
    size = to;
    outline = ShapeKinds::Of(*this).Named(kind).OutlineAt(size);
    bounds = {};
    for (const Vector point : outline.Points()) bounds = bounds.With(point);
    if (face) shared::FitFace(*face, outline.Points());
}

void Shape::LightUp() {
    sortingLayer = SortingLayer::Named(GetScope(), "Foreground"); // over the night
    Animate(*this, ownColor, lampLight, 2, Ease::Linear);
    Drawable& shine = object->Add(GetScope().LoadTemplate("ruzirirurevo/Lamplight")).Get<Drawable>();
    shine.object->scale = bounds.Size() * 2.4f;
    shine.FadeTo(0.7f, 2, Ease::Linear);
}

void Shape::Draw(Painter& painter) const {
    switch (state) {
    case ShapeState::Hidden: return;
    case ShapeState::Planned: Fill(painter, Color::Hex(0xE9F8D8)); return DrawDashes(painter, Color::Hex(0x6DAE52), 0);
    case ShapeState::Waiting:
    case ShapeState::Completing:
        Fill(painter, Color{}.WithAlpha(0.75f));
        return DrawDashes(painter, ink, GetClock().time * dashSpeed);
    case ShapeState::OnRope:
        Line(painter, outline.Points(), {}, lineWidth * 2.4f);
        Fill(painter, onRope);
        DrawShine(painter);
        return Line(painter, outline.Points(), ink, lineWidth);
    case ShapeState::Completed: return DrawCompleted(painter);
    }
}

void Shape::DrawCompleted(Painter& painter) const {
    Fill(painter, ownColor);
    if (pattern) Fill(painter, {}, pattern);
    DrawShine(painter);
    if (decoration == Decoration::Window)
        for (const Vector way : {Vector{1, 0}, Vector{0, 1}})
            Line(painter, {outline.At(DistanceTowards(way)), outline.At(DistanceTowards(-way))}, ink, lineWidth * 0.7f);
    if (knob) painter.Quad(knob, painter.Placed(), Box::Around({bounds.max.x * 0.5f, -0.1f}, knob.Size() * 0.8f));
    Line(painter, outline.Points(), ink, lineWidth);
}

// A fan round its middle. A pattern keeps its own size.
void Shape::Fill(Painter& painter, Color with, const Sprite& sprite) const {
    const Vector middle{0.5f, 0.5f};
    const auto corner = [&](Vector at) { return Corner{at, sprite == pattern ? middle + at / sprite.Size() : middle, with}; };
    const std::vector<Vector>& points = outline.Points();
    for (std::size_t i = 1; i < points.size(); ++i)
        painter.Triangle(sprite, painter.Placed(), corner({}), corner(points[i - 1]), corner(points[i]));
}

void Shape::Line(Painter& painter, const std::vector<Vector>& points, Color with, float width) const {
    Stroke{.width = width, .startColor = with, .endColor = with}.Paint(painter, points, painter.Placed());
}

void Shape::DrawDashes(Painter& painter, Color with, double shift) const {
    const int count = std::max(1, int(outline.Length() / dashEvery));
    const float every = outline.Length() / float(count);
    for (int i = -1; i < count; ++i) { // one more, for the dash that crosses the outline's start
        const float from = float(i) * every + float(std::fmod(shift, every)), to = from + every * 0.5f;
        if (to > 0) Line(painter, outline.Between(from, to), with, lineWidth);
    }
}

// A piece of the outline at the upper left, moved inwards.
void Shape::DrawShine(Painter& painter) const {
    const float narrowest = std::min(bounds.Size().x, bounds.Size().y);
    const float middle = DistanceTowards(bounds.Size() * Vector{-1, 1}), reach = std::min(0.45f, narrowest * 0.2f);
    std::vector<Vector> shine = outline.Between(middle - reach, middle + reach);
    const Vector inwards = (shine.back() - shine.front()).Direction().Turned(90) * std::min(0.28f, narrowest * 0.17f);
    for (Vector& point : shine) point += inwards;
    Line(painter, shine, Color{}.WithAlpha(0.55f), lineWidth);
}

// Along the outline, to where a ray from the middle meets it.
float Shape::DistanceTowards(Vector direction) const {
    const std::vector<Vector>& points = outline.Points();
    float distance = 0;
    for (std::size_t i = 1; i < points.size(); ++i) {
        const float before = Cross(direction, points[i - 1]), after = Cross(direction, points[i]);
        const float length = Distance(points[i - 1], points[i]);
        if (before <= 0 && after > 0) return distance + length * before / (before - after);
        distance += length;
    }
    return 0;
}

}
