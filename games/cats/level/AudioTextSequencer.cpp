/*
 * Picks a mouth shape for each frame from the time that has passed since the text began. Play
 * stops the text before it, so one sequence at a time drives the sprite.
 */
#include "games/cats/level/AudioTextSequencer.h"
#include "engine/base/Strings.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace cats {

void AudioTextSequencer::Settings(SettingList& list) {
    list("shapes", shapes);
}

Task<> AudioTextSequencer::Play(const std::string& text, float seconds) {
    Stop();
    return sequence = Sequence(DecodeUtf8(text), seconds);
}

void AudioTextSequencer::Stop() {
    object->Get<SpriteRenderer>().shown = false;
    sequence.Stop();
}

Task<> AudioTextSequencer::Sequence(std::u32string letters, float seconds) {
    const double began = GetClock().time;
    object->Get<SpriteRenderer>().shown = true;
    // Going by the clock keeps the length right, and slow frames skip letters. With 10 letters in
    // 2 seconds, the index after half a second is 2.
    for (std::size_t at = 0; at < letters.size(); at = std::size_t((GetClock().time - began) / seconds * letters.size())) {
        SetSprite(letters[at]);
        co_await NextFrame();
    }
    object->Get<SpriteRenderer>().shown = false;
}

void AudioTextSequencer::SetSprite(char32_t letter) {
    for (const auto& [letters, sprite] : shapes)
        if (Contains(letters, EncodeUtf8(letter))) object->Get<SpriteRenderer>().sprite = sprite;
}

}
