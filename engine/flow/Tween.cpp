/*
 * Plays tweens and sequences of them on a clock. A new tween is kept by its owner and listed in
 * the owner's clock; RunTweens then adds the frame's time to each, Show turns the elapsed time
 * into a share of the current round, and Step applies it. Finish ends a run once, whether it was
 * played out, stopped or failed, and ended runs leave the list after the loop. A sequence is
 * itself a tween, whose Step sets the time of the tweens it holds, so the clock passes over those.
 */
#include "engine/flow/Tween.h"
#include "engine/base/Guarded.h"
#include "engine/base/Log.h"
#include "engine/flow/Clock.h"
#include <limits>

namespace engine {

// Sixty sixtieths are a second.
static constexpr float slack = 1e-4f;

// Made on first use by GetExtras. A tween without extras can take the short path in RunTweens.
struct TweenRun::Extras {
    std::optional<Curve> curve;
    std::function<void()> onStart, onStep, onComplete, onKill;
    Completion<> outcome;
};

static void Tell(const std::function<void()>& call) {
    if (call) Guarded("a tween's callback failed", call);
}

TweenRun::TweenRun(float seconds, Ease ease) : Belonging(Kind::Tween), ease(ease), seconds(std::max(seconds, 0.f)) {}

// Defined here because Extras is complete only in this file.
TweenRun::~TweenRun() = default;

TweenRun::Extras& TweenRun::GetExtras() {
    if (!extras) Change().extras = std::make_unique<Extras>();
    return *extras;
}

float TweenRun::Length() const {
    // The delay counts once, not per round: a delay of 1 and three rounds of 2 seconds make 7.
    return times == forEver ? std::numeric_limits<float>::infinity() : delay + seconds * float(times);
}

// Shows the state at the elapsed time and tells whether the end is reached; false also if a
// callback ended the tween. With rounds of 2 seconds, ping-pong and no delay, 2.5 elapsed gives
// 1.25 rounds: round 1, backwards, a share of 0.75.
bool TweenRun::Show() {
    const float played = elapsed - delay;
    if (played < -slack) return false;
    if (!begun) {
        if (extras) Tell(std::exchange(extras->onStart, nullptr)); // taken out: it may complete this tween
        // If onStart completed the tween, a nested Show has already begun and ended it.
        if (!live) return false;
        begun = true;
        Begin();
    }
    const bool last = elapsed + slack >= Length();
    const float rounds = seconds > 0 ? std::max(played, 0.f) / seconds : 0;
    // At the very end rounds may equal times, a round that does not exist. The last round is kept
    // and its share set to 1, so the final value is exact.
    const int now = last ? times - 1 : int(rounds);
    const bool backwards = pingPong && now % 2 == 1;
    // Called once even if a long frame passes several rounds.
    if (std::exchange(round, now) != now) NextRound(backwards);
    if (!live) return false;
    const float forwards = last ? 1 : rounds - float(now), share = backwards ? 1 - forwards : forwards;
    Step(extras && extras->curve ? extras->curve->At(share) : Eased(ease, share));
    if (extras && live) Tell(extras->onStep);
    return elapsed + slack >= Length(); // asked again: a sequence may have grown in its last step
}

// The first call counts, so callbacks may stop or complete the tween again. The tweens of a
// sequence end first, then come onComplete and onKill, and the waiters go on last. A run that was
// no longer live skips its callbacks but still settles its outcome.
void TweenRun::Finish(bool finished) {
    if (std::exchange(over, true)) return;
    const bool heard = std::exchange(Change().live, false);
    Unlink();
    Over(finished);
    if (!extras) return;
    if (heard && finished && !inSequence) Tell(extras->onComplete);
    if (heard) Tell(extras->onKill);
    if (finished) extras->outcome.Complete();
    else extras->outcome.Cancel();
}

static void ShowAndFinish(TweenRun& run) {
    if (run.Show() && run.live) run.Finish(true);
}

// An endless tween counts from its latest round: a float that holds days has no room for a frame.
static void ForgetWholeRounds(TweenRun& run) {
    if (run.times != forEver) return;
    // Ping-pong forgets rounds in pairs to keep its direction: of round 5, 4 are dropped and 1
    // remains.
    const int whole = run.pingPong ? run.round / 2 * 2 : run.round;
    run.elapsed -= run.seconds * float(whole);
    run.round -= whole;
}

static void Advance(TweenRun& run, const Clock& clock) {
    const float seconds = run.unscaled ? clock.unscaledFrameTime : clock.frameTime;
    if (!run.live || run.paused || run.inSequence || seconds <= 0) return;
    run.elapsed += seconds;
    ShowAndFinish(run);
    ForgetWholeRounds(run);
    const bool plain = run.live && run.begun && !run.extras && !run.paused && !run.unscaled;
    // Until just before the end of the first round, RunTweens may call Step directly. Start, end
    // and change of round need Show.
    if (plain) run.plainUntil = run.delay + run.seconds - 2 * slack;
}

static void ForgetEnded(std::vector<std::shared_ptr<TweenRun>>& tweens) {
    std::vector<std::shared_ptr<TweenRun>> ended; // freed last: what a callback has captured may start tweens as it goes
    for (auto& run : tweens)
        if (run->over) ended.push_back(std::move(run));
    std::erase(tweens, nullptr);
}

void RunTweens(Clock& clock) {
    const float seconds = clock.frameTime;
    bool anyGone = false;
    // By index, up to the present count: callbacks start new tweens. The list keeps each alive until the loop is over.
    for (std::size_t i = 0, count = clock.tweens.size(); i < count; ++i) {
        TweenRun& run = *clock.tweens[i];
        try {
            if (const float elapsed = run.elapsed + seconds; elapsed < run.plainUntil && seconds > 0) [[likely]] {
                run.elapsed = elapsed;
                const float share = (elapsed - run.delay) / run.seconds;
                // The same fall-off as the ease, written out: a share of 0.5 gives 0.75.
                run.Step(run.ease == Ease::OutQuad ? share * (2 - share) : Eased(run.ease, share));
                continue;
            }
            Advance(run, clock);
        } catch (...) {
            LogFailure(std::current_exception(), "a tween failed");
            // Counts as stopped, so that its waiters go on, and the other tweens still get their
            // frame.
            run.Finish(false);
        }
        anyGone |= run.over;
    }
    if (anyGone) ForgetEnded(clock.tweens);
}

Tween::Tween(Owner& owner, std::shared_ptr<TweenRun> started) : run(std::move(started)) {
    owner.Keep(*run);
    // A run that is no longer live after Keep ends at once and does not enter the list.
    if (run->live) owner.GetClock().tweens.push_back(run);
    else run->End();
}

Tween Tween::After(float delay) const {
    if (run) run->Change().delay = std::max(delay, 0.f);
    return *this;
}

Tween Tween::StartAt(float seconds) const {
    // The time includes the delay: After(1) and StartAt(1.5) begin a tween of 2 seconds at a share
    // of 0.25.
    if (run) run->Change().elapsed = std::max(seconds, 0.f);
    return *this;
}

Tween Tween::Times(int times) const {
    // A negative count plays for ever, and 0 plays once.
    if (run) run->Change().times = times < 0 ? forEver : std::max(times, 1);
    return *this;
}

Tween Tween::PingPong() const {
    if (run) run->Change().pingPong = true;
    return *this;
}

Tween Tween::Along(Curve curve) const {
    if (run) run->GetExtras().curve = std::move(curve);
    return *this;
}

Tween Tween::Unscaled() const {
    if (run) run->Change().unscaled = true;
    return *this;
}

Tween Tween::OnStart(std::function<void()> call) const {
    if (run) run->GetExtras().onStart = std::move(call);
    return *this;
}

Tween Tween::OnStep(std::function<void()> call) const {
    if (run) run->GetExtras().onStep = std::move(call);
    return *this;
}

Tween Tween::OnComplete(std::function<void()> call) const {
    if (run) run->GetExtras().onComplete = std::move(call);
    return *this;
}

Tween Tween::OnKill(std::function<void()> call) const {
    if (run) run->GetExtras().onKill = std::move(call);
    return *this;
}

void Tween::Stop() const {
    // The copy keeps the run alive if a callback drops the last handle to it.
    if (const auto kept = run) kept->Finish(false);
}

void Tween::Complete() const {
    // An endless tween has no end to jump to, so it is stopped.
    if (!Running() || run->times == forEver) return Stop();
    if (run->begun && run->elapsed + slack >= run->Length()) return; // called from its last step
    const auto kept = run;
    kept->elapsed = kept->Length();
    ShowAndFinish(*kept);
}

void Tween::SetPaused(bool paused) const {
    if (run) run->Change().paused = paused;
}

Tween::operator Task<>() const {
    if (!run) return {};
    // The run may have ended without an outcome, so the elapsed time tells whether it was played
    // out. An empty Task counts as stopped.
    if (run->over) return run->begun && run->elapsed + slack >= run->Length() ? Ready() : Task<>();
    return run->GetExtras().outcome;
}

namespace {

struct SequenceRun final : TweenRun {
    struct Entry {
        float start;
        std::shared_ptr<TweenRun> tween; // or else
        std::function<void()> call;
        bool done = false;
    };

    // Linear, so that share times seconds is the time within the round.
    SequenceRun() : TweenRun(0, Ease::Linear) {}

    void Add(Entry entry) {
        seconds = std::max(seconds, entry.start + (entry.tween ? entry.tween->Length() : 0));
        entries.push_back(std::move(entry));
    }

    void Step(float share) override {
        const float now = share * seconds;
        if (backwards)
            for (std::size_t i = entries.size(); i-- > 0 && live;) StepBack(i, now);
        else
            for (std::size_t i = 0; i < entries.size() && live; ++i) StepOn(i, now);
    }

    // By index: a callback may add entries.
    void StepOn(std::size_t i, float now) {
        if (entries[i].done || now + slack < entries[i].start) return;
        // Copied, and the entry is looked up again afterwards, since callbacks in Show may make
        // the list grow and move.
        const auto tween = entries[i].tween;
        if (!tween) return CallOnce(i);
        if (!tween->live) return;
        tween->elapsed = now - entries[i].start;
        if (!tween->Show()) return;
        entries[i].done = true;
        // Finish leaves onComplete out for tweens in a sequence, so it is told here, once in each
        // forward round.
        if (tween->extras && tween->live) Tell(tween->extras->onComplete);
    }

    // Entries still ahead on the way back are left alone. One that starts at 2 and lasts 1 second
    // is shown at 0.5 when the time is 2.5, and is done at 2.
    void StepBack(std::size_t i, float now) {
        if (entries[i].done) return;
        const auto tween = entries[i].tween;
        const float played = now - entries[i].start;
        if (!tween) return played <= slack ? CallOnce(i) : void();
        if (played > tween->Length()) return;
        entries[i].done = played <= tween->delay;
        Rewind(*tween, played);
    }

    void CallOnce(std::size_t i) {
        entries[i].done = true;
        // Calls a copy, because the call may add entries and move the original.
        Tell(std::function(entries[i].call));
    }

    static void Rewind(TweenRun& tween, float to) {
        if (!tween.live) return;
        // Not below the delay, where Show would show nothing.
        tween.elapsed = std::max(to, tween.delay);
        tween.Show();
    }

    void NextRound(bool nowBackwards) override {
        // Plays the old round to its end first, or a long frame would skip calls and final values.
        // The direction changes last because Step depends on it.
        Step(backwards ? 0 : 1);
        for (std::size_t i = entries.size(); i-- > 0 && live;) {
            entries[i].done = false;
            // A repeated round starts afresh, so the tweens are set back from last to first, and
            // the earliest has the final word on a shared value.
            if (!pingPong && entries[i].tween) Rewind(*entries[i].tween, 0);
        }
        backwards = nowBackwards;
    }

    void Over(bool finished) override {
        for (const Entry& entry : std::vector(entries))
            if (entry.tween) entry.tween->Finish(finished);
    }

    void Silence() override {
        TweenRun::Silence();
        for (const Entry& entry : entries)
            if (entry.tween) entry.tween->Silence();
    }

    std::vector<Entry> entries;
    // Where Join puts its tween: the start of what was last appended, called or waited for.
    float lastStart = 0;
    bool backwards = false;
};

struct ShareRun final : TweenRun {
    ShareRun(float seconds, Ease ease, std::function<void(float)> step) : TweenRun(seconds, ease), step(std::move(step)) {}
    void Step(float share) override {
        // CallAfter passes no step, as it needs just the time.
        if (step) step(share);
    }
    std::function<void(float)> step;
};

}

// Still empty, it has no length and would complete in the first frame that advances it, so fill it
// before then.
Sequence::Sequence(Owner& owner) : Tween(owner, std::make_shared<SequenceRun>()) {}

Sequence Sequence::Append(const Tween& tween) const {
    // Appending 1 second, joining 2 and appending another gives starts at 0, 0 and 2.
    if (Running()) static_cast<SequenceRun&>(*run).lastStart = run->seconds;
    return Join(tween);
}

Sequence Sequence::Join(const Tween& tween) const {
    return Insert(run ? static_cast<SequenceRun&>(*run).lastStart : 0, tween);
}

Sequence Sequence::Insert(float at, const Tween& tween) const {
    // A sequence that is over cannot play the tween, so it is stopped rather than left to run
    // alone.
    if (!Running()) tween.Stop();
    if (!tween.Running()) return *this;
    if (tween.run->times == forEver) throw std::logic_error("a sequence cannot hold a tween that plays for ever");
    // From now on the clock's Advance passes over it, and the sequence sets its time.
    tween.run->Change().inSequence = true;
    static_cast<SequenceRun&>(*run).Add({at, tween.run});
    return *this;
}

Sequence Sequence::Interval(float seconds) const {
    if (!Running()) return *this;
    static_cast<SequenceRun&>(*run).lastStart = run->seconds;
    run->seconds += seconds;
    return *this;
}

Sequence Sequence::Call(std::function<void()> call) const {
    if (Running()) static_cast<SequenceRun&>(*run).Add({run->seconds, nullptr, std::move(call)});
    // Adds no time, but lets a Join that follows start together with the call.
    return Interval(0);
}

Tween AnimateShare(Owner& owner, float seconds, Ease ease, std::function<void(float)> step) {
    return Tween(owner, std::make_shared<ShareRun>(seconds, ease, std::move(step)));
}

Tween CallAfter(Owner& owner, float seconds, std::function<void()> call) {
    // Stopping the tween before its time means the call is not made.
    return AnimateShare(owner, seconds, Ease::Linear, nullptr).OnComplete(std::move(call));
}

}
