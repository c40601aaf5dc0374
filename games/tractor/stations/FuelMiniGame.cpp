/*
 * Plays the fuel stop as one coroutine: the tractor rolls in, a row of coloured hoses is laid out,
 * and the gauge fills while the matching hose is held to the tractor. Play loops on fillAmount,
 * which Fill alone raises, and hands each contact to Pump or Refuse. HoseAtTank is the shared test
 * of which hose counts at this moment. OfferHoses has to run before the hint and the loop, since
 * both use rightHose.
 */
#include "games/tractor/stations/FuelMiniGame.h"
#include "engine/drawing/Drawable.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/tractor/stations/ColoringBucket.h"

using namespace engine;
using namespace shared;

namespace tractor {

constexpr std::string_view drinking = "tired/10_tired_petrol";

void FuelMiniGame::Settings(SettingList& list) {
    Station::Settings(list);
    list("hoseTemplate", hoseTemplate)("meter", meter)("arrow", arrow)("meterBouncePoints", meterBouncePoints);
    list("minHoses", minHoses)("fillSpeed", fillSpeed);
}

Task<> FuelMiniGame::Play() {
    started.Raise({"gasstation"});
    Voice::Of(*this).Say("hw_gas_start_4");
    co_await Arrive(Condition::Tired, "hw_gas_tutor_1");
    meter->ScaleTo({1, 1}, 0.5f, Ease::OutBack);
    OfferHoses();
    co_await Panel().Show();
    Hint([this] { HintDrag(*rightHose->object, tractor->Middle()); });
    while (fillAmount < 1) {
        co_await Until([this] { return HoseAtTank() != nullptr; });
        if (HoseAtTank() == rightHose.Get()) co_await Pump();
        else co_await Refuse();
    }
    tractor->Clean();
    co_await Complete();
    exited.Raise({"gasstation"});
    co_await Panel().Hide();
}

void FuelMiniGame::OfferHoses() {
    const int own = int(std::ranges::find(paints, tractor->ColorId(), &Paint::id) - paints);
    // The row is stretched until it reaches the tractor's own paint: with own = 4 and three hoses
    // due for the level, five are laid out.
    const int count = std::max(own + 1, OfferedCount(level, minHoses, int(std::size(paints)), Beyond::ByLevel));
    for (int i = 0; i < count; ++i) {
        Object& hose = Panel().Add(hoseTemplate, i, count);
        for (const char* part : {"Rope/Paint", "Nozzle/Paint"}) hose.At(part)->Get<Drawable>().color = Color::Hex(paints[i].rgb);
        hoses.push_back(hose.FindBelow<Tool>());
    }
    rightHose = hoses.at(own);
    rightHose->grabbed.Subscribe(*this, [this] { HideHint(); });
}

Tool* FuelMiniGame::HoseAtTank() const {
    for (const Ref<Tool>& hose : hoses)
        if (hose->Held() && tractor->Covers(hose->object->WorldPosition())) return hose.Get();
    return nullptr;
}

Task<> FuelMiniGame::Pump() {
    if (tutorial && fillAmount == 0) Voice::Of(*this).Say("hw_gas_tutor_2");
    tractor->visuals->Loop(drinking);
    Sounds::Of(*this).Play("pump");
    // Tested anew each frame, so letting go or moving off ends the pumping, while fillAmount stays
    // for the next try. At a fillSpeed of 0.25 a full gauge takes four seconds.
    while (fillAmount < 1 && HoseAtTank() == rightHose.Get()) {
        Fill(fillSpeed * FrameTime());
        co_await NextFrame();
    }
    Sounds::Of(*this).Stop("pump");
    tractor->visuals->Loop(pose::tiredIdle);
}

Task<> FuelMiniGame::Refuse() {
    Voice::Of(*this).Say("hw_gas_tutor_1");
    Sounds::Of(*this).Play("wrong");
    tractor->visuals->Play("tired/10_tired_loop_no", pose::tiredIdle);
    const Tool* wrong = HoseAtTank();
    // Holds until this hose is gone, or one wrong try would be refused again and again. A
    // different wrong hose also ends the wait and gets its own refusal.
    co_await Until([this, wrong] { return HoseAtTank() != wrong; });
}

void FuelMiniGame::Fill(float amount) {
    fillAmount += amount;
    // Empty is 90 degrees, half is 0 and full is -90. The last frame may push fillAmount past 1,
    // so it is capped here.
    arrow->rotation = 90 - 180 * std::min(fillAmount, 1.f);
    // bounces is the index of the next point to pass, so the points have to be listed in rising
    // order. Each call passes one at most, and the pitch climbs 1, 1.25, 1.5.
    if (bounces == meterBouncePoints.size() || fillAmount <= meterBouncePoints[bounces]) return;
    Sounds::Of(*this).Play("meter").pitch = 1 + 0.25f * float(bounces++);
    tractor->visuals->Play("tired/10_tired_petrol_check", drinking);
    meter->PunchScale({0.4f, 0.4f}, 0.4f);
}

}
