// What the bridges game says, and when. Its own few phrases are packaged; all else comes from the content host,
// or offline from the clips that the other games ship with.
// A phrase that finds the voice busy is dropped, except for what the child is to read.
#pragma once
#include "games/shared/words/IWordSounds.h"

namespace shared {
class Crossing;
struct ReadingConfig;
}

namespace bridges {

class BridgesAudioView : public engine::Component, public shared::IWordSounds {
public:
    void Initialize(shared::Crossing& crossing, const shared::ReadingConfig& played);

    void PlayFx(const std::string& id) override;
    void SayName(const shared::ReadingBubbleInfo& info) override;
    // Reads a closed part aloud, if it makes a glyph or a word.
    void SayPhrase(const std::string& phrase);
    void PlayStartPhrases(bool tutorial);
    void PlayTapHint();
    void PlayPulseHint();
    void PlaySwipeHelp();
    // After the word that is still being read, if that ends soon.
    engine::Task<> PlayWinPhrase();
    // Goes on when nothing is being said.
    engine::Task<> Silence();

private:
    using Ids = std::vector<std::string>;

    // After the name of what was tapped, which would cut it off.
    engine::Task<> PlayMistakePhrase(shared::ReadingBubbleInfo wanted);
    void SayOneOf(const Ids& ids);
    void Interrupt(const std::string& id);
    void SayNext(Ids ids, float gap = 0);

    const shared::ReadingConfig* config = nullptr;
    bool isTutorial = false; // until the first glyph has been read
};

}
