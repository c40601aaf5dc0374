/*
 * Places the items of a group, one axis at a time: Wanted tells how much room they ask for, and
 * Arrange deals out what the rectangle really has. A line must count all its items before it
 * places the first, since only then is the spare room known; a grid works out each place from the
 * item's index. Widths have to be settled before heights, because a grid with free columns takes
 * their number from its width.
 */
#include "engine/canvas/Layouts.h"
#include "engine/scene/Settings.h"

namespace engine {

Span Aligned(Align align, float length, Span room) {
    if (align == Align::Stretch) return room;
    const float share = align == Align::Start ? 0 : align == Align::Centre ? 0.5f : 1;
    // An item longer than the room sticks out: 500 centred in 400 starts at -50.
    return {room.start + (room.length - length) * share, length};
}

void Line::Count(float length, float grow) {
    lengths += length;
    grows += grow;
    ++count;
}

void Line::Begin(Span room, Justify justify) {
    const float spare = room.length - Length();
    next = room.start;
    // Growing items use up all the spare room, so justify counts only without them. In 400, one
    // item of 100 and two that grow by 1 and 2 leave 300: 100 for each share.
    if (grows > 0) {
        perGrow = spare / grows; // those that grow also give way when room is short
    } else if (justify == Justify::End) {
        next += spare;
    } else if (justify == Justify::Centre) {
        next += spare / 2;
    } else if (justify == Justify::SpaceBetween && spare > 0 && count > 1) {
        // Items of 100 and 60 in 400 leave 240, all of it between them, so the second starts at
        // 340.
        gap += spare / float(count - 1);
    } else if (justify == Justify::SpaceAround && spare > 0 && count > 0) {
        // The same 240 would here give 120 between the two and half of that, 60, at each end.
        gap += spare / float(count);
        next += spare / float(2 * count);
    }
}

Span Line::Next(float length, float grow) {
    // An item that gives way stops at zero length.
    const Span span{next, std::max(length + grow * perGrow, 0.f)};
    next += span.length + gap;
    return span;
}

void LineLayout::Settings(SettingList& list) {
    list("padding", padding)("gap", gap)("justify", justify)("align", align);
}

Line LineLayout::CountItems() const {
    Line line(gap);
    for (const Rect* item : items) line.Count(item->Asked(direction), item->grow);
    return line;
}

float LineLayout::Wanted(Axis axis) {
    if (axis == direction) return CountItems().Length() + padding.Sum(axis);
    float widest = 0;
    for (const Rect* item : items) widest = std::max(widest, item->Asked(axis));
    return widest + padding.Sum(axis);
}

void LineLayout::Arrange(Axis axis) {
    const Span room = padding.Inside(axis, Along(rect->Size(), axis));
    if (axis != direction) {
        for (Rect* item : items) item->Put(axis, Aligned(align, item->Asked(axis), room));
        return;
    }
    Line line = CountItems();
    line.Begin(room, justify);
    for (Rect* item : items) item->Put(axis, line.Next(item->Asked(axis), item->grow));
}

void GridLayout::Settings(SettingList& list) {
    list("padding", padding)("cell", cell)("gap", gap)("columns", columns)("rows", rows)("alignX", alignX)("alignY", alignY);
}

// Rounds up, so 3 items by 2 make 2 lines. The divisor must be above zero.
static int DividedUp(int count, int by) {
    return (count + by - 1) / by;
}

int GridLayout::Columns() const {
    // Counting at least one item keeps the result above zero, since Cells divides by it.
    const int count = std::max(int(items.size()), 1);
    if (rows > 0) return DividedUp(count, rows);
    if (columns > 0) return std::min(columns, count);
    // The last column needs no gap, so one is added to the room before dividing; the 0.01 makes up
    // for rounding. In 400, cells of 150 with gaps of 10 give 410 / 160, so 2 columns.
    const float room = rect->Size().x - padding.Sum(Axis::X) + gap.x + 0.01f;
    return std::clamp(int(room / std::max(cell.x + gap.x, 1e-3f)), 1, count);
}

int GridLayout::Cells(Axis axis) const {
    const int count = int(items.size());
    if (axis == Axis::X) return std::min(Columns(), count);
    return rows > 0 ? std::min(rows, count) : DividedUp(count, Columns());
}

float GridLayout::LengthOf(int cells, Axis axis) const {
    return cells == 0 ? 0 : float(cells) * Along(cell + gap, axis) - Along(gap, axis);
}

float GridLayout::Wanted(Axis axis) {
    // Left free, the columns follow from the width, so the width cannot follow from them.
    const bool free = axis == Axis::X && rows <= 0 && columns <= 0;
    return LengthOf(free ? 1 : Cells(axis), axis) + padding.Sum(axis);
}

void GridLayout::Arrange(Axis axis) {
    const Span room = padding.Inside(axis, Along(rect->Size(), axis));
    // The block is aligned as a whole, so a last line that is not full starts where the others do.
    // Stretch moves it to the start but leaves the cells their size.
    const float start = Aligned(axis == Axis::X ? alignX : alignY, LengthOf(Cells(axis), axis), room).start;
    const Axis filledFirst = rows > 0 ? Axis::Y : Axis::X;
    const int perLine = Cells(filledFirst);
    for (int index = 0; Rect * item : items) {
        // With 2 rows, the third item has index 2: row 0, column 1. In an empty grid perLine is 0,
        // but then nothing divides by it.
        const int place = axis == filledFirst ? index % perLine : index / perLine;
        item->Put(axis, {start + float(place) * Along(cell + gap, axis), Along(cell, axis)});
        ++index;
    }
}

}
