/*
 * Turns the cat's orders into figure animations, remote effects and lip movement. The animations
 * answer back through OnEvent, whose notices time the landing call, the shadow, the eating
 * particles and the two public events. Lips and body share one figure, so Act, FlyAway and
 * SetMouthOpen stop the lips before they start their own animation. SetBreed has to come before
 * the first sound, as Say and Call read the breed.
 */
#include "games/cats/level/MonsterView.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/cats/Config.h"
#include "games/cats/level/AudioTextSequencer.h"
#include "games/cats/sound/CatsAudioView.h"
#include "games/shared/sound/RemoteSounds.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace cats {

static constexpr float speakTime = 2;
static constexpr int wingTrack = 1;

void Breed::Settings(SettingList& list) {
    list("skin", skin)("pitch", pitch)("call", call);
}

void MonsterView::Settings(SettingList& list) {
    list("figure", figure)("body", body)("shadow", shadow)("cloud", cloud)("mouth", mouth);
    list("eatFx", eatFx)("startScale", startScale)("scaleOffset", scaleOffset);
    list("timeToFlyOut", timeToFlyOut)("pauseAfterVoice", pauseAfterVoice);
}

void MonsterView::Created() {
    figure->eventReached.Subscribe(*this, &MonsterView::OnEvent);
}

void MonsterView::OnEvent(const FigureNotice& notice) {
    // The event's name is itself the id of the effect.
    if (notice.event.starts_with("fx_")) PlayEffect(*this, notice.event);
    else if (notice.event == "touchdown") {
        // BeatWings loops the flapping without an end of its own; landing ends it here.
        figure->Stop(wingTrack);
        Call();
    } else if (notice.event == "middle") {
        shadow->ScaleTo({1, 1}, 1, Ease::InQuad);
        showMiddle.Raise();
    } else if (notice.event == "eaten") {
        eatFx->Play();
        swallowed.Raise();
    }
}

// Not one of the remote effects, which the wings of any cat would cut off.
void MonsterView::Call() {
    shared::Sounds::Of(*this).Play(breed.call);
}

void MonsterView::SetBreed(const Breed& given) {
    breed = given;
    figure->SetSkins({breed.skin});
}

void MonsterView::SetSize(int size) {
    // With startScale 0.6 and scaleOffset 0.1, size 4 gives a scale of 1.
    body->scale = ScaleAt(size);
}

void MonsterView::Grow(int size) {
    PlayEffect(*this, "fx_cats_growup");
    Call();
    body->ScaleTo(ScaleAt(size), 0.45f, Ease::OutElastic);
}

Vector MonsterView::GetCenterPosition() const {
    return figure->Joint("mouth").WorldPosition();
}

Task<> MonsterView::Act(std::string_view animation) {
    mouth->Stop();
    return figure->PlayThenLoop(animation, "idle");
}

Task<> MonsterView::BeatWings(bool loop) {
    figure->Loop("flap", wingTrack);
    PlayEffect(*this, "fx_cats_wings", loop);
    co_await Seconds(timeToFlyOut);
    StopEffect(*this);
}

Task<> MonsterView::FlyIn() {
    const Task<> flight = Act("show");
    // Puts the figure into the first pose of the flight before it is shown, or its old pose would
    // flash up.
    figure->Advance(0);
    figure->shown = true;
    BeatWings(true);
    return flight;
}

Task<> MonsterView::FlyAway() {
    mouth->Stop();
    const Task<> flight = figure->Play("hide");
    PlayEffect(*this, "fx_cats_wnigs_folding");
    co_await Seconds(0.5);
    // The shadow starts to shrink after 0.5 seconds and is gone at 1.3.
    shadow->ScaleTo({}, 0.8f);
    BeatWings(false);
    co_await flight;
    body->SetActive(false);
}

Task<> MonsterView::Eat(Color color) {
    // Set before the animation, whose eaten event starts the particles.
    eatFx->colors = {color};
    PlayEffect(*this, "fx_cats_swallowing");
    return Act("eat");
}

Task<> MonsterView::Refuse() {
    PlayEffect(*this, "fx_cats_negation");
    return Act("refuse");
}

void MonsterView::SetMouthOpen(bool open) {
    if (!open) return void(Act("close"));
    mouth->Stop();
    // Played without a return to idle, so Say finds the mouth busy until it closes.
    figure->Play("open");
    PlayEffect(*this, "fx_cats_mouth_open");
}

Task<> MonsterView::Say(AnimatedAudioClip clip) {
    const float length = shared::RemoteSounds::Of(*this).Say({.ids = {clip.IdCat}, .pitch = breed.pitch});
    // With the default pause, a clip of 1.2 seconds ends the task after 1.3, one of 3 seconds
    // after 2.1.
    const float seconds = length > 0 ? std::min(length, speakTime) : speakTime; // one that is still being fetched tells none
    // A cat whose turn comes while its mouth is busy speaks without moving its lips.
    if (const std::string now = figure->Playing(); now == "idle" || now == "speak") MoveLips(clip.Transcription, seconds);
    talk.Stop();
    // An empty timer, there just for Speaking, which leaves out the pause.
    talk = CallAfter(*this, seconds, [] {});
    co_await Seconds(seconds + pauseAfterVoice);
}

Task<> MonsterView::MoveLips(std::string text, float seconds) {
    const Task<> moving = mouth->Play(text, seconds);
    figure->SetSkins({breed.skin, "speaking"});
    figure->Loop("speak");
    const bool toItsEnd = co_await moving;
    figure->SetSkins({breed.skin});
    // Lips that were stopped leave the figure to whatever animation stopped them.
    if (toItsEnd) figure->Loop("idle");
}

}
