// Changes of values over time. A tween begins with the next frame's tweens, and reads its start value only when it starts.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/flow/Ease.h"
#include "engine/flow/Task.h"
#include <functional>

namespace engine {

inline constexpr int forEver = -1;

// One running tween; a new kind derives from this. Games hold a Tween instead.
struct TweenRun : Belonging {
    struct Extras;

    TweenRun(float seconds, Ease ease);
    ~TweenRun() override;
    // Reads the start value.
    virtual void Begin() {}
    virtual void Step(float share) = 0;
    virtual void NextRound(bool /*backwards*/) {}
    virtual void Over(bool /*finished*/) {}

    void Silence() override { Change().live = false; }
    void End() override { Finish(false); }
    // Shows the moment `elapsed`, and says whether that is the end.
    bool Show();
    void Finish(bool finished);
    float Length() const;
    Extras& GetExtras();
    TweenRun& Change() {
        plainUntil = 0;
        return *this;
    }

    bool live = true, begun = false, paused = false, unscaled = false, pingPong = false, inSequence = false, over = false;
    Ease ease;
    float elapsed = 0, delay = 0, seconds;
    float plainUntil = 0; // up to here a frame needs only arithmetic, as long as nothing is changed
    int times = 1, round = 0;
    std::unique_ptr<Extras> extras; // what few tweens need
};

// A handle; an old or empty one is harmless. co_await goes on when the tween ends, and says whether it was left to finish.
class Tween {
public:
    Tween() = default;
    Tween(Owner& owner, std::shared_ptr<TweenRun> run);

    Tween After(float delay) const;
    // As if it had played for so long already, its delay included.
    Tween StartAt(float seconds) const;
    // Rounds in all; there and back are two.
    Tween Times(int times) const;
    Tween PingPong() const;
    Tween Along(Curve curve) const;
    Tween Unscaled() const;

    Tween OnStart(std::function<void()> call) const;
    Tween OnStep(std::function<void()> call) const;
    Tween OnComplete(std::function<void()> call) const;
    // On Stop, and at the natural end after OnComplete; not when the owner is destroyed.
    Tween OnKill(std::function<void()> call) const;

    // Leaves the value where it is and never completes. Waiters go on inside this call.
    void Stop() const;
    // Jumps to the end. One that plays for ever is stopped.
    void Complete() const;
    void SetPaused(bool paused) const;
    bool Running() const { return run && run->live; }
    // With its delay and all its rounds.
    float Length() const { return run ? run->Length() : 0; }

    operator Task<>() const;
    using Awaiter = Task<>::Awaiter;
    Awaiter operator co_await() const { return Awaiter(*this); }

protected:
    friend class Sequence;
    std::shared_ptr<TweenRun> run;
};

// Tweens one after another and side by side; it may grow while it runs. Times, PingPong and the like come last.
class Sequence : public Tween {
public:
    Sequence() = default;
    explicit Sequence(Owner& owner);

    Sequence Append(const Tween& tween) const;
    // Beside the one appended last.
    Sequence Join(const Tween& tween) const;
    Sequence Insert(float at, const Tween& tween) const;
    Sequence Interval(float seconds) const;
    Sequence Call(std::function<void()> call) const;
};

template <class T, class Get, class Set> struct ValueTween final : TweenRun {
    ValueTween(Get get, Set set, T to, float seconds, Ease ease)
        : TweenRun(seconds, ease), set(std::move(set)), to(to), get(std::move(get)) {}
    void Begin() override { from = get(); }
    void Step(float share) override { set(Between(from, to, share)); }
    Set set;
    T from{}, to;
    Get get;
};

// Any value for which there is a Between, through two functions.
template <class Get, class Set, class T = std::decay_t<std::invoke_result_t<Get&>>>
Tween Animate(Owner& owner, Get get, Set set, std::type_identity_t<T> to, float seconds, Ease ease = Ease::OutQuad) {
    return Tween(owner, std::make_shared<ValueTween<T, Get, Set>>(std::move(get), std::move(set), to, seconds, ease));
}

// A field that lives as long as the owner does: `Animate(sprite, sprite.color.a, 0, 0.5f)`.
template <class T> Tween Animate(Owner& owner, T& value, std::type_identity_t<T> to, float seconds, Ease ease = Ease::OutQuad) {
    return Animate(owner, [&value] { return value; }, [&value](T now) { value = now; }, to, seconds, ease);
}

// Calls `step` with the eased share, from 0 to 1.
Tween AnimateShare(Owner& owner, float seconds, Ease ease, std::function<void(float)> step);

Tween CallAfter(Owner& owner, float seconds, std::function<void()> call);

// For the engine's frame.
void RunTweens(Clock& clock);

}
