/*
 * Runs one level from spawning its row to fading it out. Play builds slots, links and stars, lets
 * the flowing stars go in a task beside it, and waits on `solved`. Meanwhile the stars' own events
 * drive the rest: a pin that leaves no slot free leads to Judge, which locks or unpins the stars
 * and completes `solved` once they are all right. Play then lights the row and clears it; it
 * expects the lists to be empty when it starts.
 */
#include "games/ordering/sky/Constellation.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace ordering {

namespace {

const std::string holdSound = "fx_sfx14", pinSound = "fx_insert_star";
constexpr int lowestFlowingOrder = 50;

template <class T, class Suits> Ref<T> First(const std::vector<Ref<T>>& all, Suits suits) {
    const auto found = std::ranges::find_if(all, [&](const Ref<T>& one) { return suits(*one); });
    return found == all.end() ? nullptr : *found;
}

}

void Constellation::Settings(SettingList& list) {
    list("slot", slotTemplate)("star", starTemplate)("link", linkTemplate)("innerBounds", band.inner)("outerBounds", band.outer);
    list("columns", columns)("rows", rows)("cell", cell)("gapBetweenStars", gapBetweenStars);
    list("unpinDelay", unpinDelay)("highlightDelay", highlightDelay)("finishDelay", finishDelay)("respawnDelay", respawnDelay);
}

Task<> Constellation::Play(StarInfos infos) {
    solved = {};
    topOrder = lowestFlowingOrder;
    SpawnSlots(infos);
    for (const Ref<Slot>& slot : slots) SpawnStar(*slot);
    Sounds::Of(*this).Play(pinSound);
    object->Get<Opacity>().alpha = 0;
    Fade(1);
    const Task<> release = ReleaseFlowingStars();

    co_await solved;
    // If stars left at once, the row can be solved before unpinDelay is over. Stopped here, the
    // release cannot raise LevelStarted during the finish.
    release.Stop();
    StartHighlight.Raise();
    for (std::size_t i = 0; i < slots.size(); ++i) {
        slots[i]->star->HighlightStar();
        co_await Seconds(highlightDelay);
    }
    co_await Seconds(finishDelay);
    co_await Fade(0);
    Clear();
}

Tween Constellation::Fade(float alpha) {
    return Animate(*this, object->Get<Opacity>().alpha, alpha, respawnDelay);
}

void Constellation::Clear() {
    // Tasks and tweens end first, since they use the children destroyed next. A star may still be
    // in hand, so the held count and its sound are reset below too.
    EndWaitingTasks();
    StopTweens();
    object->DestroyChildren();
    slots.clear();
    stars.clear();
    links.clear();
    heldCount = 0;
    Sounds::Of(*this).Stop(holdSound);
}

// Centred, each at a height of its own. A row that is too long is pushed together.
void Constellation::SpawnSlots(const StarInfos& infos) {
    int width = 0;
    for (const SyntaxStarInfo& info : infos) width += gapBetweenStars + info.Size;
    // Five stars of size 5 take 5 * (4 + 5) = 45 columns, and 36 / 45 narrows each column to 0.8
    // of its width. Up to 36 columns keep the full width.
    const float columnWidth = cell.x * std::min(1.f, float(columns) / float(width));
    float column = -float(width) / 2;
    int row = RandomInteger(0, rows);
    for (const SyntaxStarInfo& info : infos) {
        const float span = float(gapBetweenStars + info.Size);
        Slot& slot =
            object->Add(slotTemplate, Vector{(column + span / 2) * columnWidth, (float(row) - float(rows - 1) / 2) * cell.y});
        // Set before the link is checked below, as CheckInitially reads it.
        slot.info = info;
        if (!slots.empty()) {
            links.push_back(object->Add(linkTemplate));
            links.back()->Join(*slots.back(), slot);
            links.back()->CheckInitially();
        }
        slots.push_back(slot);
        column += span;
        // A step of 1 or more wraps round to another row: from row 2 of 3, a step of 1 leads to
        // row 0.
        row = (row + RandomInteger(1, rows)) % rows;
    }
}

void Constellation::SpawnStar(Slot& slot) {
    Star& star = object->Add(starTemplate);
    star.Init(slot, slots, band);
    stars.push_back(star);
    if (star.info.IsFlowing) star.object->Get<Group>().order = topOrder++;
    star.taken.Subscribe(*this, [&] {
        star.object->Get<Group>().order = topOrder++;
        // A count, not a flag, so that with several stars held the sound stops only with the last.
        ++heldCount;
        Sounds::Of(*this).Play(holdSound);
        StarTouched.Raise(star);
    });
    star.letGo.Subscribe(*this, [this] {
        if (--heldCount == 0) Sounds::Of(*this).Stop(holdSound);
    });
    star.pinned.Subscribe(*this, [&] {
        Sounds::Of(*this).Play(pinSound);
        StarPinned.Raise(star);
        if (!FreeSlot()) Judge(star);
    });
}

Task<> Constellation::ReleaseFlowingStars() {
    for (const Ref<Star>& star : stars)
        if (star->info.IsFlowing && star->info.InstantUnpin) star->InstantUnpin();
    // True if no star left at once, so the row stands complete for unpinDelay. While it is set,
    // Judge does not complete the level.
    shownSolved = !FreeSlot();
    co_await Seconds(unpinDelay);
    if (std::exchange(shownSolved, false)) {
        for (const Ref<Star>& star : stars)
            if (star->info.IsFlowing) star->Unpin();
        for (const Ref<Link>& link : links) link->CheckInitially();
    }
    LevelStarted.Raise();
}

void Constellation::Judge(const Star& last) {
    // Read before the loop, since Unpin takes a wrong star off its slot. If the last star is right
    // but an earlier one is wrong, the earlier one flies out and a slot is free again, so neither
    // a mistake nor a solution is reported.
    const bool lastWasRight = last.IsInRightSlot();
    RowFilled.Raise();
    for (const Ref<Star>& star : stars) {
        if (star->IsInRightSlot()) star->SetLocked(true);
        else star->Unpin();
    }
    for (const Ref<Link>& link : links) link->Check();
    if (!lastWasRight) CompleteWithMistake.Raise();
    else if (!FreeSlot() && !shownSolved) Completion(solved).Complete();
}

Ref<Star> Constellation::LooseStar() const {
    return First(stars, [](const Star& star) { return !star.slot; });
}

Ref<Slot> Constellation::FreeSlot() const {
    return First(slots, [](const Slot& slot) { return !slot.star; });
}

Ref<Slot> Constellation::FreeSlotFor(const Star& star) const {
    return First(slots, [&](const Slot& slot) { return !slot.star && star.info.FitsSlotOf(slot.info); });
}

// A star pinned in a wrong slot counts too, not only a loose one.
Ref<Star> Constellation::RightStarFor(const Slot& slot) const {
    return First(stars, [&](const Star& star) { return !star.IsInRightSlot() && star.info.FitsSlotOf(slot.info); });
}

}
