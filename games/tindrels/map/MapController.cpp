#include "games/tindrels/map/MapController.h"
#include "common/widgets/IdleTimer.h"
#include "common/widgets/TweenBehaviour.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/touch/CameraPan.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;
using namespace shared;

namespace tindrels {

static constexpr float scrollDuration = 1, firstDeviceDelay = 1, repairedHideDelay = 1;

void MapItemView::Settings(SettingList& list) {
    list("icon", icon)("trouble", trouble)("picture", picture)("sparkles", sparkles);
}

void MapItemView::Released(Touch& touch) {
    if (device && !touch.cancelled && !touch.unseen && !touch.Slipped()) tapped.Raise();
}

Task<> MapItemView::Show(MapObjectConfig shown, float delay) {
    device = shown;
    if (delay == 0) co_return Dress(shown, true);
    co_await Seconds(delay);
    Dress(shown, true);
    icon->scale = {};
    icon->ScaleTo({1, 1}, 0.45f, Ease::OutBack);
    Sounds::Of(*this).Play("iconAppear");
}

Task<> MapItemView::ShowRepaired(MapObjectConfig shown) {
    Dress(shown, false);
    co_await Seconds(repairedHideDelay);
    Sounds::Of(*this).Play("iconDisappear");
    object->Add(sparkles);
    co_await icon->ScaleTo({}, 0.4f, Ease::InBack);
    icon->SetActive(false);
}

void MapItemView::Dress(const MapObjectConfig& shown, bool broken) {
    picture->sprite = Sprite::Load(GetScope().resources, "Tindrels/Devices/" + shown.Id);
    trouble->SetActive(broken);
    icon->scale = {1, 1};
    icon->SetActive(true);
}

void MapItemView::Clear() {
    EndWaitingTasks();
    icon->StopTweens();
    icon->SetActive(false);
    device.reset();
}

void MapController::Settings(SettingList& list) {
    list("pan", pan)("hand", hand)("idle", idle)("glowUpDelay", glowUpDelay);
}

void MapController::Created() {
    items = object->FindAllBelow<MapItemView>();
    for (const Ref<MapItemView>& item : items) item->tapped.Subscribe(*this, [this, item] { Pick(*item); });
    idle->due.Subscribe(*this, &MapController::PointAtDevice);
    idle->touched.Subscribe(*hand, &Hand::Hide);
}

bool MapController::Initialize(const std::vector<MapObjectConfig>& devices, const PlayerProgressData& progress,
                               std::optional<int> repaired) {
    Ref<MapItemView> first;
    float delay = firstDeviceDelay;
    for (const Ref<MapItemView>& item : items) {
        const auto device = std::ranges::find(devices, item->object->name, [](auto& one) { return std::to_string(one.MapSlot); });
        if (device == devices.end()) continue;
        if (device->Level == repaired) item->ShowRepaired(*device);
        else if (!progress.Played(*device)) {
            item->Show(*device, repaired ? 0 : std::exchange(delay, delay + glowUpDelay));
            if (!first) first = item;
        }
    }
    if (first) Welcome(first, repaired.has_value(), progress.MapTutorialCompleted);
    return bool(first);
}

Task<> MapController::Welcome(Ref<MapItemView> first, bool afterWin, bool taught) {
    Voice& voice = Voice::Of(*this);
    const bool wasGreeted = std::exchange(greeted, greeted || !afterWin);
    idle->laterDelay = taught ? 4 : 2.5f;
    idle->Restart();
    if (afterWin) {
        co_await Seconds(0.8);
        Sounds::Of(*this).Play("mapReturn");
        co_await Seconds(0.2);
        pan->GlideTo(first->object->WorldPosition(), scrollDuration);
        if ((spokeAtLastReturn = !spokeAtLastReturn)) voice.Say("metaReturn");
        co_return;
    }
    Sounds::Of(*this).Play("mapStart");
    pan->GlideTo(first->object->WorldPosition(), scrollDuration);
    co_await Seconds(taught ? 1 : 2);
    if (!taught) voice.Say("tutorMeta");
    else if (!wasGreeted) voice.Say("metaStart");
}

Task<> MapController::PointAtDevice() {
    std::vector<Ref<MapItemView>> broken = items;
    std::erase_if(broken, [](const Ref<MapItemView>& item) { return !item->device; });
    const auto nearest = Nearest(broken, Camera::Main()->object->WorldPosition(), INFINITY);
    if (!nearest) co_return;
    // A flick may have carried the map to where no device stands.
    if (co_await pan->BringIntoView(nearest->object->WorldPosition())) hand->Tap(*nearest->object);
}

Task<MapObjectConfig> MapController::Choose() {
    return choice.emplace();
}

void MapController::Pick(MapItemView& item) {
    if (!choice) return;
    StopHints();
    Sounds::Of(*this).Play("iconTap");
    item.object->Get<common::TweenBehaviour>().Squash();
    std::exchange(choice, std::nullopt)->Complete(*item.device);
}

void MapController::StopHints() {
    EndWaitingTasks();
    idle->Stop();
    hand->Hide();
}

void MapController::Clear() {
    StopHints();
    choice.reset();
    for (const Ref<MapItemView>& item : items) item->Clear();
}

}
