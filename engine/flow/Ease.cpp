/*
 * Turns a share of time into a share of change, by formula for a named ease or by cubic pieces
 * between a curve's keys. Eased answers Shake, Punch, Linear and the two ends itself, then gets
 * family and variant by arithmetic on the enum value, so Ease and Family must keep matching
 * orders. Curve::At needs keys in order of time and uses the slopes that Smooth or the file has
 * set.
 */
#include "engine/flow/Ease.h"
#include "engine/base/Geometry.h"
#include <algorithm>

namespace engine {

namespace {

// The eases come in threes (in, out, both), in this order, and all three follow from the first.
enum class Family { Quad, Cubic, Quart, Quint, Sine, Expo, Circ, Back, Elastic, Bounce };

// Four parabolas of one width, each raised so that it meets the next at 1: at t = 1 / 2.75 the
// first gives 1, and the second 0.25 + 0.75.
float Bounced(float t) {
    const auto arc = [t](float middle, float top) { return 7.5625f * (t - middle / 2.75f) * (t - middle / 2.75f) + top; };
    if (t < 1 / 2.75f) return arc(0, 0);
    if (t < 2 / 2.75f) return arc(1.5f, 0.75f);
    if (t < 2.5f / 2.75f) return arc(2.25f, 0.9375f);
    return arc(2.625f, 0.984375f);
}

float In(Family family, float t) {
    switch (family) {
    case Family::Quad: return t * t;
    case Family::Cubic: return t * t * t;
    case Family::Quart: return t * t * t * t;
    case Family::Quint: return t * t * t * t * t;
    case Family::Sine: return 1 - std::cos(t * pi / 2);
    // At 0 this is still 2^-10, so the exact start comes from Eased, which answers t <= 0 itself.
    case Family::Expo: return std::exp2(10 * (t - 1));
    case Family::Circ: return 1 - std::sqrt(1 - t * t);
    case Family::Back: return t * t * (2.70158f * t - 1.70158f);
    case Family::Elastic: return std::exp2(10 * (t - 1)) * std::cos((t - 1) * 2 * pi / 0.3f);
    case Family::Bounce: return 1 - Bounced(1 - t);
    }
    return t;
}

}

float Punched(float t, float swings) {
    // The swing halves with every half period, which leaves a first peak of about 0.72; 1.38 lifts
    // that to 1.
    return t <= 0 || t >= 1 ? 0 : std::sin(t * swings * 2 * pi) * std::exp2(-2 * swings * t) * 1.38f;
}

float Eased(Ease ease, float t) {
    if (t <= 0) return 0;
    if (ease == Ease::Shake) return t >= 1 ? 0 : std::sin(t * 4 * pi) * (1 - t);
    if (ease == Ease::Punch) return Punched(t, 3);
    if (t >= 1) return 1;
    if (ease == Ease::Linear) return t;
    // InOutCubic is 6: (6 - 1) / 3 = 1 is Cubic, and the remainder 2 means both.
    const auto family = Family((int(ease) - 1) / 3);
    switch ((int(ease) - 1) % 3) {
    case 0: return In(family, t);
    case 1: return 1 - In(family, 1 - t);
    default: return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
    }
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    // Negated so that a NaN time ends here too; upper_bound would give the end for it.
    if (!(time > keys.front().time)) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    // The first key later than time, so span is above 0 even where keys share a time.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    const Key &from = next[-1], &to = *next;
    const float span = to.time - from.time, t = (time - from.time) / span, rest = 1 - t;
    // The slope term is 0 at both keys, so it bends the curve without moving it off their values.
    return Between(from.value, to.value, t * t * (3 - 2 * t)) + span * t * rest * (from.slopeOut * rest - to.slopeIn * t);
}

// Along the neighbours; level at a peak, so that the curve does not overshoot it.
static float SmoothSlope(const std::vector<Curve::Key>& keys, std::size_t at) {
    const Curve::Key &before = keys[at ? at - 1 : at], &key = keys[at], &after = keys[std::min(at + 1, keys.size() - 1)];
    const bool inner = at > 0 && at + 1 < keys.size();
    // Equal times, as with a single key, would divide by zero. Values 0, 2, 1 give 2 * -1, so the
    // middle key is level.
    if (after.time == before.time || (inner && (key.value - before.value) * (after.value - key.value) <= 0)) return 0;
    return (after.value - before.value) / (after.time - before.time);
}

void Curve::Smooth() {
    for (std::size_t i = 0; i < keys.size(); ++i) keys[i].slopeIn = keys[i].slopeOut = SmoothSlope(keys, i);
}

}
