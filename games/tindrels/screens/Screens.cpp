#include "games/tindrels/screens/Screens.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "engine/flow/FirstRaised.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace tindrels {

static constexpr float victoryVoiceDelay = 0.7f, victoryScreenDuration = 3;

void Doors::Settings(SettingList& list) {
    list("left", left)("right", right)("travel", travel)("seconds", seconds);
}

Task<> Doors::Close() {
    lock = common::TouchLock::Of(*this).Take();
    object->SetActive(true);
    Sounds::Of(*this).Play("doorClose");
    co_await Slide(travel, 0);
}

Task<> Doors::Open() {
    Sounds::Of(*this).Play("doorOpen");
    common::TouchLock::Of(*this).Settle(seconds);
    co_await Slide(0, travel);
    object->SetActive(false);
    lock.reset();
}

Tween Doors::Slide(float from, float to) {
    return AnimateShare(*this, seconds, Ease::InOutSine,
                        [=, this](float share) {
                            right->position.x = Between(from, to, share);
                            left->position.x = -right->position.x;
                        })
        .Unscaled();
}

void VictoryController::Settings(SettingList& list) {
    list("deviceSlot", deviceSlot)("slots", slots)("drySprites", drySprites)("wetSprites", wetSprites)("confetti", confetti);
}

Task<> VictoryController::Play(MapObjectConfig device) {
    Dress(ToLower(device.Zone) == "dry" ? drySprites : wetSprites);
    deviceSlot->sprite = Sprite::Load(GetScope().resources, "Tindrels/Devices/" + device.Id);
    deviceSlot->object->scale = {};
    deviceSlot->object->ScaleTo({1, 1}, 0.9f, Ease::OutElastic);
    object->Add(confetti);
    co_await Seconds(victoryVoiceDelay);
    Voice::Of(*this).Say("levelFinish");
    co_await Seconds(victoryScreenDuration - victoryVoiceDelay);
}

void VictoryController::Dress(const std::vector<Sprite>& sprites) {
    if (sprites.size() != slots.size())
        LogError(Format("Victory screen design mismatch: slots = {0}, sprites = {1}", slots.size(), sprites.size()));
    for (std::size_t i = 0; i < slots.size(); ++i) slots[i]->sprite = i < sprites.size() ? sprites[i] : Sprite();
}

void GameEndViewController::Settings(SettingList& list) {
    list("restartButton", restartButton)("confetti", confetti);
}

Task<> GameEndViewController::Play() {
    Object& holder = *restartButton->object->Parent();
    object->Add(confetti);
    holder.scale = {};
    common::TouchLock::Of(*this).Settle(0.6f);
    co_await holder.ScaleTo({1, 1}, 0.6f, Ease::OutBack);
    co_await FirstRaised(*this, {&restartButton->clicked});
    Sounds::Of(*this).Play("iconTap");
    co_await holder.ScaleTo({}, 0.3f, Ease::InBack);
}

}
