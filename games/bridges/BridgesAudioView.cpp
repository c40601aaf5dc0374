/*
 * Gives the crossing its voice and sounds. Initialize subscribes to its events, and spoken clips
 * reach RemoteSounds by SayOneOf, which picks one at random, or by SayNext, which sets `force`;
 * Interrupt stops the current voice before it calls SayNext. PlayStartPhrases sets `isTutorial`,
 * which adds tutorial clips until SayPhrase has found a clip and clears it.
 */
#include "games/bridges/BridgesAudioView.h"
#include "engine/base/Random.h"
#include "games/shared/sound/RemoteSounds.h"
#include "games/shared/words/Crossing.h"
#include "games/shared/words/ReadingConfig.h"

using namespace engine;
using namespace shared;

namespace bridges {

void BridgesAudioView::Initialize(Crossing& crossing, const ReadingConfig& played) {
    // Keeps the address, not a copy, so the config has to live for as long as SayPhrase may be
    // called.
    config = &played;
    RemoteSounds& sounds = RemoteSounds::Of(*this);
    sounds.Prepare(Channel::FX, {bubbleClick, bubblePin, bubbleShow, platformMove, platformUpend, platformConnect});
    for (const auto& [channel, id] : {std::pair(Channel::Music, music), std::pair(Channel::Ambient, ambience)})
        if (!sounds.Busy(channel)) sounds.Play(channel, id, true); // they outlast a reload

    crossing.BubbleClicked.Subscribe(*this, &BridgesAudioView::SayName);
    crossing.WrongBubbleClicked.Subscribe(*this, [this](const ReadingBubbleInfo& wanted) { PlayMistakePhrase(wanted); });
    crossing.RightBubblePinned.Subscribe(*this, [this] {
        if (isTutorial) SayNext({"tutorial_level"});
    });
}

Task<> BridgesAudioView::PlayMistakePhrase(ReadingBubbleInfo wanted) {
    // An Interrupt from the same frame gets to run first and so cannot stop this phrase. `wanted`
    // is taken by value because the event's reference need not outlast the wait.
    co_await NextFrame();
    if (!wanted.GlyphName.empty()) SayNext({"need", wanted.AudioInfo.GlyphAudioClip}, 0.2f);
    else SayNext({"mistakes_(standard)_mistakes_s_" + std::to_string(Random(std::array{1, 2, 4, 7}))});
}

void BridgesAudioView::PlayFx(const std::string& id) {
    RemoteSounds::Of(*this).Play(Channel::FX, id);
}

// A shape goes by its name or by its colour.
void BridgesAudioView::SayName(const ReadingBubbleInfo& info) {
    const ReadingBubbleAudioInfo& clips = info.AudioInfo;
    Interrupt(!info.ShapeId ? clips.GlyphAudioClip : RandomInteger(0, 100) > 50 ? clips.ShapeAudioClip : clips.ColorAudioClip);
}

void BridgesAudioView::SayPhrase(const std::string& phrase) {
    const std::string clip = config->PhraseClip(phrase);
    Interrupt(clip);
    // The clip is checked first, so a phrase without one leaves the flag set for the next. The
    // exchange lets these two clips follow just once.
    if (!clip.empty() && std::exchange(isTutorial, false)) SayNext({"tutorial_level_1", "tutorial_6"}, 1);
}

void BridgesAudioView::PlayStartPhrases(bool tutorial) {
    isTutorial = tutorial;
    SayOneOf(tutorial ? Ids{"tutorial_level_start"} : Ids{"start_1", "start_2"});
}

void BridgesAudioView::PlayTapHint() {
    SayOneOf({"tutorial_1", "tutorial_2", "tutorial_10"});
}

void BridgesAudioView::PlayPulseHint() {
    SayOneOf({"tutorial_1", "tutorial_3", "tutorial_6"});
}

void BridgesAudioView::PlaySwipeHelp() {
    SayOneOf({"tutorial_1", "tutorial_4", "tutorial_7"});
}

Task<> BridgesAudioView::PlayWinPhrase() {
    const double latest = GetClock().time + 1.5;
    // Waits about 1.5 seconds at most for the voice to end. `latest` lives in the coroutine's
    // frame, so the reference to it holds during the wait.
    co_await Until([&] { return !RemoteSounds::Of(*this).Busy(Channel::Voice) || GetClock().time > latest; });
    SayOneOf({"victory_screen_(standard)_victory_screen_s_" + std::to_string(Random(std::array{11, 14, 16}))});
}

Task<> BridgesAudioView::Silence() {
    // Stops nothing: it waits until the voice channel is free, without the time limit that
    // PlayWinPhrase has.
    co_await Until([this] { return !RemoteSounds::Of(*this).Busy(Channel::Voice); });
}

void BridgesAudioView::SayOneOf(const Ids& ids) {
    RemoteSounds::Of(*this).Say({.ids = {Random(ids)}});
}

void BridgesAudioView::Interrupt(const std::string& id) {
    // Returns before Stop, so a missing clip leaves the current voice playing.
    if (id.empty()) return;
    RemoteSounds::Of(*this).Stop(Channel::Voice);
    SayNext({id});
}

void BridgesAudioView::SayNext(Ids ids, float gap) {
    RemoteSounds::Of(*this).Say({.ids = std::move(ids), .gap = gap, .force = true});
}

}
