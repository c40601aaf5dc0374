/*
 * Works out an object's length and position from its anchors, pivot, offset and size. PlaceNow
 * takes an axis first through Resize and then through Place, which needs the new length to stand
 * the pivot. Both measure against the Area of the parent's Rect, so a parent has to be placed
 * before what lies below it. A span that a layout has Put goes before both the content's wish and
 * the anchors.
 */
#include "engine/canvas/Rect.h"
#include "engine/canvas/Arrangement.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

namespace engine {

Rect& Rect::Of(Object& object) {
    if (const auto own = object.Find<Rect>()) return *own;
    return object.Add<Rect>([](Rect& made) { made.SetAnchor(Anchor::Fill); });
}

void Read(Rect::AnchorSetting& setting, const Node& from) {
    Anchor anchor = Anchor::Centre;
    Read(anchor, from);
    setting.rect.SetAnchor(anchor);
}

void Read(Rect::InsetsSetting& setting, const Node& from) {
    Edges insets;
    Read(insets, from);
    setting.rect.SetInsets(insets);
}

void Rect::Settings(SettingList& list) {
    list("anchor", anchorSetting)("insets", insetsSetting);
    list("anchorMin", anchorMin)("anchorMax", anchorMax)("pivot", pivot)("offset", offset)("size", size);
    list("fitsWidth", fitsWidth)("fitsHeight", fitsHeight)("grow", grow)("ignoresLayout", ignoresLayout);
    list("placedAt", placedAt); // so that a copy does not take its original's position for a move
}

void Rect::Created() {
    Engine::Current().Get<Arranger>();
    PlaceNow();
}

static Box CornersOf(Anchor anchor) {
    const auto point = [](float x, float y) { return Box{{x, y}, {x, y}}; };
    switch (anchor) {
    case Anchor::Centre: break;
    case Anchor::Left: return point(0, 0.5f);
    case Anchor::Right: return point(1, 0.5f);
    case Anchor::Top: return point(0.5f, 1);
    case Anchor::Bottom: return point(0.5f, 0);
    case Anchor::TopLeft: return point(0, 1);
    case Anchor::TopRight: return point(1, 1);
    case Anchor::BottomLeft: return point(0, 0);
    case Anchor::BottomRight: return point(1, 0);
    case Anchor::LeftEdge: return {{0, 0}, {0, 1}};
    case Anchor::RightEdge: return {{1, 0}, {1, 1}};
    case Anchor::TopEdge: return {{0, 1}, {1, 1}};
    case Anchor::BottomEdge: return {{0, 0}, {1, 0}};
    case Anchor::Fill: return {{0, 0}, {1, 1}};
    }
    return point(0.5f, 0.5f);
}

void Rect::SetAnchor(Anchor anchor) {
    const Box corners = CornersOf(anchor);
    anchorMin = corners.min;
    anchorMax = corners.max;
    // The middle of the anchors: TopEdge gives (0.5, 1), so such a box hangs down from its
    // parent's top.
    pivot = corners.Centre();
}

void Rect::SetInsets(const Edges& insets) {
    // Uses the pivot as it is now, so the anchors must be set first. With Fill, left 20 and right
    // 40, the size is -60 and the offset 20 - 30 = -10; in a parent 400 wide that leaves 340, from
    // 20 to 360.
    size = -Vector{insets.Sum(Axis::X), insets.Sum(Axis::Y)};
    offset = Vector{insets.left, insets.bottom} + size * pivot;
}

float Rect::Asked(Axis axis) const {
    return Fits(axis) || Along(size, axis) <= 0 ? Wanted(axis) : Along(size, axis);
}

void Rect::ArrangeNow() {
    Arrangement(*object).Run();
}

void Rect::PlaceNow() {
    const Box parent = ParentArea();
    for (Axis axis : bothAxes) {
        Resize(axis, parent);
        Place(axis, parent);
    }
}

Box Rect::ParentArea() const {
    const Rect* above = object->Parent() ? object->Parent()->Find<Rect>().Get() : nullptr;
    return above ? above->Area() : Box{};
}

void Rect::Resize(Axis axis, const Box& parent) {
    float length = Along((anchorMax - anchorMin) * parent.Size() + size, axis);
    if (const auto& span = given[int(axis)]) length = span->length;
    else if (Fits(axis)) length = Wanted(axis);
    // Insets that are wider than the parent make the length negative; it ends as 0.
    Along(full, axis) = std::max(length, 0.f);
}

void Rect::Place(Axis axis, const Box& parent) {
    const float anchor = Along(parent.min + (anchorMin + (anchorMax - anchorMin) * pivot) * parent.Size(), axis);
    float& position = Along(object->position, axis);
    const auto& span = given[int(axis)];
    if (span) {
        // Spans count from the left, but from the top downwards: with the parent's top at 200, a
        // start of 10 and a height of 50, the low end is 140.
        const float lowEnd = axis == Axis::X ? parent.min.x + span->start : parent.max.y - span->start - full.y;
        position = lowEnd + Along(pivot * full, axis);
    }
    // A position other than the one left here last time is a move from outside, and the offset
    // takes it over. Otherwise the position follows the anchor, as when the parent has changed its
    // size.
    if (span || position != Along(placedAt, axis)) Along(offset, axis) = position - anchor;
    else position = anchor + Along(offset, axis);
    Along(placedAt, axis) = position;
}

}
