// Following a goal that may move, a frame at a time. For a fixed goal and a fixed time there are tweens.
#pragma once
#include "engine/base/Geometry.h"

namespace engine {

// At most `step` nearer, and never beyond the goal.
inline float MoveTowards(float from, float goal, float step) {
    return std::abs(goal - from) <= step ? goal : from + std::copysign(step, goal - from);
}
inline Vector MoveTowards(Vector from, Vector goal, float step) {
    return Distance(from, goal) <= step ? goal : from + (goal - from).Direction() * step;
}

// Arrives softly, in about `smoothTime` seconds. Keep `speed` from frame to frame. For numbers and vectors.
template <class T> T SmoothDamp(T from, std::type_identity_t<T> goal, T& speed, float smoothTime, float seconds) {
    // A critically damped spring, solved exactly so that a long frame cannot shake it.
    const float stiffness = 2 / std::max(smoothTime, 1e-3f);
    const float decay = std::exp(-stiffness * seconds);
    const T away = from - goal, push = (speed + away * stiffness) * seconds;
    speed = (speed - push * stiffness) * decay;
    return goal + (away + push) * decay;
}

}
