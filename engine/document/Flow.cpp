/*
 * Lays out children along a main axis and across it, in units that include their margins. SetItems
 * pairs each item with its style, Wanted tells how much room the content asks for, and Arrange
 * places the children on one axis. Those in the flow share a Line, which first counts them all and
 * then hands out their spans; the others are tied to the edges.
 */
#include "engine/document/Flow.h"

namespace engine {

// A share of an unknown room has no size, so the whole length counts as unset, even if it has
// units too.
static std::optional<float> Resolved(const std::optional<Length>& length, std::optional<float> room) {
    if (!length || (length->share != 0 && !room)) return std::nullopt;
    return length->Of(room.value_or(0));
}

float Flow::Child::Outer(Axis axis, std::optional<float> room) const {
    return Limited(axis, Resolved(Size(axis), room).value_or(rect.Asked(axis)) + Margin().Sum(axis), room);
}

float Flow::Child::Limited(Axis axis, float outer, std::optional<float> room) const {
    const float margins = Margin().Sum(axis);
    if (const auto most = Resolved(axis == Axis::X ? style.maxWidth : style.maxHeight, room))
        outer = std::min(outer, *most + margins);
    // Applied last, so the least wins over the most: with a most of 100 and a least of 150, the
    // child gets 150 and its margins.
    if (const auto least = Resolved(axis == Axis::X ? style.minWidth : style.minHeight, room))
        outer = std::max(outer, *least + margins);
    return outer;
}

void Flow::Child::Put(Axis axis, Span outer, float room) const {
    if (Flows() && Before(axis)) outer.start += Before(axis)->Of(room);
    else if (Flows() && After(axis)) outer.start -= After(axis)->Of(room);
    rect.Put(axis, {outer.start + Margin().Before(axis), Limited(axis, outer.length, room) - Margin().Sum(axis)});
}

void Flow::SetItems(std::vector<Rect*> now) {
    // Children hold references to their styles, so the plain one must outlive this call.
    static const Style plain;
    children.clear();
    for (Rect* item : now) {
        const auto flow = item->object->Find<Flow>();
        children.push_back({*item, flow ? flow->shown : plain});
    }
}

Line Flow::CountChildren(std::optional<float> room) const {
    Line line(shown.gap.value_or(0));
    for (const Child& child : children)
        if (child.Flows()) line.Count(child.Outer(MainAxis(), room), child.Grow());
    return line;
}

float Flow::Wanted(Axis axis) {
    const float padding = shown.padding.value_or(Edges{}).Sum(axis);
    if (axis == MainAxis()) return CountChildren(std::nullopt).Length() + padding;
    float widest = 0;
    for (const Child& child : children)
        if (child.Flows()) widest = std::max(widest, child.Outer(axis, std::nullopt));
    return widest + padding;
}

Span Flow::Across(const Child& child, Axis axis, Span room) const {
    const Align align = child.style.alignSelf.value_or(shown.align.value_or(Align::Stretch));
    const float outer = child.Outer(axis, room.length);
    if (child.Size(axis)) return Aligned(align == Align::Stretch ? Align::Start : align, outer, room);
    return Aligned(align, axis == Axis::X ? std::min(outer, room.length) : outer, room); // a long text wraps
}

Span Flow::Tied(const Child& child, Axis axis) const {
    // The full size, without the padding taken off, unlike the room of children in the flow.
    const float room = Along(rect->Size(), axis);
    const auto before = Resolved(child.Before(axis), room);
    const auto after = Resolved(child.After(axis), room);
    // In a room of 300, a left of 20 and a right of 30 leave a length of 250. With a width of 100
    // and only the right set, the child starts at 170.
    if (before && after && !child.Size(axis)) return {*before, room - *before - *after};
    const float outer = child.Outer(axis, room);
    if (after && !before) return {room - *after - outer, outer};
    return {before.value_or(shown.padding.value_or(Edges{}).Before(axis)), outer};
}

void Flow::Arrange(Axis axis) {
    const Span room = shown.padding.value_or(Edges{}).Inside(axis, Along(rect->Size(), axis));
    Line line = CountChildren(room.length);
    line.Begin(room, shown.justify.value_or(Justify::Start));
    for (const Child& child : children) {
        if (!child.Flows()) child.Put(axis, Tied(child, axis), Along(rect->Size(), axis));
        else if (axis == MainAxis()) child.Put(axis, line.Next(child.Outer(axis, room.length), child.Grow()), room.length);
        else child.Put(axis, Across(child, axis, room), room.length);
    }
}

}
