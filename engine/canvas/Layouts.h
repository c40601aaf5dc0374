// Layout groups: rows, columns and grids of the rectangles below an object. With Rect's `fits…` the group takes their size.
#pragma once
#include "engine/canvas/Rect.h"

namespace engine {

// Where the items stand along their line, and where each stands across it. Start is left or top.
NAMED_ENUM(Justify, Start, Centre, End, SpaceBetween, SpaceAround);
NAMED_ENUM(Align, Start, Centre, End, Stretch);

Span Aligned(Align align, float length, Span room);

// Deals out the room along a line: first Count all items, then take the Next place for each.
class Line {
public:
    explicit Line(float gap) : gap(gap) {}
    void Count(float length, float grow);
    float Length() const { return lengths + gap * float(std::max(count - 1, 0)); }
    void Begin(Span room, Justify justify);
    Span Next(float length, float grow);

private:
    float gap, lengths = 0, grows = 0, perGrow = 0, next = 0;
    int count = 0;
};

class LineLayout : public Layout {
public:
    Edges padding;
    float gap = 0;
    Justify justify = Justify::Start;
    Align align = Align::Centre;

    void Settings(SettingList& list) override;
    float Wanted(Axis axis) override;
    void Arrange(Axis axis) override;

protected:
    explicit LineLayout(Axis direction) : direction(direction) {}

private:
    Line CountItems() const;
    const Axis direction;
};

class HorizontalLayout : public LineLayout {
public:
    HorizontalLayout() : LineLayout(Axis::X) {}
};

class VerticalLayout : public LineLayout {
public:
    VerticalLayout() : LineLayout(Axis::Y) {}
};

// Equal cells, row by row in as many columns as fit; or in a given number of columns; or column by column in given rows.
class GridLayout : public Layout {
public:
    Edges padding;
    Vector cell{100, 100}, gap;
    int columns = 0, rows = 0;
    Align alignX = Align::Centre, alignY = Align::Start;

    void Settings(SettingList& list) override;
    float Wanted(Axis axis) override;
    void Arrange(Axis axis) override;

private:
    int Columns() const;
    int Cells(Axis axis) const;
    float LengthOf(int cells, Axis axis) const;
};

}
