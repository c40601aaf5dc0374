// All drawables of some trees, from back to front. The renderer walks it forwards, the router of touches backwards.
#pragma once
#include "engine/drawing/View.h"
#include <span>

namespace engine {

class Painter;
struct Painting;

// It holds plain pointers, which are good until the frame ends; what was destroyed meanwhile is no longer Running.
class DrawList {
public:
    struct Item {
        Drawable* drawable;
        const Object* object;
        const Drawable* sortedAs;
        const Clip* clip;
        std::uint32_t group;   // the nearest one above
        std::uint32_t opens;   // the group that it is
        std::uint32_t opacity; // the nearest one above
        bool draws;
        bool isSprite; // a SpriteRenderer itself, not one that may draw in its own way
    };
    // How finely pictures are needed, and a material in place of all others.
    struct Style {
        float pixelsPerUnit = usualPixelsPerUnit;
        const Material* material = nullptr;
    };

    // The steps, in this order. Gather takes the roots even if they are inactive, and is needed only when a tree changed.
    void Gather(std::span<Object* const> roots);
    void Place();
    void Sort();
    // Sorts as well.
    void Paint(Painting& painting, const Style& style);

    // The active ones, parents first.
    const std::vector<Object*>& Objects() const { return objects; }
    // Those that are shown, as of the last sorting.
    std::size_t Count() const { return order.size(); }
    const Item& operator[](std::size_t place) const { return items[order[place]]; }
    bool Shows(const View& view, const Item& item) const;
    // Whether this point of the screen lies on it, as the view shows it and its clips leave it. Masks do not count.
    bool Hits(const View& view, const Item& item, Vector screenPoint) const;

private:
    struct Link {
        const Object* parent; // none for a root
        float rotation;
        Vector turn; // of that rotation, kept because sines are dear
    };
    struct GroupState {
        const Group* group;
        std::uint32_t outer;
        bool overlay, shown;
        std::uint32_t first, count; // in `dealt`
    };
    struct OpacityState {
        const Opacity* opacity;
        std::uint32_t outer;
        float alpha;
    };
    struct Above {
        std::uint32_t group, opacity;
        const Clip* clip;
    };
    struct Entry {
        std::uint64_t orderAndDepth;
        std::uint32_t layer, item;
    };
    using MaskSet = std::vector<std::uint32_t>;

    Above Take(Object& object, Above above);
    void Inherit();
    bool Shown(const Item& item) const { return item.drawable->shown && groups[item.group].shown; }
    static Entry EntryOf(const Item& item, std::uint32_t number);
    void SortEntries();
    void DealToGroups();
    bool PaintedAsPlainSprite(Painting& painting, const Item& item, const Style& style) const;
    void Dip(Painter& painter, const Item& item, const Style& style) const;
    std::optional<std::uint8_t> MaskOf(const Item& item);
    bool InRange(const Item& item, const Item& mask) const;
    void FindStencils(int number);
    void PaintMasks(Painter& painter, Painting& painting, const Style& style);

    std::vector<Object*> objects;
    std::vector<Link> links;
    std::vector<Item> items;
    std::vector<GroupState> groups;      // the first stands for "in none"
    std::vector<OpacityState> opacities; // likewise
    std::vector<std::uint32_t> masks;
    std::optional<std::vector<std::uint32_t>> stencils;
    std::vector<MaskSet> maskSets;
    MaskSet acting;
    std::vector<Entry> entries, lastEntries, spare;
    std::vector<std::uint32_t> order, dealt, firstPieces;
};

}
