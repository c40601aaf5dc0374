// Speaks one phrase at a time, in the child's language: `Voice::Of(*this).Say("start")`.
// An id says the clip "voice/<ru or en>/<id>", unless the game's Voice.json makes it a family of phrases:
//
//     { "families": { "praise": { "pick": "NoRepeat", "lines": ["praise_1", "praise_2"], "ru": ["praise_1"] } } }
#pragma once
#include "engine/scene/Scope.h"
#include "engine/sound/AudioClip.h"
#include "games/shared/sound/Turns.h"
#include <deque>

namespace engine {
class AudioSource;
}

namespace shared {

// What a phrase does while another is spoken. Cut also drops those that wait; Wait takes their place; Queue goes behind them.
enum class Busy { Cut, Skip, Wait, Queue };

class Voice : public engine::System {
public:
    explicit Voice(engine::Scope& scope);
    static Voice& Of(const engine::Owner& owner) { return owner.GetScope().Get<Voice>(); }

    // co_await always goes on, and says whether the phrase was heard out. An id without a clip is a fault.
    engine::Task<> Say(const std::string& id, Busy busy = Busy::Cut);
    engine::Task<> Say(engine::AudioClip clip, Busy busy = Busy::Cut, float pitch = 1);
    // Also drops what waits.
    void Stop();
    // For what is due again and again until the child does something. As long as it touches nothing, this says it only the
    // first, second, fourth, eighth … time.
    engine::Task<> Remind(const std::string& id, Busy busy = Busy::Cut);
    // The same as a question, for whoever says it by other means.
    bool MayRemind(const std::string& of);
    // Also while the host holds the phrase.
    bool Speaking() const { return !phrases.empty(); }

    void FrameEnded() override;

private:
    struct Family {
        void Settings(engine::SettingList& list);

        std::vector<std::string> lines;
        std::map<std::string, std::vector<std::string>> byLanguage; // in place of `lines`
        Pick pick = Pick::NoRepeat;                                 // the turns go on from visit to visit
        int restarts = 1;                                           // see Turns
    };
    struct Config {
        void Settings(engine::SettingList& list);

        float ducksMusicTo = 1, ducksAmbientTo = 1; // factors, while a phrase is spoken
        float duckTime = 0;                         // seconds, down and up
        std::map<std::string, Family> families;
    };
    struct Phrase {
        engine::AudioClip clip;
        float pitch;
        engine::Completion<> heard;
    };

    engine::AudioClip ClipFor(const std::string& id);
    std::deque<Phrase> TakeFrom(std::size_t first);
    void SpeakFirst();
    void Duck(float share);

    Config config;
    float ducked = 0; // from 0 to 1
    engine::Tween ducking;
    engine::Ref<engine::AudioSource> source;
    std::deque<Phrase> phrases;               // the first is being spoken
    std::map<std::string, unsigned> timesDue; // reminders, since the last press
};

}
