#include "games/mosaic/map/MapSlot.h"
#include "engine/scene/Settings.h"
#include "games/mosaic/Database.h"
#include "games/mosaic/Gleam.h"
#include "games/mosaic/level/MosaicFigure.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace mosaic {

void MapSlot::Settings(SettingList& list) {
    list("frame", frame)("locked", locked)("padlock", padlock)("opened", opened)("completed", completed);
    list("photo", photo)("shape", shape)("stars", stars)("sparkles", sparkles)("clickAnimDuration", clickAnimDuration);
}

void MapSlot::Init(const std::string& figure, SlotState seen) {
    object->name = figureName = figure;
    state = seen;
    photo->sprite = Database::GetFigurePhoto(GetScope(), figure);
    if (seen.kind != SlotState::Completed) shape->Add(GetScope().LoadTemplate<MosaicFigure>(Database::FIGURES_PATH + figure));
}

void MapSlot::UpdateState(SlotState now) {
    const SlotState before = std::exchange(state, now);
    EndWaitingTasks();
    for (const Ref<Object>& part : {frame, padlock}) {
        part->StopTweens();
        part->scale = {1, 1};
        part->rotation = 0;
    }
    const bool unlocks = now.kind == SlotState::Opened && before.kind == SlotState::Locked;
    locked->SetActive(now.kind == SlotState::Locked || unlocks);
    opened->SetActive(now.kind == SlotState::Opened && !unlocks);
    completed->SetActive(now.kind == SlotState::Completed);
    if (unlocks) Unlock();
    else if (now.kind == SlotState::Opened) Beckon();
    else ShowStars(now.stars, before.kind != SlotState::None && before.stars < now.stars);
}

Task<> MapSlot::Unlock() {
    Sounds::Of(*this).Play("unlockSlot");
    co_await Seconds(0.7);
    co_await padlock->PunchRotation(25, 0.3f);
    co_await padlock->ScaleTo({0, 0}, 0.2f, Ease::InBack);
    object->Add(sparkles);
    locked->SetActive(false);
    opened->SetActive(true);
    Beckon();
}

void MapSlot::Beckon() {
    frame->ScaleTo({1.1f, 1.1f}, 0.6f, Ease::InOutSine).PingPong().Times(forEver);
}

void MapSlot::ShowStars(int count, bool popping) {
    for (int i = 0; i < std::ssize(stars); ++i) {
        stars[i]->SetActive(i < count);
        stars[i]->scale = Vector::Both(popping ? 0 : 1);
        if (popping) stars[i]->ScaleTo({1, 1}, 0.4f, Ease::OutBack).After(0.4f + 0.2f * float(i));
    }
}

void MapSlot::Shine() {
    Sounds::Of(*this).Play("figureShine");
    Gleam(*photo, 0.8f).After(0.3f);
}

Tween MapSlot::PlayClick() {
    Sounds::Of(*this).Play("slotClick");
    return object->PunchScale({0.15f, 0.15f}, clickAnimDuration, 1);
}

}
