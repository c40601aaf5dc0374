// All sound passes through here, in named groups with a level each; and here tests observe what a child would hear.
#pragma once
#include "engine/flow/Tween.h"
#include "engine/scene/Scope.h"
#include <set>

namespace engine {

class AudioSource;
class Speaker;

struct PlayedSound {
    std::string clip, group;
    float volume = 1; // the source's, without the group's level
    double at = 0;    // the app's unscaled time
};

class Mixer : public System {
public:
    explicit Mixer(Scope& scope);
    ~Mixer() override;
    static Mixer& Current();

    // The group that all others pass through.
    static constexpr const char* master = "Master";
    static constexpr float silence = -80;
    // Where sources with a spatial blend are heard from, in the world.
    Vector listener;

    // A group exists once it is named, and begins at 0 dB, the full level.
    void SetDecibels(const std::string& group, float level) { decibels[group] = level; }
    float Decibels(std::string_view group) const;
    // In place of a fade of this group that is under way.
    void Fade(const std::string& group, float toDecibels, float seconds);
    // The factor for a sound of this group.
    float Gain(std::string_view group) const;

    // While the app has turned the master down, this group's sounds and patient sources wait; the others go on unheard.
    void LetWait(std::string group) { patient.insert(std::move(group)); }
    // Also while the app is paused.
    bool Waits(const std::string& group, bool isPatient = false) const;

    // All that was started, oldest first. Kept only while no person listens (see EngineOptions::live).
    const std::vector<PlayedSound>& Played() const { return played; }
    int TimesPlayed(std::string_view clip) const;
    void ForgetPlayed() { played.clear(); }
    // The names of the clips that sound now.
    std::vector<std::string> Sounding() const;
    // The root mean square of the last frame's output; 0 on a sound card.
    float Loudness() const { return loudness; }

    void FrameEnded() override;

private:
    friend AudioSource;
    void Admit(AudioSource& source, PlayedSound sound);
    void SetGains();
    void RefreshSources();

    std::map<std::string, float, std::less<>> decibels;
    std::map<std::string, Tween> fades;
    std::set<std::string> patient;
    std::unique_ptr<Speaker> speaker; // opened for the first sound
    std::vector<Ref<AudioSource>> sources;
    std::vector<PlayedSound> played;
    float loudness = 0;
};

void AddSoundComponents(class Components& components);

}
