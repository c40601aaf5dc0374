/*
 * Plays a game's sounds by id, each through a source of its own, and controls loudness and pause
 * by channel. Play and Stop get their player from PlayerOf, which sets it up at first use, and
 * fade the volume of its source. Levels, ducking and the fade of a paused channel go to the mixer
 * group instead, so the two kinds of fade do not disturb each other. Draw moves the channel fades
 * on in each frame and then holds what sounds on paused channels.
 */
#include "games/shared/sound/Sounds.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"

using namespace engine;

namespace shared {

void Sound::Settings(SettingList& list) {
    list("channel", channel)("clips", clips)("pick", pick)("volume", volume)("loop", loop)("fade", fade)("again", again);
}

static bool InBackground(Channel channel) {
    return channel == Channel::Music || channel == Channel::Ambient;
}

Sounds::Sounds(Scope& scope) : System(scope) {
    ReadResource(scope, "Sounds", [this](const Node& from) { Read(table, from); });
    for (const Channel channel : allChannels) ApplyLevel(channel); // the groups outlive the game before
    Mixer::Current().LetWait(GroupOf(Channel::Voice));
}

Sounds::Player& Sounds::PlayerOf(const std::string& id) {
    Player& player = players[id];
    if (player.source) return player;
    // An id missing from the table gets a default Sound here, and the next line gives it the clip
    // named after it: "match" becomes "sounds/match".
    player.sound = table[id];
    if (player.sound.clips.empty()) player.sound.clips = {AudioClip::Load(GetScope().resources, folder + id)};
    if (!player.sound.clips.front()) Log(LogLevel::Fault, "no sound '" + id + "'");
    player.source = NewSource(player.sound.channel);
    player.source->loop = player.sound.loop;
    return player;
}

const AudioClip& Sounds::NextClip(Player& player) {
    return player.sound.clips[player.turns.Next(player.sound.pick, int(player.sound.clips.size()))];
}

void Sounds::FadeTo(Player& player, float volume) {
    AudioSource& source = *player.source;
    // The old fade must end first. After a Stop it would otherwise go on to silence a sound that
    // Play has just asked for again.
    player.fading.Stop();
    if (player.sound.fade <= 0) source.volume = volume;
    else player.fading = Animate(source, source.volume, volume, player.sound.fade, Ease::Linear).Unscaled();
}

AudioSource& Sounds::Play(const std::string& id) {
    Player& player = PlayerOf(id);
    const Sound& sound = player.sound;
    AudioSource& source = *player.source;
    const bool sounding = source.HasSound(), wasStopping = std::exchange(player.stopping, false);
    if (!sounding) source.volume = 0;
    if (!sounding || wasStopping) FadeTo(player, sound.volume);

    // A loop plays on whatever its `again` says. A Skip sound caught in its fade-out does not
    // count as sounding, so it falls through to the last branch and starts afresh.
    if (!sounding) source.Play(NextClip(player));
    else if (sound.loop || (sound.again == Again::Skip && !wasStopping)) return source;
    else if (sound.again == Again::Overlap) source.PlayOneShot(NextClip(player));
    else {
        source.Stop();
        source.Play(NextClip(player));
    }
    return source;
}

void Sounds::Stop(const std::string& id) {
    if (GetScope().Ended()) return; // its sources have gone before those who would stop them
    Player& player = PlayerOf(id);
    // A second Stop during the fade-out does nothing, so it cannot make the fade start over.
    if (!player.source->HasSound() || std::exchange(player.stopping, true)) return;
    FadeTo(player, 0);
    // Without a fade time FadeTo sets the volume at once and leaves no tween running, so the
    // source is stopped right here.
    if (player.fading.Running()) player.fading.OnComplete([source = player.source] { source->Stop(); });
    else player.source->Stop();
}

void Sounds::StopAll() {
    for (const Ref<AudioSource>& source : AllSources()) source->Stop();
}

bool Sounds::IsPlaying(const std::string& id) const {
    const auto at = players.find(id);
    return at != players.end() && at->second.source && at->second.source->HasSound() && !at->second.stopping;
}

AudioSource& Sounds::NewSource(Channel channel) {
    AudioSource& source = GetScope().Kept().Add("Sound").Add<AudioSource>();
    source.group = GroupOf(channel);
    return source;
}

std::vector<Ref<AudioSource>> Sounds::AllSources() const {
    // Searching from the parent of Kept() also finds sources that the game placed itself, not only
    // those from NewSource.
    return GetScope().Kept().Parent()->FindAllBelow<AudioSource>();
}

void Sounds::SetLevel(Channel channel, float level) {
    strips[channel].level = level;
    ApplyLevel(channel);
}

void Sounds::Duck(Channel channel, float factor) {
    strips[channel].ducking = factor;
    ApplyLevel(channel);
}

void Sounds::ApplyLevel(Channel channel) {
    // Level 0.5 ducked to 0.4 gives a gain of 0.2, about -14 dB. Zero has no logarithm, hence the
    // separate value for silence.
    const float gain = std::min(strips[channel].level * strips[channel].ducking, 1.f) * strips[channel].presence;
    Mixer::Current().SetDecibels(GroupOf(channel), gain > 0 ? 20 * std::log10(gain) : Mixer::silence);
}

void Sounds::SetPaused(Channel channel, bool paused) {
    Strip& strip = strips[channel];
    strip.paused = paused;
    if (paused) return HoldPaused();
    // The list is emptied as it is taken, so the next pause starts with none held. Sources that
    // have gone meanwhile are passed over.
    for (const Ref<AudioSource>& source : std::exchange(strip.held, {}))
        if (source) source->Resume();
}

// Just before the mixer sets off what was started in this frame.
void Sounds::Draw() {
    constexpr float secondsToFade = 1;
    for (auto& [channel, strip] : strips) {
        const float wanted = strip.paused && InBackground(channel) ? 0 : 1;
        if (strip.presence == wanted) continue;
        const float step = GetClock().unscaledFrameTime / secondsToFade;
        // The clamp lands exactly on the wanted value, which the comparison above relies on: from
        // 0.01 with a step of 0.016 towards 0, the result is 0, not -0.006.
        strip.presence = std::clamp(wanted, strip.presence - step, strip.presence + step);
        ApplyLevel(channel);
    }
    // Comes after the fades, so a background channel that has just reached 0 is held in the same
    // frame.
    HoldPaused();
}

void Sounds::HoldPaused() {
    for (auto& [channel, strip] : strips) {
        if (!strip.paused || (InBackground(channel) && strip.presence > 0)) continue;
        for (const Ref<AudioSource>& source : AllSources()) {
            // Only what is playing is held, so SetPaused later resumes nothing that was already
            // silent.
            if (source->group != GroupOf(channel) || !source->IsPlaying()) continue;
            source->Pause();
            strip.held.push_back(source);
        }
    }
}

}
