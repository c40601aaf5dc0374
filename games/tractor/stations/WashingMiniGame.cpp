/*
 * Plays the wash as one coroutine in two halves: scrubbing until enough bubbles lie on the
 * tractor, then rinsing until none are left. The two halves share the bubbles list, which Scrub
 * fills from the brush's moved event and Rinse empties frame by frame. Offer ties a tool's sound
 * and spray to its being grabbed and dropped, and PointAt sets the hint for the tool whose turn it
 * is. The brush stays usable during the rinse, so Scrub can still add bubbles then.
 */
#include "games/tractor/stations/WashingMiniGame.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace tractor {

constexpr std::string_view scrubbed = "soiled/10_soiled_wash", rinsed = "soiled/10_soiled_water";

void WashingMiniGame::Settings(SettingList& list) {
    Station::Settings(list);
    list("brushTemplate", brushTemplate)("hoseTemplate", hoseTemplate)("bubbleTemplate", bubbleTemplate);
    list("bubblesNeeded", bubblesNeeded)("scratchDistance", scratchDistance)("cleanTime", cleanTime);
}

Task<> WashingMiniGame::Play() {
    started.Raise({"carwash"});
    Voice::Of(*this).Say("hw_wash_start_1");
    co_await Arrive(Condition::Dirty, "hw_wash_tutor_1");
    Tool& brush = Offer(brushTemplate, 0, "scrub");
    brush.moved.Subscribe(*this, [this, &brush] { Scrub(brush); });
    co_await Panel().Show();
    PointAt(brush);
    co_await Until([this] { return int(bubbles.size()) >= bubblesNeeded; });

    if (tutorial) Voice::Of(*this).Say("hw_wash_tutor_2");
    Tool& hose = Offer(hoseTemplate, 1, "water");
    hose.object->position.y -= 3;
    // Waited for, because in the tutorial PointAt reads the hose's position at once as the start
    // of the hint.
    co_await hose.GoHome();
    PointAt(hose);
    co_await Rinse(hose);

    // Scrub checks this flag, so the brush leaves no more bubbles on the washed tractor while Play
    // waits for the continue button.
    washed = true;
    tractor->Clean();
    co_await Complete();
    exited.Raise({"carwash"});
    co_await Panel().Hide();
}

// It sounds and sprays while it is held.
Tool& WashingMiniGame::Offer(const Template<>& made, int place, const std::string& sound) {
    // Places 0 and 1 become slots 0 and 2 of three, which leaves the middle one free.
    Tool& tool = *Panel().Add(made, place * 2, 3).FindBelow<Tool>();
    ParticleSystem& spray = *tool.object->FindBelow<ParticleSystem>();
    tool.grabbed.Subscribe(*this, [this, &spray, sound] {
        Sounds::Of(*this).Play(sound);
        spray.Play();
    });
    tool.dropped.Subscribe(*this, [this, &spray, sound] {
        Sounds::Of(*this).Stop(sound);
        spray.Stop();
    });
    return tool;
}

void WashingMiniGame::PointAt(Tool& tool) {
    Hint([this, &tool] { HintDrag(*tool.object, tractor->Middle()); });
    tool.grabbed.Subscribe(*this, [this] { HideHint(); });
}

void WashingMiniGame::Scrub(Tool& brush) {
    const Vector at = brush.object->WorldPosition();
    // Bubbles keep their distance from the last accepted spot: at 0.7, a brush that rests or
    // trembles in place adds nothing.
    if (washed || !tractor->Covers(at) || Distance(at, lastWashPosition) < scratchDistance) return;
    lastWashPosition = at;
    if (int(bubbles.size()) > bubblesNeeded) return;
    if (bubbles.empty()) tractor->visuals->Loop(scrubbed);
    Object& foam = object->Add(bubbleTemplate, object->ToLocal(at));
    // The exchange reads the template's scale as the target and sets the foam to zero, so it grows
    // from nothing to its proper size.
    foam.ScaleTo(std::exchange(foam.scale, {}), 0.3f, Ease::OutBack);
    bubbles.push_back(foam);
}

Task<> WashingMiniGame::Rinse(Tool& hose) {
    const auto hits = [&] {
        // Either the hose itself or the point where its jet lands may touch the tractor.
        return hose.Held() &&
               (tractor->Covers(hose.object->WorldPosition()) || tractor->Covers(hose.object->At("Jet")->WorldPosition()));
    };
    while (!bubbles.empty()) {
        co_await Until(hits);
        tractor->visuals->Loop(rinsed);
        // The time starts from zero at each new contact. With a cleanTime of 0.25, twelve bubbles
        // take about three seconds of steady rinsing, the newest going first.
        for (float wet = 0; hits() && !bubbles.empty(); wet += FrameTime()) {
            if (wet >= cleanTime) {
                wet = 0;
                Sounds::Of(*this).Play("pop");
                bubbles.back()->Destroy();
                bubbles.pop_back();
            }
            co_await NextFrame();
        }
        tractor->visuals->Loop(pose::dirtyIdle);
    }
}

}
