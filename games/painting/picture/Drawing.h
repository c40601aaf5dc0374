// A picture's SVG file, from which the masks and lines of its contours are made.
//
// Each contour is an element in <defs>, drawn where it lies in the picture, with no colours of its own: what it fills can be
// painted, and its stroke is its line. A dashed line has stroke="currentColor". The element "details" is shown as it is.
#pragma once
#include "engine/drawing/Sprite.h"

namespace painting {

// Masks and paintings are so fine.
inline constexpr float paintPixelsPerUnit = 128;

class ContourArt {
public:
    ContourArt(std::string definitions, std::string id);

    // In the picture's units. Mask and lines cover exactly this.
    const engine::Box& Bounds() const { return bounds; }
    const engine::Sprite& Lines() const { return lines; }
    // Red is the line, green the dashed line, blue what can be painted, which reaches to the middle of the line.
    engine::Pixels Mask(float scale = 1) const;

private:
    std::string Showing(std::string_view style) const;

    std::string definitions, id;
    engine::Box viewBox, bounds;
    engine::Sprite lines;
};

class Drawing {
public:
    static std::shared_ptr<Drawing> Load(engine::Resources& resources, const std::string& path);

    // Throws if there is no such element.
    const ContourArt& Contour(const std::string& id) const;
    const engine::Sprite& Details() const { return details; }

private:
    std::string definitions;
    engine::Sprite details;
    mutable std::map<std::string, ContourArt> contours;
};

// Opaque white where the mask can be painted, or else where it cannot; nothing elsewhere.
engine::Pixels WhiteCutOut(const engine::Pixels& mask, bool inside = true);
// Halves go to the even neighbour.
int Scaled(float pixels, float scale);

}
