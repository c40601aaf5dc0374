// An object's rectangle: corners tied to shares of its parent's, then moved and sized in units.
// The result is the object's ordinary position, so whatever lies below it moves along; moving the object changes `offset`.
#pragma once
#include "engine/canvas/Axis.h"
#include "engine/scene/Object.h"

namespace engine {

class Copying;

// The edges stretch along that side of the parent.
NAMED_ENUM(Anchor, Centre, Left, Right, Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, LeftEdge, RightEdge, TopEdge,
           BottomEdge, Fill);

class Rect final : public Component {
public:
    // The object's own; one that has none gets one that fills its parent.
    static Rect& Of(Object& object);

    Vector anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vector offset;                              // of the pivot from its anchor
    Vector size;                                // on top of what the anchors span
    bool fitsWidth = false, fitsHeight = false; // as large as its content wants to be
    float grow = 0;                             // its part of the room that a row or column has to spare
    bool ignoresLayout = false;

    void Settings(SettingList& list) override;
    void Created() override;

    // Sets both anchors and the pivot. In a file: "anchor".
    void SetAnchor(Anchor anchor);
    // Sets offset and size, so that its edges lie this far inside the anchors. In a file: "insets", after the anchors.
    void SetInsets(const Edges& insets);

    // These are as of the last arranging, which comes before each drawing.
    Vector Size() const { return full; }
    Box Area() const { return {-pivot * full, (Vector{1, 1} - pivot) * full}; }
    Box WorldArea() const { return object->World()(Area()); }
    // Arranges it and all below it now, for those who cannot wait for the frame's end.
    void ArrangeNow();
    // Only brings its own size, position and offset in step.
    void PlaceNow();

    // For layouts: what its content wants, and what it asks for, which is that too unless it has a size.
    float Wanted(Axis axis) const { return Along(wanted, axis); }
    float Asked(Axis axis) const;
    // For layouts: its place in the parent, in place of what the anchors say.
    void Put(Axis axis, Span span) { given[int(axis)] = span; }

private:
    friend class Arrangement;
    struct AnchorSetting {
        Rect& rect;
    } anchorSetting{*this};
    struct InsetsSetting {
        Rect& rect;
    } insetsSetting{*this};
    friend void Read(AnchorSetting& setting, const Node& from);
    friend void Read(InsetsSetting& setting, const Node& from);
    friend void Copy(AnchorSetting&, const AnchorSetting&, const Copying&) {}
    friend void Copy(InsetsSetting&, const InsetsSetting&, const Copying&) {}

    bool Fits(Axis axis) const { return axis == Axis::X ? fitsWidth : fitsHeight; }
    Box ParentArea() const;
    void Resize(Axis axis, const Box& parent);
    void Place(Axis axis, const Box& parent);

    Vector full, wanted;
    Vector placedAt; // where the object was left: if it stands elsewhere, somebody moved it
    std::optional<Span> given[2];
};

// A component that knows how large its rectangle should be. Heights are asked when all widths are settled.
class Content {
public:
    virtual ~Content() = default;
    virtual float Wanted(Axis axis) = 0;
};

// A component that gives the rectangles right below it their places.
class Layout : public Component, public Content {
public:
    void Created() override { rect = Rect::Of(*object); }
    // Called whenever the tree has changed, with those that are active and do not ignore layouts.
    virtual void SetItems(std::vector<Rect*> now) { items = std::move(now); }
    virtual void Arrange(Axis axis) = 0;

protected:
    Ref<Rect> rect;
    std::vector<Rect*> items;

private:
    friend class Arrangement;
};

}
