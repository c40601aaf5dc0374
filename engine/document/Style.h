// How an element of a document is laid out and looks. What is not set here comes from its classes, or is the usual.
#pragma once
#include "engine/canvas/Layouts.h"

namespace engine {

// In a file: a number of units, or "50%" of the room in the parent.
struct Length {
    constexpr Length(float units = 0) : units(units) {}
    static constexpr Length Percent(float percent) {
        Length length;
        length.share = percent / 100;
        return length;
    }
    constexpr float Of(float room) const { return units + share * room; }
    bool operator==(const Length&) const = default;

    float units = 0, share = 0;
};
void Read(Length& length, const Node& from);

NAMED_ENUM(Direction, Column, Row);

struct Style {
    void Settings(SettingList& list);
    // Takes over all that the other has set.
    void Apply(const Style& other);
    bool operator==(const Style&) const = default;

    // For its children. Usually a column from the top, stretched across.
    std::optional<Direction> direction;
    std::optional<Justify> justify;
    std::optional<Align> align;
    std::optional<Edges> padding;
    std::optional<float> gap;

    // For itself. Usually it is as large as its content wants.
    std::optional<bool> display;  // false: it takes no room, and is neither seen nor touched
    std::optional<bool> absolute; // out of the flow, and tied to the parent's edges by left, right, top and bottom
    std::optional<Length> left, right, top, bottom; // in the flow, these shift it
    std::optional<Length> width, height, minWidth, minHeight, maxWidth, maxHeight;
    std::optional<Edges> margin;
    std::optional<float> grow;
    std::optional<Align> alignSelf;

    std::optional<float> opacity, scale;
    std::optional<Color> background, borderColor;
    std::optional<float> radius, border;
    std::optional<bool> takesTouches; // usually if it has a background

    // For its own text.
    std::optional<Color> color;
    std::optional<float> fontSize;
    std::optional<bool> bold;
    std::optional<Align> textAlign;

    // The seconds that a change of numbers and colours takes.
    std::optional<float> transition;
    std::optional<Ease> ease;
};

// What cannot glide, or is set in only one of the two, is at its end at once.
Style Between(const Style& from, const Style& to, float share);

}
