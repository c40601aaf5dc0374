// The layout of documents: children flow in a row or a column by their styles, or are tied to the edges.
#pragma once
#include "engine/document/Style.h"

namespace engine {

class Flow : public Layout {
public:
    // The style as it is now, halfway through a transition too.
    const Style& Shown() const { return shown; }

    void SetItems(std::vector<Rect*> now) override;
    float Wanted(Axis axis) override;
    void Arrange(Axis axis) override;

protected:
    Style shown;

private:
    struct Child {
        Rect& rect;
        const Style& style;

        bool Flows() const { return style.display.value_or(true) && !style.absolute.value_or(false); }
        Edges Margin() const { return style.margin.value_or(Edges{}); }
        float Grow() const { return style.grow.value_or(rect.grow); }
        const std::optional<Length>& Size(Axis axis) const { return axis == Axis::X ? style.width : style.height; }
        const std::optional<Length>& Before(Axis axis) const { return axis == Axis::X ? style.left : style.top; }
        const std::optional<Length>& After(Axis axis) const { return axis == Axis::X ? style.right : style.bottom; }
        // With its margins. Without a room, shares of it count as not set.
        float Outer(Axis axis, std::optional<float> room) const;
        float Limited(Axis axis, float outer, std::optional<float> room) const;
        void Put(Axis axis, Span outer, float room) const;
    };

    Axis MainAxis() const { return shown.direction == Direction::Row ? Axis::X : Axis::Y; }
    Line CountChildren(std::optional<float> room) const;
    Span Across(const Child& child, Axis axis, Span room) const;
    Span Tied(const Child& child, Axis axis) const;

    std::vector<Child> children;
};

}
