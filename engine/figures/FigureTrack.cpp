/*
 * Moves one track's animation through time and lays its pose over the stances of the tracks below.
 * Advance spends the seconds on the delay and then on playing, and adds notices of events and ends
 * to the caller's list. Over samples the animation and fades it in from what was shown when it
 * began. Start, Queue and EndRound all change animations through Begin, which takes the result of
 * the last Over as the start of the fade.
 */
#include "engine/figures/FigureTrack.h"

namespace engine {

using Kind = FigureNotice::Kind;

static constexpr float lettingGoSeconds = 0.2f;
static constexpr float rounding = 1e-5f;
static constexpr int mostRoundsAtOnce = 100; // whatever the speed, a frame ends

FigureTrack::FigureTrack(const Stances& below, bool isLowest)
    : isLowest(isLowest), shown(below), mixedFrom(below), mixing(below.size()) {}

void FigureTrack::Start(Entry entry, FigureNotices& notices) {
    if (Playing()) notices.push_back(current.Notice(Kind::Replaced));
    for (const Entry& waiting : queue) notices.push_back(waiting.Notice(Kind::Replaced));
    queue.clear();
    // An empty entry lets go of the current animation; on a track without one there is nothing to
    // do.
    if (entry.animation || current.animation) Begin(std::move(entry));
}

void FigureTrack::Queue(Entry entry) {
    if (Playing()) queue.push_back(std::move(entry));
    else Begin(std::move(entry));
}

void FigureTrack::SetTime(float seconds) {
    if (current.animation) time = std::clamp(seconds, 0.f, current.animation->Length());
}

void FigureTrack::Begin(Entry entry) {
    const bool wasMixing = mixedFor < mixSeconds;
    // An interrupted fade keeps its aspects, since what it was leaving is still partly shown. A
    // finished one is forgotten. This needs the old animation and mixing times, so it comes before
    // they are overwritten.
    for (std::size_t part = 0; part < mixing.size(); ++part) {
        if (!wasMixing) mixing[part] = isLowest ? Stance::allAspects : 0;
        for (const FigureAnimation* animation : {current.animation, entry.animation})
            if (animation) mixing[part] |= animation->mentions[part];
    }
    wasIdle = !current.animation && !isLowest;
    mixedFrom = shown;
    mixedFor = 0;
    mixSeconds = entry.play.mix.value_or(entry.animation ? entry.animation->mix : lettingGoSeconds);

    current = std::move(entry);
    SetTime(current.play.start);
    atStart = true;
    ended = false;
}

// What is left of the time when an animation ends belongs to the next.
void FigureTrack::Advance(float seconds, FigureNotices& notices) {
    for (int round = 0; round < mostRoundsAtOnce && Playing() && seconds > 0; ++round) {
        const float waited = std::clamp(current.play.delay, 0.f, seconds);
        current.play.delay -= waited;
        seconds -= waited;
        if (seconds > 0) seconds -= PlayOn(seconds, notices);
    }
    // Time that no animation used still moves the fade on, so a track that has let go finishes
    // fading out.
    mixedFor += seconds;
}

// Up to the animation's end at most; answers how long that took.
float FigureTrack::PlayOn(float seconds, FigureNotices& notices) {
    const float length = current.animation->Length();
    const float speed = std::max(current.play.speed, 0.f);
    // At speed 0 the end is never reached, and nothing is divided by zero.
    const float toEnd = speed > 0 ? (length - time) / speed : INFINITY;
    const bool ends = toEnd <= seconds + rounding;
    const float taken = std::min(seconds, toEnd);
    const float before = time;
    time = ends ? length : time + taken * speed;
    mixedFor += taken;

    for (const FigureAnimation::Key& key : current.animation->keys) {
        // A key at the time reached last frame is not told again. The start of a round is the
        // exception, or events at 0 would be lost.
        const bool reached = (key.time > before || (atStart && key.time == before)) && key.time <= time;
        if (reached && !key.event.empty())
            notices.push_back({Kind::Event, current.play.track, current.animation->name, key.event});
    }
    atStart = false;
    if (ends) EndRound(notices);
    return taken;
}

void FigureTrack::EndRound(FigureNotices& notices) {
    notices.push_back(current.Notice(Kind::Ended));
    // A waiting animation goes before another round of a loop.
    if (!queue.empty()) {
        Begin(std::move(queue.front()));
        queue.pop_front();
    } else if (current.play.loop && current.animation->Length() > 0) {
        time = 0;
        atStart = true;
    } else if (isLowest || current.play.loop) ended = true;
    else Begin({});
}

const Stances& FigureTrack::Over(const Stances& below, double age) {
    shown = below;
    const bool delayed = current.play.delay > 0;
    if (delayed && wasIdle) mixedFrom = below; // nothing to hold yet
    if (current.animation && !delayed) {
        current.animation->Sample(time, current.play.loop, sample);
        for (const FigureWobble& wobble : current.animation->wobbles) wobble.AddTo(sample, age);
        for (std::size_t part = 0; part < shown.size(); ++part)
            shown[part].Approach(sample[part], current.animation->mentions[part]);
    }

    const float share = delayed ? 0 : mixedFor < mixSeconds ? mixedFor / mixSeconds : 1;
    // Eases the fade in and out: after a quarter of it the old pose still weighs 1 - 0.0625 * 2.5
    // = 0.84.
    const float old = 1 - share * share * (3 - 2 * share);
    const Stance::Aspects fading = delayed ? Stance::allAspects : Stance::allNumbers; // pictures change at once
    for (std::size_t part = 0; part < shown.size(); ++part) shown[part].Approach(mixedFrom[part], mixing[part] & fading, old);
    return shown;
}

}
