/*
 * Plays effects and voice lines by id, looking a line up in the child's language first. An empty
 * voice id returns a finished task before Say is reached, so it does not cut off a line being
 * spoken.
 */
#include "games/seek/Sound.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;

namespace seek {

void PlaySound(const Owner& owner, const std::string& id) {
    if (!id.empty()) shared::Sounds::Of(owner).Play(id);
}

Task<> PlayVoice(Owner& owner, const std::string& id, int variants) {
    if (id.empty()) return Ready();
    // Recorded variants count from 1, hence the + 1; without variants the id is used bare.
    const std::string phrase = id + (variants > 0 ? "_" + std::to_string(RandomInteger(0, variants) + 1) : "");
    const auto spokenIn = [&](const std::string& locale) {
        return AudioClip::Load(owner.GetScope().resources, "Kovinks/Voice/" + locale + "/" + phrase);
    };
    AudioClip clip = spokenIn(owner.GetScope().Get<VoiceLanguage>().Locale);
    if (!clip) clip = spokenIn("ru");
    if (!clip) Log(LogLevel::Fault, "no phrase '" + phrase + "'");
    shared::Voice::Of(owner).Say(clip);
    return AsTask(owner, Seconds(clip.Length()));
}

}
