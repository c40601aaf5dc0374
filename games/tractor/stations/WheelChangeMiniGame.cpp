/*
 * Plays the repair stop: wheels of shuffled designs are laid out, and the play waits until both
 * sides of the tractor have one. OnWheelReleased does the fitting and notes the design's name in
 * fitted, which Play watches for its end, uses to aim the hint and reports when it leaves.
 */
#include "games/tractor/stations/WheelChangeMiniGame.h"
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace tractor {

void WheelChangeMiniGame::Settings(SettingList& list) {
    Station::Settings(list);
    list("wheelTemplate", wheelTemplate)("minWheels", minWheels)("maxWheels", maxWheels);
    list("connectionDistance", connectionDistance);
}

Task<> WheelChangeMiniGame::Play() {
    started.Raise({"repair"});
    Voice::Of(*this).Say("hw_repair_start_1");
    co_await Arrive(Condition::Broken);
    const Object& first = OfferWheels();
    co_await Panel().Show();
    if (tutorial) Voice::Of(*this).Say("hw_repair_tutor", Busy::Queue);
    Hint([this, &first] {
        // Looked up each time the hint is shown, so it points at the back wheel first and at the
        // front once the back is fitted.
        HintDrag(first, tractor->visuals->WheelPosition(fitted.contains(Side::Back) ? Side::Front : Side::Back));
    });
    // fitted is keyed by side, so replacing the same wheel twice still counts as one.
    co_await Until([this] { return fitted.size() == 2; });

    co_await Complete();
    exited.Raise({"repair", fitted[Side::Back] + ":" + fitted[Side::Front]});
    co_await Panel().Hide();
}

Object& WheelChangeMiniGame::OfferWheels() {
    std::vector<Sprite> designs;
    for (const auto& [name, sprite] : Sprite::LoadAll(GetScope().resources, "Tractor/Wheels")) designs.push_back(sprite);
    Shuffle(designs);
    const int count = OfferedCount(level, minWheels, maxWheels, Beyond::ByChance);
    for (int i = 0; i < count; ++i) {
        Object& wheel = Panel().Add(wheelTemplate, i, count);
        // There must be at least as many pictures as wheels offered, or at() throws.
        wheel.Get<SpriteRenderer>().sprite = designs.at(i);
        wheel.Get<Tool>().released.Subscribe(*this, [this, &wheel] { OnWheelReleased(wheel); });
    }
    return *Panel().object->FindBelow<Tool>()->object;
}

void WheelChangeMiniGame::OnWheelReleased(const Object& wheel) {
    // The front is tried first and the return ends the search, so one wheel is never fitted to
    // both sides. Out of reach of both, nothing happens here.
    for (const Side side : {Side::Front, Side::Back})
        if (Distance(wheel.WorldPosition(), tractor->visuals->WheelPosition(side)) < connectionDistance) {
            const Sprite& design = wheel.Get<SpriteRenderer>().sprite;
            HideHint();
            fitted[side] = design.Name();
            return tractor->ChangeWheel(side, design);
        }
}

}
