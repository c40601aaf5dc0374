/*
 * Sends the narrator's phrases through the SpeakQueue, so that they take turns with the cats,
 * while effects go straight to their own channel. Startup comes first, because it sets the flag
 * that PlayCheeringPhrases reads.
 */
#include "games/cats/sound/CatsAudioView.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/cats/sound/SpeakQueue.h"
#include "games/shared/sound/RemoteSounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace cats {

void CatsAudioView::Settings(SettingList& list) {
    list("startPhrases", startPhrases)("tutorPhrases", tutorPhrases)("mistakePhrases", mistakePhrases);
    list("inactivityPhrases", inactivityPhrases)("cheeringPhrases", cheeringPhrases)("winPhrases", winPhrases);
    list("effects", effects);
}

void CatsAudioView::Startup(bool withTutorial) {
    isTutorial = withTutorial;
    RemoteSounds& sounds = RemoteSounds::Of(*this);
    sounds.Play(Channel::Music, "music_cats_music", true);
    sounds.Play(Channel::Ambient, "ambient_cats_ambient", true);
    sounds.Prepare(Channel::FX, effects);
    sounds.Prepare(Channel::Voice, cheeringPhrases);
    sounds.Prepare(Channel::Voice, winPhrases);
}

void CatsAudioView::PlayStartPhrases() {
    if (!std::exchange(playedStartPhrase, true)) SayOneOf(startPhrases);
}

void CatsAudioView::PlayTutorPhrases(int index) {
    // Marks the start phrase as played, so that none follows a lesson.
    playedStartPhrase = true;
    SayOneOf({tutorPhrases.at(index)});
}

void CatsAudioView::PlayInactivityPhrases() {
    if (Voice::Of(*this).MayRemind("idle")) SayOneOf(inactivityPhrases);
}

void CatsAudioView::PlayCheeringPhrases() {
    // The draws 0 to 10 pass, roughly one call in nine.
    if (!isTutorial && RandomInteger(0, 100) <= 10) SayOneOf(cheeringPhrases);
}

void CatsAudioView::SayOneOf(const Ids& phrases) {
    // The phrase is drawn on entering, not at its turn. The narrator has one place in the queue,
    // so a phrase still waiting is replaced by a later one.
    SpeakQueue::Of(*this).Enter(*this, [this, id = Random(phrases)] { RemoteSounds::Of(*this).Play(Channel::Voice, id); });
}

void PlayEffect(const Owner& owner, const std::string& id, bool loop) {
    RemoteSounds::Of(owner).Play(Channel::FX, id, loop);
}

void StopEffect(const Owner& owner, const std::string& id) {
    RemoteSounds::Of(owner).Stop(Channel::FX, id);
}

}
