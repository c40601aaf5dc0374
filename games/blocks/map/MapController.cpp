/*
 * Sets up the map from a progress record, moves the hero along it and turns taps into a chosen
 * level. EnterMap gives the slots their states, puts fog and camera in place, then either places
 * the hero or starts GoOnFrom, which strings Jump calls together. `heroSlot` carries his place
 * from one entry to the next, and Choose hands out the completion that OnTap fulfils. Created has
 * to fill `slots` before the rest can work.
 */
#include "games/blocks/map/MapController.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/blocks/map/MapSlot.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/touch/CameraPan.h"

using namespace engine;
using shared::Sounds;
using enum blocks::CatalogSlotState;

namespace blocks {

void MapController::Settings(SettingList& list) {
    list("pan", pan)("delimiter", delimiter)("hero", hero)("unveilFog", unveilFog);
    list("fogSeen", fogSeen)("jumpTime", jumpTime)("jumpHeight", jumpHeight);
}

void MapController::Created() {
    slots = object->FindAllBelow<MapSlot>(Search::All);
    pan->tapped.Subscribe(*this, &MapController::OnTap);
}

MapSegment& MapController::SegmentOf(int index) const {
    return *Slot(index).object->FindAbove<MapSegment>();
}

void MapController::SetScenery(const Template<>& now) {
    if (scenery) scenery->Destroy();
    scenery = object->Add(now);
}

void MapController::EnterMap(const UserProgressDifficultyData& record, int levelCount, bool animate) {
    // With 10 levels, at least as many slots and a MaxLevelIdx of 3, `last` is 9 and `reached` is
    // 3: slots 0 to 3 are completed, 4 is open, 5 to 9 are locked, and later ones are hidden. A
    // new record has -1, which opens slot 0.
    const int last = std::clamp(levelCount, 1, int(slots.size())) - 1, reached = std::min(record.MaxLevelIdx, last);
    for (int i = 0; i < int(slots.size()); ++i) {
        slots[i]->object->SetActive(i <= last);
        for (const Ref<MapJumpObject>& jump : slots[i]->jumps) jump->object->SetActive(i < last);
        if (i <= last) slots[i]->UpdateState(i <= reached ? Completed : i == reached + 1 ? Opened : Locked);
    }
    delimiter->position = SegmentOf(std::min(reached + 1, last)).DelimiterPosition();
    pan->limits.max.x = delimiter->position.x + fogSeen;
    pan->GlideTo(SegmentOf(std::clamp(record.LastCompletedLevelIdx, 0, last)).object->position, 0).Complete();

    if (!animate) PlaceHero(heroSlot);
    else if (reached == last) PlaceHero(last);
    else if (record.LastCompletedLevelIdx < 0) PlaceHero(0);
    else if (record.LastCompletedLevelIdx != reached) PlaceHero(std::nullopt);
    else {
        // Here `reached` is below `last`, so there is a next slot to jump to.
        PlaceHero(reached);
        StartRoutine(GoOnFrom(reached));
    }
}

void MapController::PlaceHero(std::optional<int> slot) {
    // A walk under way is stopped first, or it would go on moving him from his new place.
    StopRoutines();
    StopTweens();
    hero->object->StopTweens();
    heroSlot = slot;
    hero->shown = slot.has_value();
    hero->Loop("Map-Idle");
    if (slot) hero->object->position = Slot(*slot).HeroPlace();
}

Task<> MapController::GoOnFrom(int slot) {
    // Set before the first jump, so that an entry without `animate` puts him at his goal even if
    // he was still on the way.
    heroSlot = slot + 1;
    const bool newSegment = &SegmentOf(slot) != &SegmentOf(slot + 1);
    if (newSegment) {
        object->Add(unveilFog, SegmentOf(slot).DelimiterPosition());
        Sounds::Of(*this).Play("wind");
        CallAfter(*this, 1.5f, [this, slot] { pan->GlideTo(SegmentOf(slot + 1).object->position, 2); });
    }
    co_await Seconds(newSegment ? 2 : 0.5);
    for (const Ref<MapJumpObject>& stop : Slot(slot).jumps) {
        co_await Jump(stop->Landing());
        stop->Bounce();
    }
    co_await Jump(Slot(slot + 1).HeroPlace());
    hero->Queue("Map-Idle", {.loop = true});
}

// He crouches for the first quarter of it.
Task<> MapController::Jump(Vector to) {
    hero->Play("Map-jump");
    co_await Seconds(jumpTime / 4);
    Sounds::Of(*this).Play("hop");
    co_await hero->object->JumpTo(to, jumpHeight, jumpTime * 3 / 4);
}

Task<int> MapController::Choose() {
    // A fresh completion, so that a tap from before this call does not count.
    return choice = {};
}

void MapController::OnTap(Vector point) {
    for (int i = 0; i < int(slots.size()); ++i) {
        if (!slots[i]->object->Active() || !slots[i]->Covers(point)) continue;
        if (slots[i]->State() != Locked) return choice.Complete(i);
        // The loop goes on from here, so an unlocked house that overlaps this one can still be
        // chosen.
        slots[i]->PlayClick(); // shut, but it has felt the finger
    }
}

}
