#include "engine/canvas/Panel.h"
#include "engine/base/Strings.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"

namespace engine {

// Of the circles whose quarters are the corners, in their own pixels. The clear margin keeps straight sides as soft as corners.
static constexpr int circleRadius = 64, circleMargin = 4;

// As thick as its radius, it is a disc.
static const Sprite& Ring(int thickness) {
    static Sprite rings[circleRadius + 1];
    Sprite& ring = rings[thickness];
    if (ring) return ring;
    constexpr float half = circleRadius + circleMargin;
    const std::string svg =
        Format(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {0} {0}">)"
               R"(<circle cx="{1}" cy="{1}" r="{2}" fill="{3}" stroke="#fff" stroke-width="{4}"/></svg>)",
               2 * half, half, circleRadius - thickness / 2.f, thickness == circleRadius ? "#fff" : "none", thickness);
    if (const auto made = Sprite::FromBytes("ring", svg)) ring = made->WithBorder({half, half, half, half});
    return ring;
}

static void DrawRounded(Painter& painter, const Box& box, float radius, float thickness, Color color) {
    if (color.a <= 0) return;
    if (radius <= 0) return painter.Quad(Sprite::White(), painter.Placed(), box, color);
    const float unitsPerPixel = radius / circleRadius;
    const int pixels = std::clamp(int(std::lround(thickness / unitsPerPixel)), 1, circleRadius);
    painter.Sliced(Ring(pixels), painter.Placed(), Edges::All(-circleMargin * unitsPerPixel).Inside(box), unitsPerPixel, color,
                   pixels < circleRadius);
}

void Panel::Settings(SettingList& list) {
    Graphic::Settings(list);
    list("fill", fill)("borderColor", borderColor)("radius", radius)("border", border);
}

void Panel::Draw(Painter& painter) const {
    const Box area = Bounds();
    const float most = std::min(area.Size().x, area.Size().y) / 2;
    if (most <= 0) return;
    const float rim = std::clamp(border, 0.f, most);
    const float outer = std::clamp(radius, rim, most);
    // The fill ends under the middle of the border, so that neither a gap nor a fringe shows.
    DrawRounded(painter, Edges::All(rim / 2).Inside(area), outer - rim / 2, outer, fill * tint);
    if (rim > 0) DrawRounded(painter, area, outer, rim, borderColor * tint);
}

}
