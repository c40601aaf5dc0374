/*
 * Moves a row of slots sideways under one container and lends a small pool of item objects to the
 * slots near the view. Initialize builds pool and slots and sets the limits; after that, Update
 * reads the fingers, moves the strip and then works out sizes and focus from the new positions.
 * Movement goes through MoveBy, which hands the items round again at once, so slots and items stay
 * in step. World x = 0 counts as the middle for the focus and for the scroll limits.
 */
#include "app/ui/world/HorizontalScrollList.h"
#include "app/ui/world/Viewport.h"
#include "engine/base/Approach.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/Input.h"

using namespace engine;

namespace app {

static constexpr float tapReach = 3.1f;                        // units round a slot
static constexpr float dragDistance = 20;                      // pixels
// The share that is left after one second. After half a second it is the square root, about 0.082,
// so 10 units a second become 0.82.
static constexpr float speedKept = 0.0067f, leastSpeed = 0.6f; // in a second
static constexpr float focusGrowth = 0.2f;
static constexpr float appearSeconds = 0.5f, secondsBetweenAppearances = 0.1f;

// The item may come from another slot, so its place and size are set anew. It stays at scale 1
// because UpdateFocus scales the slot.
void HorizontalScrollListContainer::AttachItem(Object& item) {
    Item = item;
    item.SetParent(*object, Object::Keep::Local);
    item.position = {0, 0.5f};
    item.scale = {1, 1};
    item.SetActive(true);
}

// The item stays a child of this slot, inactive, until AttachItem gives it a new parent.
Ref<Object> HorizontalScrollListContainer::DetachItem() {
    if (Item) Item->SetActive(false);
    return std::exchange(Item, nullptr);
}

void HorizontalScrollList::Settings(SettingList& list) {
    list("_container", _container)("_appearCurve", _appearCurve);
}

void HorizontalScrollList::Initialize(Setup chosen) {
    // Checked before Cleanup, so a refused camera leaves the present strip as it was.
    if (chosen.camera->fieldOfView > 0)
        throw std::logic_error("HorizontalScrollList requires a camera with Orthographic projection");
    Cleanup();
    setup = std::move(chosen);
    MakePoolAndSlots();
    // Without items there is no slot to scroll to, and std::clamp must not get an upper bound of
    // -1. Input stays off, as Cleanup left it.
    if (_itemContainers.empty()) return;

    const float distance = setup.itemDistance * Viewport::scale, width = setup.camera->WorldBounds().Size().x;
    // With 20 items, a distance of 7 and scale 1, the container may go from -133 to 0. With an
    // xOffset of 2 and a view 20 wide, the upper limit is 3.5 - 10 + 2 = -4.5, which leaves 2
    // units free at the left edge.
    _scrollMin = -distance * float(setup.itemCount - 1);
    _scrollMax = setup.xOffset == 0 ? 0 : distance / 2 - width / 2 + setup.xOffset;
    const Object& first = *_itemContainers[std::clamp(setup.defaultScrollIndex, 0, setup.itemCount - 1)]->object;
    // The way is measured from where the slot is now, so it doesn't matter where an earlier strip
    // left the container. Without an xOffset the slot stops left of the middle, 2.45 units for a
    // distance of 7.
    MoveBy(-first.WorldPosition().x - (setup.xOffset == 0 ? 0.35f * setup.itemDistance : 0));
    age = 0;
    SetInputEnabled(true);
    // Gives the slots the sizes of age 0 before the next Update, and reports the first focus from
    // within Initialize.
    UpdateFocus();
}

void HorizontalScrollList::MakePoolAndSlots() {
    const float width = setup.camera->WorldBounds().Size().x, distance = setup.itemDistance * std::min(Viewport::scale, 1.f);
    // A view 20 wide with a distance of 7 needs 3 items, and 2 more cover the edges. A distance of
    // 0, as before the first Viewport adjustment, would divide by zero, so the width stands in for
    // it.
    itemObjects = std::size_t(std::ceil(width / (distance > 0 ? distance : width))) + 2;
    for (std::size_t i = 0; i < itemObjects; ++i) {
        Object& item = object->Add(setup.itemTemplate);
        item.name = Format("MapItem_{0}", i);
        item.SetActive(false);
        _itemsPool.push_back(item);
    }
    for (int i = 0; i < setup.itemCount; ++i) {
        // The slot lies half a unit low and its item half a unit high, so a growing slot lifts its
        // item from that lower point: by 0.1 at scale 1.2.
        Object& slot = _container->Add(Format("MapItemContainer{0}", i), {setup.itemDistance * float(i), -0.5f});
        _itemContainers.push_back(slot.Add<HorizontalScrollListContainer>());
    }
}

void HorizontalScrollList::SetInputEnabled(bool on) {
    _inputEnabled = on;
    // A finger that is held now loses the strip for good, since ReadFinger takes hold only of one
    // that has just begun.
    if (!on) fingerId.reset();
}

void HorizontalScrollList::Cleanup() {
    // The pool holds just the idle items. Those in use hang below their slots.
    for (const Ref<Object>& item : std::exchange(_itemsPool, {})) item->Destroy();
    for (const auto& slot : std::exchange(_itemContainers, {})) slot->object->Destroy();
    SetInputEnabled(false);
    speed = 0;
}

void HorizontalScrollList::Update() {
    // Asked again for each finger, because a callback for one finger may switch the input off.
    for (const Finger& finger : Engine::Current().Get<Input>().Fingers())
        if (_inputEnabled) ReadFinger(finger);
    // Also catches a callback that has just called Cleanup, and a strip that was never initialized
    // and has no camera yet.
    if (_itemContainers.empty()) return;
    age += FrameTime();
    Glide();
    UpdateFocus();
}

void HorizontalScrollList::ReadFinger(const Finger& finger) {
    // The callback is taken by value, so it outlives a call of Initialize or Cleanup that it makes
    // itself.
    const auto tell = [&](std::function<void(Object&)> callback) {
        if (const Ref<Object> item = ItemUnder(finger.at); item && callback) callback(*item);
    };
    if (!fingerId && finger.phase == FingerPhase::Began) {
        fingerId = finger.id;
        pressedAt = fingerAt = finger.at;
        _dragPosition = setup.camera->ScreenToWorld(finger.at).x;
        _didDrag = false;
        speed = 0;
        return tell(setup.onItemPointerDown);
    }
    if (fingerId != finger.id) return;
    fingerAt = finger.at;
    // Once set, this stays until the next press, so a finger that returns to its start is no tap.
    // Moving by (12, 16) is exactly 20 pixels and still counts as one.
    _didDrag |= Distance(pressedAt, fingerAt) > dragDistance;
    if (finger.Down()) return;
    fingerId.reset();
    // A cancelled finger lets go of the strip too, but taps nothing.
    if (!_didDrag && finger.phase == FingerPhase::Ended) tell(setup.onItemTap);
}

void HorizontalScrollList::Glide() {
    const float seconds = FrameTime();
    // The speed below is a distance divided by this time.
    if (seconds == 0) return;
    if (fingerId) {
        // Until the finger counts as dragging, the strip stands still. _dragPosition remains at
        // the press meanwhile, so the strip then catches up those first pixels.
        if (!_didDrag) return;
        const float before = _dragPosition;
        _dragPosition = SmoothDamp(before, setup.camera->ScreenToWorld(fingerAt).x, _clampVelocity, 0.01f, seconds);
        MoveBy(_dragPosition - before);
        speed = (_dragPosition - before) / seconds;
    } else if (OvershootLeft() || OvershootRight()) {
        MoveBy(SmoothDamp(X(), OvershootRight() ? _scrollMin : _scrollMax, _clampVelocity, 0.3f, seconds) - X());
        // Otherwise the old glide would go on once the strip is back within its limits.
        speed = 0;
    } else if (std::abs(speed) >= leastSpeed) {
        MoveBy(speed * seconds);
        // The power makes the braking independent of the frame rate: two frames of 0.01 seconds
        // slow the strip as much as one of 0.02.
        speed *= std::pow(speedKept, seconds);
    }
}

void HorizontalScrollList::MoveBy(float distance) {
    _container->SetWorldPosition(_container->WorldPosition() + Vector{distance, 0});
    Recycle();
}

// The items go to the slots from the first one that is not well beyond the left edge.
void HorizontalScrollList::Recycle() {
    const float edge = setup.camera->WorldBounds().min.x - setup.itemDistance * Viewport::scale;
    // Counting gives the first index only because the slots stand in rising order of x. With the
    // edge at -17, slots at -24, -17 and -10 give 2.
    const std::size_t first =
        std::ranges::count_if(_itemContainers, [&](const auto& slot) { return slot->object->WorldPosition().x <= edge; });
    const std::size_t end = std::min(first + itemObjects, _itemContainers.size());
    // Items are taken back before others are handed out. At most itemObjects slots are then
    // served, so the pool can't run dry in the loop below.
    for (std::size_t i = 0; i < _itemContainers.size(); ++i)
        if ((i < first || i >= end) && _itemContainers[i]->Item) _itemsPool.push_back(_itemContainers[i]->DetachItem());
    for (std::size_t i = first; i < end; ++i) {
        // A slot that keeps its item isn't configured again.
        if (_itemContainers[i]->Item) continue;
        _itemContainers[i]->AttachItem(*_itemsPool.back());
        _itemsPool.pop_back();
        if (setup.configureItem) setup.configureItem(*_itemContainers[i]->Item, int(i));
    }
}

void HorizontalScrollList::UpdateFocus() {
    const float zone = setup.itemDistance * Viewport::scale / 2;
    Ref<Object> focused;
    for (float delay = 0; const auto& slot : _itemContainers) {
        // With a distance of 7 and scale 1 the zone is 3.5, so a slot at 1.75 has a nearness of
        // 0.5 and grows to 1.1. Neighbours are two zones apart, so no two slots are near at once.
        const float nearness = std::max(1 - std::abs(slot->object->WorldPosition().x) / zone, 0.f);
        // The fourth slot waits 0.3 seconds, so at an age of 0.55 it is halfway through its
        // appearance.
        const float appeared = std::clamp((age - delay) / appearSeconds, 0.f, 1.f);
        slot->object->scale =
            Vector::Both((1 + focusGrowth * nearness) * (_appearCurve.keys.empty() ? appeared : _appearCurve.At(appeared)));
        if (nearness > 0) focused = slot->Item;
        delay += secondsBetweenAppearances;
    }
    // Between two slots the last focus stands, and coming back to the same item tells nobody.
    if (!focused || focused == _currentFocusItem) return;
    const bool first = !std::exchange(_currentFocusItem, focused);
    if (setup.onItemFocus) setup.onItemFocus(*focused, first);
}

Ref<Object> HorizontalScrollList::ItemUnder(Vector screenPoint) const {
    const Vector at = setup.camera->ScreenToWorld(screenPoint);
    // Left of this limit nothing is hit, even where an item lies.
    if (at.x < (setup.camera->WorldBounds().min.x + setup.xOffset) / Viewport::scale) return nullptr;
    const Vector reach = Vector::Both(2 * tapReach * Viewport::scale);
    for (const auto& slot : _itemContainers)
        if (slot->Item && Box::Around(slot->object->WorldPosition(), reach).Contains(at)) return slot->Item;
    return nullptr;
}

}
