/*
 * Speaks phrases from a queue whose first entry is the one being heard. Say and Stop change the
 * queue, SpeakFirst plays whatever is then at its front, and FrameEnded moves on once the source
 * has no sound left. Music and ambience are ducked as long as the queue is not empty. Waiting
 * callers are told last, when the queue is in its new state, because they may call Say again at
 * once.
 */
#include "games/shared/sound/Voice.h"
#include "engine/base/Log.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "engine/touch/TouchRouter.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/visit/Lasting.h"
#include "games/shared/visit/Visit.h"
#include <bit>

using namespace engine;

namespace shared {

void Voice::Family::Settings(SettingList& list) {
    list("lines", lines)("ru", byLanguage["ru"])("en", byLanguage["en"])("pick", pick)("restarts", restarts);
}

void Voice::Config::Settings(SettingList& list) {
    list("ducksMusicTo", ducksMusicTo)("ducksAmbientTo", ducksAmbientTo)("duckTime", duckTime)("families", families);
}

Voice::Voice(Scope& scope) : System(scope), config(LoadRecord<Config>(scope, "Voice").value_or(Config{})) {
    // Any touch clears the counts of all reminders, so the next one is spoken at once.
    Engine::Current().Get<TouchRouter>().pressing.Subscribe(*this, [this](const Touch&) { timesDue.clear(); });
}

AudioClip Voice::ClipFor(const std::string& id) {
    const Visit& visit = Visit::Of(*this);
    const std::string folder = "voice/" + visit.Language() + "/";
    std::string line = id;
    if (const auto found = config.families.find(id); found != config.families.end()) {
        Family& family = found->second;
        const auto& own = family.byLanguage[visit.Language()];
        const auto& lines = own.empty() ? family.lines : own;
        // The turns are kept under folder and id, as in "voice/ru/count", so each language goes
        // through a family on its own.
        line = lines.at(Lasting<Turns>(*this, folder + id).Next(family.pick, int(lines.size()), family.restarts));
    }
    const AudioClip clip = AudioClip::Load(GetScope().resources, folder + line);
    if (!clip) Log(LogLevel::Fault, "no phrase '" + folder + line + "'");
    return clip;
}

Task<> Voice::Say(const std::string& id, Busy busy) {
    // Asked before ClipFor, so that a skipped phrase uses up no turn of its family.
    if (busy == Busy::Skip && Speaking()) return {};
    return Say(ClipFor(id), busy);
}

Task<> Voice::Say(AudioClip clip, Busy busy, float pitch) {
    if (busy == Busy::Skip && Speaking()) return {};
    const Phrase phrase{std::move(clip), pitch};
    // Cut takes the whole queue, Wait spares the phrase being spoken, and Queue takes nothing.
    const auto dropped = TakeFrom(busy == Busy::Cut ? 0 : busy == Busy::Wait ? 1 : phrases.size());
    phrases.push_back(phrase);
    if (phrases.size() == 1) SpeakFirst();
    for (const Phrase& one : dropped) one.heard.Cancel(); // last, for those who waited may speak at once
    return phrase.heard;
}

Task<> Voice::Remind(const std::string& id, Busy busy) {
    return MayRemind(id) ? Say(id, busy) : Task<>();
}

bool Voice::MayRemind(const std::string& of) {
    // Powers of two have a single bit: 4 is 100 in binary and is due, 3 is 11 and is not. The
    // count rises even if Say then skips the phrase.
    return std::has_single_bit(++timesDue[of]);
}

void Voice::Stop() {
    const auto dropped = TakeFrom(0);
    // With the queue empty this silences the source and lifts the ducking.
    SpeakFirst();
    for (const Phrase& one : dropped) one.heard.Cancel();
}

std::deque<Voice::Phrase> Voice::TakeFrom(std::size_t first) {
    // The limit matters for Wait, which asks for 1 even when the queue is empty.
    const auto from = phrases.begin() + std::min(first, phrases.size());
    std::deque<Phrase> taken(from, phrases.end());
    phrases.erase(from, phrases.end());
    return taken;
}

void Voice::SpeakFirst() {
    Sounds& sounds = Sounds::Of(*this);
    if (!source) source = sounds.NewSource(Channel::Voice);
    source->Stop();
    if (Speaking()) {
        source->pitch = phrases.front().pitch;
        source->Play(phrases.front().clip);
    }
    ducking.Stop();
    if (config.duckTime <= 0) return Duck(Speaking());
    // The target is 1 while speaking and 0 otherwise. It starts from the present share, so music
    // does not rise between two queued phrases.
    ducking = Animate(*this, [this] { return ducked; }, [this](float share) { Duck(share); }, Speaking(), config.duckTime);
}

void Voice::Duck(float share) {
    ducked = share;
    // A factor of 1 leaves the channel alone, so ducking set by others is not overwritten.
    if (config.ducksMusicTo != 1) Sounds::Of(*this).Duck(Channel::Music, Between(1, config.ducksMusicTo, share));
    if (config.ducksAmbientTo != 1) Sounds::Of(*this).Duck(Channel::Ambient, Between(1, config.ducksAmbientTo, share));
}

void Voice::FrameEnded() {
    if (!Speaking() || !source || source->HasSound()) return;
    // Copied before the phrase is removed, and completed only after the next one has begun.
    const Completion<> heard = phrases.front().heard;
    phrases.pop_front();
    SpeakFirst();
    heard.Complete();
}

}
