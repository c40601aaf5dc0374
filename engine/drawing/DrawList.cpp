/*
 * Turns trees of objects into a flat list that is drawn from back to front and searched for
 * touches. Gather walks the trees once and notes for its items which group, opacity and clip lie
 * above them; Place then works out where the objects are, and Sort or Paint brings the items into
 * order. Paint writes pieces in the order of the tree and lists them in that of drawing
 * afterwards. Number 0 among groups and opacities means that none lies above. Sorting reads the
 * depths that Place left, so Place must come first.
 */
#include "engine/drawing/DrawList.h"
#include "engine/base/Log.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Quads.h"
#include "engine/drawing/SpriteRenderer.h"
#include <bit>
#include <numeric>
#include <ranges>

namespace engine {

namespace {

enum class Role { None, Drawable, Group, Mask, Clip, Opacity };

Role FindRole(const Component* component) {
    // Groups and masks are drawables too, and would be taken for plain ones if Drawable were asked
    // first.
    if (dynamic_cast<const Group*>(component)) return Role::Group;
    if (dynamic_cast<const SpriteMask*>(component)) return Role::Mask;
    if (dynamic_cast<const Drawable*>(component)) return Role::Drawable;
    if (dynamic_cast<const Clip*>(component)) return Role::Clip;
    if (dynamic_cast<const Opacity*>(component)) return Role::Opacity;
    return Role::None;
}

// Casting is slow, so each type is asked once.
Role RoleOf(const Component& component) {
    static std::unordered_map<const ComponentType*, Role> roles;
    const auto [at, isNew] = roles.try_emplace(&component.Type());
    if (isNew) at->second = FindRole(&component);
    return at->second;
}

// Below an inactive root nothing is running, and yet it is to be drawn.
bool TakesPart(const Component& component) {
    return component.IsEnabled() && !component.Ended();
}

const Drawable* FirstPicture(const Object& object) {
    for (const auto& component : object.AllComponents())
        if (!component->Ended() && RoleOf(*component) == Role::Drawable)
            if (const auto* drawable = static_cast<const Drawable*>(component.get()); drawable->Draws()) return drawable;
    return nullptr;
}

StencilUse StencilUseOf(const Drawable& drawable) {
    return drawable.material ? drawable.material->stencilUse : StencilUse::None;
}

constexpr std::uint64_t digitMask = 0x7ff;

// One pass of a radix sort: stable, by one digit of eleven bits.
template <class Entry, class DigitOf> void SortByDigit(std::vector<Entry>& entries, std::vector<Entry>& spare, DigitOf digitOf) {
    // Counts go one place beyond their digit, so that after the running sum starts[d] is the
    // number of entries with a smaller digit. The digits 3, 1, 3 give starts[1] = 0 and starts[3]
    // = 1: the 1 goes to place 0, the threes to places 1 and 2.
    std::array<std::uint32_t, digitMask + 2> starts{};
    for (const Entry& entry : entries) ++starts[digitOf(entry) + 1];
    std::partial_sum(starts.begin(), starts.end(), starts.begin());
    spare.resize(entries.size());
    for (const Entry& entry : entries) spare[starts[digitOf(entry)]++] = entry;
    entries.swap(spare);
}

}

void DrawList::Gather(std::span<Object* const> roots) {
    objects.clear();
    links.clear();
    items.clear();
    masks.clear();
    order.clear();
    // `order` has just been emptied. Were the old entries kept, equal new ones would make
    // SortEntries return early and leave it empty.
    lastEntries.clear();
    groups.assign(1, {.shown = true});
    opacities.assign(1, {.alpha = 1});

    struct Step {
        Object* object;
        const Object* parent;
        Above above;
    };
    std::vector<Step> steps;
    // A stack gives back last what was put on first, hence the reversal here and for the children.
    // Objects come out parents first and in the order of the tree, which Place and the stable sort
    // rely on.
    for (Object* root : roots | std::views::reverse)
        if (!root->Ended()) steps.push_back({root});
    while (!steps.empty()) {
        const Step step = steps.back();
        steps.pop_back();
        objects.push_back(step.object);
        links.push_back({step.parent, 0, {1, 0}});
        const Above above = Take(*step.object, step.above);
        for (const auto& child : step.object->AllChildren() | std::views::reverse)
            if (child->ActiveSelf() && !child->Ended()) steps.push_back({child.get(), step.object, above});
    }
}

// Answers what lies above the object's children.
DrawList::Above DrawList::Take(Object& object, Above above) {
    // Taken before the loop, so that a clip cuts what lies below its object but not the drawables
    // on the object itself. Groups and opacities do act on those.
    const Clip* const clip = above.clip;
    // A pass of its own settles group and opacity first, so a drawable belongs to them even if it
    // stands before them among the components.
    for (const auto& component : object.AllComponents()) {
        const Role role = TakesPart(*component) ? RoleOf(*component) : Role::None;
        if (role == Role::Group) {
            auto* group = static_cast<Group*>(component.get());
            // The new group's state gets the number that groups.size() has before the push_back.
            // It is at least 1, so `opens` 0 marks an item that is no group.
            items.push_back({group, &object, group, clip, above.group, std::uint32_t(groups.size()), above.opacity, false});
            groups.push_back({group, above.group});
            above.group = items.back().opens;
        } else if (role == Role::Opacity) {
            opacities.push_back({static_cast<Opacity*>(component.get()), above.opacity});
            above.opacity = std::uint32_t(opacities.size() - 1);
        } else if (role == Role::Clip) {
            auto* inner = static_cast<Clip*>(component.get());
            // The clip so far becomes the outer one, and this the innermost. The link is kept in
            // the component itself, so a Gather of another list that reaches it overwrites it.
            inner->outer = std::exchange(above.clip, inner);
        }
    }
    for (const auto& component : object.AllComponents()) {
        const Role role = TakesPart(*component) ? RoleOf(*component) : Role::None;
        if (role != Role::Drawable && role != Role::Mask) continue;
        auto* drawable = static_cast<Drawable*>(component.get());
        const bool draws = drawable->Draws();
        const Drawable* picture = draws ? nullptr : FirstPicture(object);
        if (role == Role::Mask) masks.push_back(std::uint32_t(items.size()));
        const bool isSprite = &drawable->Type() == &ComponentTypeOf<SpriteRenderer>();
        items.push_back({drawable, &object, picture ? picture : drawable, clip, above.group, 0, above.opacity, draws, isSprite});
    }
    return above;
}

// Walks objects and links side by side, as Gather filled them in pairs. Since parents come first,
// the parent's `placed` is already the new one.
void DrawList::Place() {
    Link* next = links.data();
    for (Object* one : objects) {
        Object& object = *one;
        Link& link = *next++;
        if (!link.parent) [[unlikely]] {
            object.placed = object.World();
            continue;
        }
        if (link.rotation != object.rotation) {
            link.rotation = object.rotation;
            link.turn = Vector::Towards(object.rotation);
        }
        object.placed = link.parent->placed * object.Local(link.turn);
    }
}

// Outer states have smaller numbers, so one pass forwards finds them finished. A group is hidden
// if one around it is; alphas multiply, so 0.5 within 0.5 gives 0.25.
void DrawList::Inherit() {
    for (GroupState& state : groups | std::views::drop(1)) {
        state.overlay = state.group->overlay || groups[state.outer].overlay;
        state.shown = state.group->shown && groups[state.outer].shown;
    }
    for (OpacityState& state : opacities | std::views::drop(1)) state.alpha = state.opacity->alpha * opacities[state.outer].alpha;
}

// Numbers that sort as unsigned ones.
inline DrawList::Entry DrawList::EntryOf(const Item& item, std::uint32_t number) {
    constexpr std::uint32_t sign = 0x80000000;
    const auto z = std::bit_cast<std::uint32_t>(item.object->placed.z + 0.f); // -0 becomes 0
    // The greater z lies farther back and must get the smaller number. The bits of a negative z
    // grow with its distance from 0, so they stay; the others are turned over. Depth 3 gives
    // 0x3fbfffff, 0 gives 0x7fffffff and -0.5 gives 0xbf000000, which is their order from back to
    // front.
    const std::uint32_t nearness = z & sign ? z : ~(z | sign);
    const std::uint64_t orderNumber = std::uint32_t(item.sortedAs->order) ^ sign;
    return {orderNumber << 32 | nearness, std::uint32_t(item.sortedAs->sortingLayer.rank + 128), number};
}

void DrawList::Sort() {
    Inherit();
    entries.clear();
    for (std::uint32_t number = 0; number < items.size(); ++number)
        if (Shown(items[number])) entries.push_back(EntryOf(items[number], number));
    SortEntries();
}

// A radix sort. It is stable, so equals stay in the order of the tree, and it passes over bits that are the same everywhere.
void DrawList::SortEntries() {
    if (entries.empty()) order.clear();
    // With the same entries `order` still holds, since an item's group changes only in Gather. The
    // copy below must be taken before sorting moves the entries.
    if (SameBytes(entries, lastEntries)) return;
    lastEntries = entries;

    Entry differing{};
    for (const Entry& entry : entries) {
        differing.orderAndDepth |= entry.orderAndDepth ^ entries[0].orderAndDepth;
        differing.layer |= entry.layer ^ entries[0].layer;
    }
    // From the lowest differing bit upwards, so that higher digits decide last. Two entries with
    // the orders 0 and 1 at the same depth differ just in bit 32, which takes one pass.
    for (std::uint64_t left = differing.orderAndDepth; left != 0;) {
        const int shift = std::countr_zero(left);
        SortByDigit(entries, spare, [shift](const Entry& entry) { return entry.orderAndDepth >> shift & digitMask; });
        left &= ~(digitMask << shift);
    }
    if (differing.layer) SortByDigit(entries, spare, [](const Entry& entry) { return entry.layer; });

    if (groups.size() > 1) return DealToGroups();
    order.resize(entries.size());
    std::ranges::transform(entries, order.begin(), &Entry::item);
}

// Deals the sorted entries out to their groups, then puts what each group holds in the group's place.
void DrawList::DealToGroups() {
    for (GroupState& group : groups) group.count = 0;
    for (const Entry& entry : entries) ++groups[items[entry.item].group].count;
    std::uint32_t next = 0;
    // Turns counts into starts and sets the counts back to 0 for the dealing below: counts of 2
    // and 3 give the starts 0 and 2.
    for (GroupState& group : groups) group.first = std::exchange(next, next + std::exchange(group.count, 0));
    dealt.resize(entries.size());
    for (const Entry& entry : entries) {
        GroupState& group = groups[items[entry.item].group];
        dealt[group.first + group.count++] = entry.item;
    }

    order.clear();
    // Takes items from the open group, goes into an inner group where its item stands, and returns
    // to the outer one when the inner is used up. The items of groups do not enter the order
    // themselves. A hidden group has no entry, and neither has what is in it, so nothing is left
    // waiting there.
    for (std::uint32_t open = 0; open != 0 || groups[0].count > 0;) {
        GroupState& group = groups[open];
        if (group.count == 0) {
            open = group.outer;
            continue;
        }
        --group.count;
        const std::uint32_t number = dealt[group.first++];
        if (items[number].opens) open = items[number].opens;
        else order.push_back(number);
    }
}

inline void DrawList::Dip(Painter& painter, const Item& item, const Style& style) const {
    const Drawable& drawable = *item.drawable;
    const bool overlay = groups[item.group].overlay;
    Painter::Brush& brush = painter.brush;
    brush.placement = &item.object->placed;
    brush.material = style.material ? style.material : drawable.material.get();
    brush.values = drawable.values.Empty() ? nullptr : &drawable.values;
    brush.clip = item.clip;
    brush.color = drawable.color;
    brush.opacity = opacities[item.opacity].alpha;
    brush.pixelsPerUnit = overlay ? 1 : style.pixelsPerUnit;
    brush.audience = overlay ? overlayAudience : item.object->layer.index;
    brush.mask = 0;
}

[[gnu::always_inline]] static inline void DrawGuarded(const Drawable& drawable, Painter& painter) {
    painter.Begin();
    try {
        drawable.Draw(painter);
    } catch (...) {
        LogFailure(std::current_exception(), drawable.object->Path());
    }
}

// Most of what is seen is a sprite as it is, and is quicker written without a painter.
inline bool DrawList::PaintedAsPlainSprite(Painting& painting, const Item& item, const Style& style) const {
    // False means that nothing was written and the caller must draw the item the usual way, so the
    // checks stand before the first change to the painting. Opacity 0 is a number here, not an
    // alpha: no Opacity lies above.
    if (!item.isSprite || style.material || item.opacity != 0 || groups[item.group].overlay) return false;
    const auto& renderer = static_cast<const SpriteRenderer&>(*item.drawable);
    if (!renderer.IsPlain()) return false;
    const Sprite& sprite = renderer.sprite;
    const Picture& picture = *sprite.Source();
    const Placement& placed = item.object->placed;
    const Coverage coverage = CoverageOf(sprite, placed, AreaOf(sprite.Bounds()), 1, style.pixelsPerUnit);
    if (coverage.onScreen > largeArea) return false;
    painting.Cover(picture, coverage);
    Painting::Piece& piece = painting.BeginPiece(picture.packing.texture, item.clip, item.object->layer.index);
    piece.count = 1;
    WriteQuad(painting.NextQuad(), placed, sprite.Bounds(), OnPage(picture, sprite.Part()), ~0u, {});
    return true;
}

// In the order of the tree, which is about that of memory: in the order of drawing it takes twice as long.
void DrawList::Paint(Painting& painting, const Style& style) {
    Inherit();
    Painter painter(painting);
    stencils.reset();
    maskSets.clear();
    entries.resize(items.size());
    // One more than there are items: the pieces of item n run from firstPieces[n] up to
    // firstPieces[n + 1]. The number is noted before an item can be passed over, so such an item
    // has an empty range.
    firstPieces.resize(items.size() + 1);
    std::size_t shown = 0;
    for (std::uint32_t next = 0; const Item& item : items) {
        const std::uint32_t number = next++;
        firstPieces[number] = std::uint32_t(painting.pieces.size());
        if (!Shown(item)) continue;
        entries[shown++] = EntryOf(item, number);
        painting.drawable = number + 1;
        if (!item.draws || PaintedAsPlainSprite(painting, item, style)) continue;
        Dip(painter, item, style);
        if (item.drawable->masked != Masked::No || item.drawable->material) [[unlikely]] {
            const auto mask = MaskOf(item);
            if (!mask) continue;
            painter.brush.mask = *mask;
        }
        if (painter.brush.color.a * painter.brush.opacity > 0) DrawGuarded(*item.drawable, painter);
    }
    firstPieces.back() = std::uint32_t(painting.pieces.size());
    entries.resize(shown);
    SortEntries();

    painting.sequence.resize(painting.pieces.size());
    std::uint32_t* next = painting.sequence.data();
    for (const std::uint32_t number : order)
        for (std::uint32_t piece = firstPieces[number]; piece < firstPieces[number + 1]; ++piece) *next++ = piece;
    PaintMasks(painter, painting, style);
}

// A mask in a group acts within it; there an inner group counts as one drawable.
bool DrawList::InRange(const Item& item, const Item& mask) const {
    const Drawable* level = item.drawable;
    // Climbs from the item's group to the mask's, so `level` ends as the item itself or as the
    // group around it that lies directly beside the mask. If the climb reaches 0 first, the item
    // is outside the mask's group.
    for (std::uint32_t group = item.group; group != mask.group; group = groups[group].outer) {
        if (group == 0) return false;
        level = groups[group].group;
    }
    return static_cast<const SpriteMask*>(mask.drawable)->Reaches(*level);
}

void DrawList::FindStencils(int number) {
    if (!stencils) {
        stencils.emplace();
        for (std::uint32_t one = 0; one < items.size(); ++one)
            if (StencilUseOf(*items[one].drawable) == StencilUse::Marks && Shown(items[one])) stencils->push_back(one);
    }
    for (const std::uint32_t one : *stencils)
        if (items[one].drawable->material->stencil == number) acting.push_back(one);
}

// Each set of masks that acts on something gets a number. None if nothing of the item can be seen.
std::optional<std::uint8_t> DrawList::MaskOf(const Item& item) {
    const StencilUse use = StencilUseOf(*item.drawable);
    if (use == StencilUse::Marks) return std::nullopt;
    if (use == StencilUse::None && item.drawable->masked == Masked::No) return 0;

    acting.clear();
    if (use != StencilUse::None) FindStencils(item.drawable->material->stencil);
    else
        for (const std::uint32_t mask : masks)
            if (Shown(items[mask]) && InRange(item, items[mask])) acting.push_back(mask);

    const bool inside = use == StencilUse::None ? item.drawable->masked == Masked::Inside : use == StencilUse::Inside;
    // Masks are collected in the order of the items, so equal sets are equal lists and share a
    // number.
    const auto set = std::size_t(std::ranges::find(maskSets, acting) - maskSets.begin());
    // With nothing acting, what shows inside masks is unseen and what shows outside them is seen
    // whole. The same is done once the numbers below outsideOfMask are used up.
    if (acting.empty() || set + 1 >= outsideOfMask) return inside ? std::nullopt : std::optional<std::uint8_t>(0);
    if (set == maskSets.size()) maskSets.push_back(acting);
    return std::uint8_t(set + 1 + (inside ? 0 : outsideOfMask));
}

// Each set has one colour channel of a page.
void DrawList::PaintMasks(Painter& painter, Painting& painting, const Style& style) {
    for (std::size_t set = 0; set < maskSets.size(); ++set) {
        if (set % masksPerPage == 0) painting.maskPages.emplace_back();
        auto piece = std::uint32_t(painting.pieces.size());
        for (const std::uint32_t mask : maskSets[set]) {
            Dip(painter, items[mask], style);
            painter.brush.maskChannel = std::uint8_t(set % masksPerPage + 1);
            DrawGuarded(*items[mask].drawable, painter);
        }
        while (piece < painting.pieces.size()) painting.maskPages.back().push_back(piece++);
    }
}

bool DrawList::Shows(const View& view, const Item& item) const {
    if (view.overlay != groups[item.group].overlay) return false;
    return view.overlay || (view.layers.Has(item.object->layer) && view.InFront(item.object->placed.z));
}

bool DrawList::Hits(const View& view, const Item& item, Vector screenPoint) const {
    if (!item.drawable->Running() || !Shows(view, item)) return false;
    const Placement& placed = item.object->placed;
    // The point is taken at the item's depth, since under perspective one pixel means another
    // world point at another depth.
    const Vector at = placed.Inside(view.ScreenToWorld(screenPoint, placed.z));
    return item.drawable->Contains(at) && view.Seen(item.clip).Contains(screenPoint);
}

}
