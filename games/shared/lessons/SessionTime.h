// How long a child plays an in-app game at one go, and a plain countdown. All times are seconds of the game's clock.
#pragma once
#include "engine/flow/Clock.h"
#include "kit/content/MiniGameProgress.h"
#include "kit/content/StaticConfig.h"

namespace shared {

// A time that grows by some percent with each play, up to a limit.
struct PlayTimeProvider {
    float GetMaxPlayTime(int playIndex) const;
    float CalculateScaleDelta(float time) const { return timeSessionScale * time / 100; }

    float standardPlayTime = 0, maxPlayTime = 0, timeSessionScale = 0;
};

// It ends nothing by itself: a game asks it after each level.
class MinigameSessionController {
public:
    void Initialize(const engine::Clock& clock, const kit::MiniGameProgress& progress, const kit::MinigameSessionConfig& config,
                    float lastSessionDuration);
    // Once true, it stays so.
    bool IsSessionEnded() const { return endedBefore || Played() > length; }
    int SessionDuration() const { return int(Played()); }

private:
    double Played() const { return clock ? clock->time - start : 0; }

    const engine::Clock* clock = nullptr;
    double start = 0, length = 0;
    bool endedBefore = false;
};

class Timer {
public:
    explicit Timer(const engine::Clock& clock, float duration = 0, float initialPercent = 0)
        : clock(&clock), duration(duration), endTime(clock.time + (1 - initialPercent) * duration) {}

    void Reset(float seconds) { *this = Timer(*clock, seconds); }
    bool IsEnded() const { return clock->time >= endTime; }
    float Left() const { return std::max(float(endTime - clock->time), 0.f); }
    // From 0 to 1.
    float GetCompletePercent() const { return duration > 0 ? std::max(1 - Left() / duration, 0.f) : 1; }
    // "3:05"
    std::string LeftString() const;
    void Speedup(float times);

private:
    const engine::Clock* clock;
    float duration;
    double endTime;
};

}
