/*
 * Turns taps, presses, bumps and attachments into lists of cues, which Perform works through in
 * order. The lists come from the settings, so a new answer needs no code. Runs are not kept
 * anywhere, and a second one may start while the first is still waiting.
 */
#include "games/sandbox/toys/Responder.h"
#include "engine/scene/Settings.h"
#include "games/sandbox/GameLoop.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace sandbox {

void Responder::Cue::Settings(SettingList& list) {
    list("after", after)("play", play)("loop", loop)("sound", sound)("stopsSound", stopsSound)("meow", meow);
}

void Responder::Settings(SettingList& list) {
    list("figure", figure)("tapped", tapped)("tappedAgain", tappedAgain)("bumped", bumped);
    list("point", point)("attached", attached)("detached", detached)("onlyKittens", onlyKittens);
}

void Responder::Created() {
    // The old value of again picks the list, and the new one is true only after a plain tap and if
    // tappedAgain has cues. Without any, it stays false and every tap plays tapped.
    const auto answerTap = [this] { Perform(std::exchange(again, !again && !tappedAgain.empty()) ? tappedAgain : tapped); };
    if (const Ref<TapHandler> handler = object->Find<TapHandler>()) handler->OnTap.Subscribe(*this, answerTap);
    if (const Ref<Grip> grip = object->Find<Grip>()) grip->onPointerDown.Subscribe(*this, answerTap);
    if (!point) return;
    point->onAttached.Subscribe(*this, [this](Draggable& thing) {
        // The filter holds for attaching only; detached answers whatever leaves.
        if (!onlyKittens || thing.objectType == DraggableObjectType::Cat) Perform(attached);
    });
    point->onDetached.Subscribe(*this, [this](Draggable&) { Perform(detached); });
}

// The cues are taken by value, so the list lives as long as the coroutine waits. Each delay counts
// from the cue before: two of 0.5 play at 0.5 and 1 s.
Task<> Responder::Perform(Cues cues) {
    for (const Cue& cue : cues) {
        if (cue.after > 0) co_await RealSeconds(cue.after);
        if (!cue.play.empty()) figure->Play(cue.play, {.track = 1});
        if (!cue.loop.empty()) figure->Loop(cue.loop);
        if (!cue.stopsSound.empty()) shared::Sounds::Of(*this).Stop(cue.stopsSound);
        if (!cue.meow.empty()) GameLoop::Of(*this).PlayMeow(cue.meow);
        GameLoop::Of(*this).Play(cue.sound);
    }
}

}
