/*
 * Works out how long a session may last from the number of sessions before it, and runs a
 * countdown that can be hurried.
 */
#include "games/shared/lessons/SessionTime.h"

namespace shared {

float PlayTimeProvider::GetMaxPlayTime(int playIndex) const {
    float time = standardPlayTime;
    for (int played = 0; played < playIndex; ++played) {
        // The growth compounds: 100 s at 10 percent become 110 s after one play and 121 s after
        // two.
        time += CalculateScaleDelta(time);
        if (time > maxPlayTime) return maxPlayTime;
    }
    return time;
}

void MinigameSessionController::Initialize(const engine::Clock& gameClock, const kit::MiniGameProgress& progress,
                                           const kit::MinigameSessionConfig& config, float lastSessionDuration) {
    // Asked before the clock, start and length change, so that a session that has ended stays
    // ended.
    endedBefore = IsSessionEnded();
    const PlayTimeProvider growth{float(config.TimeMin), float(config.TimeMax), float(config.Scale)};
    length = std::min(std::max(growth.GetMaxPlayTime(progress.SessionCount), growth.standardPlayTime), growth.maxPlayTime);
    clock = &gameClock;
    start = clock->time - lastSessionDuration;
}

std::string Timer::LeftString() const {
    const int seconds = int(Left());
    return std::to_string(seconds / 60) + (seconds % 60 < 10 ? ":0" : ":") + std::to_string(seconds % 60);
}

void Timer::Speedup(float times) {
    // With 60 of 100 s left, doubling saves 30: 30 of 70 s remain, and the completed part jumps
    // from 0.4 to about 0.57.
    const float saved = Left() - Left() / times;
    duration -= saved;
    endTime -= saved;
}

}
