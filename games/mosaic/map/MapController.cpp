#include "games/mosaic/map/MapController.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/shared/view/LevelStrip.h"

using namespace engine;

namespace mosaic {

void MapController::Settings(SettingList& list) {
    list("strip", strip)("SlotPrefab", slotTemplate)("minAspectScale", minAspectScale)("maxAspectScale", maxAspectScale);
}

void MapController::FitContent() {
    constexpr float narrow = 4 / 3.f, wide = 2.2f;
    const float width = std::clamp((Camera::Main()->Aspect() - narrow) / (wide - narrow), 0.f, 1.f);
    strip->content->object->scale = Vector::Both(Between(minAspectScale, maxAspectScale, width));
}

void MapController::SpawnSlots(const Names& figures, const std::vector<SlotState>& seen) {
    FitContent();
    for (std::size_t i = 0; i < figures.size(); ++i)
        slots.emplace_back(strip->Add(slotTemplate))->Init(figures[i], seen.empty() ? SlotState{} : seen[i]);
}

void MapController::Show(const std::vector<SlotState>& states) {
    for (std::size_t i = 0; i < slots.size(); ++i) slots[i]->UpdateState(states[i]);
}

std::vector<SlotState> MapController::States() const {
    std::vector<SlotState> states;
    for (const Ref<MapSlot>& slot : slots) states.push_back(slot->State());
    return states;
}

void MapController::Shine(const std::string& figure) {
    for (const Ref<MapSlot>& slot : slots)
        if (slot->FigureName() == figure) slot->Shine();
}

void MapController::MoveTo(int slot) {
    strip->JumpTo(slot);
}

Task<int> MapController::Choose() {
    return strip->Choose([this](int slot) { return slots[slot]->State().kind != SlotState::Locked; });
}

}
