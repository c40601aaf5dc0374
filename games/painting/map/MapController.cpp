/*
 * Fills the gallery and keeps it in step with the child's progress. CreateSlots comes first and
 * adds one slot and one picture copy for each name; UpdateSlots can then be repeated whenever
 * progress or colours change. Choose gives the slot that PlayClick takes.
 */
#include "games/painting/map/MapController.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/view/LevelStrip.h"

using namespace engine;

namespace painting {

void MapController::Settings(SettingList& list) {
    list("strip", strip)("slot", slotTemplate)("clickAnimDuration", clickAnimDuration)("onMapTimeScale", onMapTimeScale);
}

void MapController::CreateSlots(const std::vector<std::string>& imageNames) {
    for (const std::string& name : imageNames) {
        // Slots and copies grow together, so one index fits the strip and both lists.
        Object& slot = *slots.emplace_back(strip->Add(slotTemplate));
        slot.name = name;
        copies.emplace_back(slot.FindBelow<ImageObject>())->Init(name);
    }
}

void MapController::UpdateSlots(const Progress& progress, CompletedImages& colours) {
    for (const Ref<ImageObject>& copy : copies) {
        const bool completed = progress.IsCompleted(copy->Name());
        colours.SetSpritesTo(*copy, completed);
        // Both branches are needed, since a reset can turn a completed picture back.
        if (completed) copy->Dance(onMapTimeScale);
        else copy->StandStill();
    }
}

void MapController::MoveTo(const std::string& imageName) {
    const auto slot = std::ranges::find(copies, imageName, [](const Ref<ImageObject>& copy) { return copy->Name(); });
    strip->JumpTo(slot == copies.end() ? 0 : int(slot - copies.begin()));
}

Task<int> MapController::Choose() {
    return strip->Choose();
}

Tween MapController::PlayClick(int slot) {
    shared::Sounds::Of(*this).Play("slotClick");
    // The index is not checked; it must come from Choose.
    return slots[slot]->PunchScale({0.15f, 0.15f}, clickAnimDuration, 1);
}

}
