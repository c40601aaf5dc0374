// One track of a figure: the animation that it plays, those that wait, and the fading from one to the next.
#pragma once
#include "engine/figures/FigureData.h"
#include "engine/flow/Task.h"
#include <deque>

namespace engine {

struct FigurePlay {
    int track = 0; // a higher one takes over only what its poses mention, and lets go at its end
    bool loop = false;
    float speed = 1;
    float delay = 0;          // the last pose is held meanwhile
    float start = 0;          // seconds into the animation
    std::optional<float> mix; // seconds to take over in, instead of the animation's own
};

struct FigureNotice {
    enum class Kind { Ended, Replaced, Event };

    Kind kind = Kind::Ended;
    int track = 0;
    std::string animation, event;
    Completion<> waiters;
};
using FigureNotices = std::vector<FigureNotice>;

class FigureTrack {
public:
    struct Entry {
        const FigureAnimation* animation = nullptr;
        FigurePlay play;
        Completion<> waiters;

        FigureNotice Notice(FigureNotice::Kind kind) const { return {kind, play.track, animation->name, {}, waiters}; }
    };

    // The lowest track keeps its last pose.
    FigureTrack(const Stances& below, bool isLowest);

    void Start(Entry entry, FigureNotices& notices);
    void Queue(Entry entry);
    void Stop(FigureNotices& notices) { Start({}, notices); }
    void Advance(float seconds, FigureNotices& notices);
    // The figure with this track on top of those below.
    const Stances& Over(const Stances& below, double age);

    bool Playing() const { return current.animation && !ended; }
    // Also one that has ended and whose last pose is kept.
    const FigureAnimation* Animation() const { return current.animation; }
    float Time() const { return time; }
    void SetTime(float seconds);
    void SetSpeed(float speed) { current.play.speed = speed; }

private:
    void Begin(Entry entry);
    float PlayOn(float seconds, FigureNotices& notices);
    void EndRound(FigureNotices& notices);

    bool isLowest;
    Entry current;
    std::deque<Entry> queue;
    float time = 0;
    bool atStart = false; // events at this very time are still to come
    bool ended = false;

    float mixSeconds = 0, mixedFor = 0;
    bool wasIdle = true;
    Stances shown, mixedFrom, sample;
    std::vector<Stance::Aspects> mixing; // what the last animation held and this one takes over
};

}
