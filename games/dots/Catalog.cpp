#include "games/dots/Catalog.h"
#include "engine/figures/Figure.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/view/LevelStrip.h"

using namespace engine;
using shared::Sounds;
using enum dots::CatalogSlotState;

namespace dots {

void CatalogSlot::Settings(SettingList& list) {
    list("frame", frame)("image", image)("sparkles", sparkles)("OpenedSlotShakePeriod", OpenedSlotShakePeriod);
}

void CatalogSlot::Update() {
    if (state != Opened || (sinceShake += FrameTime()) < OpenedSlotShakePeriod) return;
    sinceShake = 0;
    frame->PlayThenLoop("opened_shake", "opened_idle");
}

void CatalogSlot::UpdateState(CatalogSlotState now) {
    sinceShake = 0;
    const CatalogSlotState before = std::exchange(state, now);
    if (before == now) return;
    if (before == Locked && now == Opened) {
        image->FadeTo(0, 1);
        Sounds::Of(*this).Play("lockOpen");
        frame->PlayThenLoop("locked_unlock", "opened_idle");
        return;
    }
    image->color.a = now == Completed ? 1 : now == Locked ? 0.3f : 0; // a pale picture is still to come
    frame->Reset();
    frame->Loop(now == Completed ? "completed_idle" : now == Opened ? "opened_idle" : "locked_idle");
    frame->Advance(0); // it may rest out of sight
}

void CatalogSlot::Highlight() {
    object->Add(sparkles).scale = {2.5f, 2.5f};
    frame->PlayThenLoop("completed_win", "completed_idle");
}

void Catalog::Settings(SettingList& list) {
    list("strip", strip)("slot", slotTemplate)("clickDuration", clickDuration);
}

void Catalog::SpawnSlots(const Database& database) {
    names = database.Names();
    strip->locked = true;
    for (const FigureInfo& figure : database.FigureInfos)
        slots.emplace_back(strip->Add(slotTemplate))->image->sprite = figure.Image;
}

void Catalog::InitializeSlots(const UserProgress& progress, bool opening) {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const bool open = progress.Is(names[i], LevelState::Opened) && (opening || slots[i]->State() == Opened);
        slots[i]->UpdateState(progress.Is(names[i], LevelState::Completed) ? Completed : open ? Opened : Locked);
    }
}

void Catalog::MoveTo(int index) {
    strip->JumpTo(index);
}

Task<int> Catalog::Choose() {
    const int index = co_await strip->Choose([this](int tapped) { return slots[tapped]->State() != Locked; });
    Sounds::Of(*this).Play("slotClick");
    co_await slots[index]->object->PunchScale({0.15f, 0.15f}, clickDuration, 1);
    co_return index;
}

}
