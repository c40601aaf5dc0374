/*
 * Puts one bubble into each slot, then answers their events. One list holds the bubbles from
 * lowest to topmost: it sets the drawing order, and a drop searches it from the end. Layouts are
 * drawn by chance from a grid and ranked, for which Spawn must have run. Update gives the bubbles
 * the present bounds and touch room and lights the empty slot that a finger points to.
 */
#include "games/balance/level/BubblesController.h"
#include "common/scene/Chance.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;

namespace balance {

static constexpr float jitter = 0.1f, clearance = 0.7f, elbowRoom = 1.9f, fingerReach = 1.6f;
static constexpr int layoutsToTry = 60;

static float Room(Vector at, std::span<const Vector> others) {
    float room = elbowRoom;
    for (const Vector other : others) room = std::min(room, Distance(other, at));
    return room;
}

// Comparing a point only with those before it still covers each pair once. Fewer than two points
// give elbowRoom.
static float LeastRoom(std::span<const Vector> points) {
    float least = elbowRoom;
    for (std::size_t i = 1; i < points.size(); ++i) least = std::min(least, Room(points[i], points.first(i)));
    return least;
}

void BubblesController::Settings(SettingList& list) {
    list("bubble", bubbleTemplate)("lowestOrder", lowestOrder);
    list("padding", padding)("mostSize", mostSize)("spawnGridStep", spawnGridStep)("scatteringTime", scatteringTime);
}

// Slot i takes ObjectInfos[i], so a platform needs at least as many infos as slots.
void BubblesController::Spawn(const std::vector<Ref<Platform>>& ofLevel) {
    platforms = ofLevel;
    for (const Ref<Platform>& platform : platforms)
        for (std::size_t i = 0; i < platform->slots.size(); ++i) Add(platform->info.ObjectInfos[i], *platform->slots[i]);
}

void BubblesController::Add(const ObjectInfo& content, Slot& slot) {
    Bubble& bubble = object->Add(bubbleTemplate);
    bubble.bounds = Bounds();
    bubble.SetContent(content);
    // After SetContent, which would set the bubble back to its own scale.
    bubble.ForcePinToSlot(slot);
    bubble.StartDragging.Subscribe(*this, [&] { Restack(bubble, true); });
    bubble.Pinned.Subscribe(*this, [&](Slot&) { Restack(bubble, false); });
    bubble.dropped.Subscribe(*this, [&](Vector at) { Drop(bubble, at); });
    slots.push_back(slot);
    Restack(bubble, true);
}

// Also how a new bubble enters the list. It reorders bubbles, so it must not run inside a loop
// over them.
void BubblesController::Restack(Bubble& bubble, bool onTop) {
    std::erase(bubbles, Ref(bubble));
    bubbles.insert(onTop ? bubbles.end() : bubbles.begin(), bubble);
    int order = lowestOrder;
    for (const Ref<Bubble>& one : bubbles) one->object->Get<Group>().order = order++;
}

Box BubblesController::Bounds() const {
    // A view 10 wide with padding 1 leaves 8; one 20 wide leaves 18, which is cut to mostSize.
    const Vector size = Camera::Main()->WorldBounds().Size() - padding * 2;
    return Box::Around(object->WorldPosition(), {std::clamp(size.x, 0.f, mostSize.x), std::clamp(size.y, 0.f, mostSize.y)});
}

// The roomiest of several layouts.
std::vector<Vector> BubblesController::SpawnPoints() const {
    std::vector<Vector> roomiest = AnyLayout();
    for (int i = 1; i < layoutsToTry; ++i)
        if (std::vector<Vector> other = AnyLayout(); LeastRoom(other) > LeastRoom(roomiest)) roomiest = std::move(other);
    return roomiest;
}

// A point for each bubble, by chance. As far as there is room it hides no sign or slot, none touches another, and light ones
// go up and heavy ones down.
std::vector<Vector> BubblesController::AnyLayout() const {
    const Box bounds = Bounds();
    // A field of 11.8 by 8.6 with step 1.6 has 7 by 5 cells and so 8 by 6 points. The least is 3
    // by 3. The bubbles must not outnumber the points, as each uses one up.
    const Vector cells{std::max(std::floor(bounds.Size().x / spawnGridStep), 2.f),
                       std::max(std::floor(bounds.Size().y / spawnGridStep), 2.f)};
    std::vector<Vector> points;
    for (float row = 0; row <= cells.y; ++row)
        for (float column = 0; column <= cells.x; ++column)
            points.push_back(bounds.min + bounds.Size() * Vector{column, row} / cells);
    // min_element takes the first of equals, so this order settles ties by chance.
    Shuffle(points);
    std::vector<Box> reaches;
    for (const Ref<Platform>& platform : platforms) reaches.push_back(platform->Reach());

    std::vector<Vector> taken;
    for (const Ref<Bubble>& bubble : bubbles) {
        const auto best = std::ranges::min_element(points, {}, [&](Vector at) {
            const auto hides = [&](const Box& reach) { return reach.Overlaps(Box::Around(at, Vector::Both(2 * clearance))); };
            const float room = Room(at, taken);
            // Compared from left to right, false before true: hiding a platform is worst, then a
            // neighbour nearer than 1.4, then the wrong half, and last comes the room. A point in
            // the wrong half with room 1.5 beats one in the right half with 1.2.
            return std::tuple(std::ranges::any_of(reaches, hides), room < 2 * clearance,
                              (at.y < bounds.Centre().y) != (bubble->content.Weight < 0), -room);
        });
        const Vector near = common::GetRandomPositionAround(*best, jitter);
        // Grid points lie on the border too, where the jitter may lead outside.
        taken.push_back(bounds.Contains(near) ? near : *best);
        points.erase(best);
    }
    return taken;
}

void BubblesController::ForceSetBubblesToRandomPositions() {
    const std::vector<Vector> points = SpawnPoints();
    for (std::size_t i = 0; i < bubbles.size(); ++i) {
        // Without this, FloatAt would find the slot still filled and raise Unpinned.
        bubbles[i]->ForceUnpin();
        bubbles[i]->FloatAt(points[i]);
    }
}

void BubblesController::ScatterAllBubbles() {
    const std::vector<Vector> points = SpawnPoints();
    for (std::size_t i = 0; i < bubbles.size(); ++i) {
        bubbles[i]->ForceUnpin();
        // points[i] was chosen for bubbles[i], by its weight, so the two lists must keep the same
        // order.
        bubbles[i]->FlyTo(points[i], scatteringTime);
    }
}

// The one there, or else the nearest free one that a small finger may have meant.
Ref<Slot> BubblesController::SlotAt(Vector at) const {
    // This may answer a filled slot; only the second search leaves those out.
    const auto found = std::ranges::find_if(slots, [&](const Ref<Slot>& slot) { return slot->Covers(at); });
    if (found != slots.end()) return *found;
    std::vector<Ref<Slot>> free = slots;
    std::erase_if(free, [](const Ref<Slot>& slot) { return slot->PinnedBubble || slot->PinningBubble; });
    return shared::Nearest(free, at, fingerReach);
}

// The two change places if there is a bubble; one that another finger holds is not there. A bubble that floats over an empty
// slot does not bar it, not even to itself; but a tap takes a pinned one out.
void BubblesController::Drop(Bubble& bubble, Vector at) {
    const Vector from = bubble.object->WorldPosition();
    const auto under =
        std::find_if(bubbles.rbegin(), bubbles.rend(), [&](auto& one) { return one->Covers(at) && !one->Finger(); });
    Ref<Bubble> other = under == bubbles.rend() ? nullptr : *under;
    Ref<Slot> slot = other && other->PinnedSlot() ? other->PinnedSlot() : SlotAt(at);
    if (slot && !other) other = slot->PinnedBubble;
    // Here a floating bubble lies over a filled slot: the swap is with the floating one, and the
    // pinned one stays.
    if (slot && slot->PinnedBubble && slot->PinnedBubble != other) slot = nullptr;

    if (other == Ref(bubble)) return slot && !bubble.WasPinned() ? bubble.StartPinTo(*slot) : bubble.FloatAt(from);
    if (!slot) bubble.FlyTo(other ? other->object->WorldPosition() : at);
    // Before StartPinTo, because this flight is what empties a filled slot.
    if (other) other->FlyTo(from);
    if (slot) bubble.StartPinTo(*slot);
}

void BubblesController::Update() {
    const Box bounds = Bounds(); // the window may change its shape
    for (const Ref<Bubble>& bubble : bubbles) {
        bubble->bounds = bounds;
        bubble->ComeBackIntoView();
        // The bubble itself is left out, or its room would be 0.
        std::vector<Vector> others;
        for (const Ref<Bubble>& other : bubbles)
            if (other != bubble) others.push_back(other->object->WorldPosition());
        bubble->SetRoom(Room(bubble->object->WorldPosition(), others));
    }
    for (const Ref<Slot>& slot : slots) {
        // The same search as for a drop; it answers one slot at most, so a finger never lights
        // two.
        const auto pullsHere = [&](const Ref<Bubble>& bubble) { return bubble->Finger() && SlotAt(*bubble->Finger()) == slot; };
        slot->SetHovered(!slot->PinnedBubble && std::ranges::any_of(bubbles, pullsHere));
    }
}

}
