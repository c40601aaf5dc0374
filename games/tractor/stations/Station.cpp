/*
 * Supplies the steps from which the stations build their play: rolling in, hinting, applause and
 * the wait for the continue button. Initialize sets level and tutorial, and Entered sets the
 * tractor that Arrive drives, so both come before Arrive. The current hint is one stored function,
 * shown by Hint itself in the tutorial and by the idle timer later on.
 */
#include "games/tractor/stations/Station.h"
#include "common/widgets/IdleTimer.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Voice.h"
#include "games/tractor/road/CameraController.h"
#include <random>

using namespace engine;
using namespace shared;
using common::IdleTimer;

namespace tractor {

constexpr Vector closeView{16, 9.6f};
// All lanes, from where a tractor at full speed rolls to the stop without a jerk.
constexpr Box approach{{-3.6f, -9}, {2, 9}};

int OfferedCount(int level, int least, int available, Beyond beyond) {
    // With least 3 and 5 available, levels 0, 1 and 2 give 3, 4 and 5. From level 3 on the case is
    // chosen by beyond.
    if (level <= available - least) return least + level;
    if (beyond == Beyond::ByChance) return RandomInteger(least, available + 1);
    // The generator is seeded with the level, so a level gives the same count each time it is
    // played. The remainder keeps the result between least and available.
    return least + int(std::mt19937(level)() % unsigned(available - least + 1));
}

Station::Station(std::string id) : id(std::move(id)) {
    area = approach;
}

void Station::Created() {
    object->Get<IdleTimer>().due.Subscribe(*this, [this] {
        Hand& hand = *FindInScene<Hand>();
        // A hand that is already showing is left alone, so its repeating is not cut off. Otherwise
        // the repeat is cleared first, and the idle hint plays once.
        if (hand.Shown()) return;
        hand.repeatAfter.reset();
        hint();
    });
}

void Station::Initialize(TractorProgressData& data) {
    level = data.LastLevelId;
    tutorial = data.Tutorials[id];
}

void Station::Entered(TractorController& arriving) {
    // The first tractor to enter is kept, and entering again does not raise reached a second time.
    if (tractor) return;
    tractor = arriving;
    reached.Raise();
}

Task<> Station::Arrive(Condition condition, std::string tutorialPhrase) {
    co_await tractor->GoToMiniGame(object->At("Stop")->WorldPosition(), condition);
    if (tutorial && !tutorialPhrase.empty()) Voice::Of(*this).Say(tutorialPhrase, Busy::Queue);
    co_await FindInScene<CameraController>()->ZoomOn(object->WorldPosition().x, closeView);
}

void Station::Hint(std::function<void()> show) {
    hint = std::move(show);
    object->Get<IdleTimer>().Restart();
    if (!tutorial) return;
    FindInScene<Hand>()->repeatAfter = 3;
    hint();
}

void Station::HintDrag(const Object& tool, Vector to) {
    FindInScene<Hand>()->Drag({tool.WorldPosition(), to});
}

void Station::HintTap(const Object& target) {
    FindInScene<Hand>()->Tap(target);
}

void Station::HideHint() {
    FindInScene<Hand>()->Hide();
}

void Station::EndHints() {
    object->Get<IdleTimer>().Stop();
    HideHint();
}

Task<> Station::AwaitContinue() {
    // Ends the hints for the finished work, or the idle timer could still point at a tool while
    // the button comes up.
    EndHints();
    ContinueButton& button = object->At("Continue")->Get<ContinueButton>();
    const bool shown = co_await button.Show();
    if (shown) Hint([this, &button] { HintTap(*button.object); });
    co_await button.Press();
    EndHints();
}

Task<> Station::Complete() {
    completed.Raise(id);
    Applaud("joy", 3);
    co_await AwaitContinue();
}

void Station::Applaud(std::string_view animation, float seconds) {
    Figure& mascot = object->At("Gravik")->Get<Figure>();
    mascot.Loop(animation);
    CallAfter(mascot, seconds, [&mascot] { mascot.Loop("idle"); });
}

}
