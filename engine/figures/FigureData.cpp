/*
 * Works out how a figure stands at a given time. Sample finds the keys around that time and moves
 * each number of each part from one to the other, in the way of travel that the later key names.
 * The smooth way also looks at the legs before and after, so that a value keeps its speed through
 * a key. Approach moves one pose towards another in chosen aspects, and a wobble adds its sway to
 * whatever pose it is given.
 */
#include "engine/figures/FigureData.h"
#include "engine/flow/Ease.h"

namespace engine {

namespace {

using Key = FigureAnimation::Key;
using Travel = FigureAnimation::Travel;

// The way from one key to the next.
struct Leg {
    const Key *from = nullptr, *to = nullptr;

    float Seconds() const { return from ? to->time - from->time : 0; }
    // A leg that is empty or takes no time has speed 0, so the smooth way sets off gently from a
    // first key and settles gently on a last one.
    float Speed(std::size_t part, float Stance::* number) const {
        return Seconds() > 0 ? (to->stances[part].*number - from->stances[part].*number) / Seconds() : 0;
    }
};

float Travelled(Travel travel, float share) {
    switch (travel) {
    case Travel::Fast: return Eased(Ease::OutCubic, share);
    case Travel::Heavy: return Eased(Ease::InQuad, share);
    // Shoots past the goal, to about 1.2 at share 0.4, and ends at 1 because the cosine of 2.5 pi
    // is 0.
    case Travel::Spring: return 1 - std::exp(-4 * share) * std::cos(2.5f * pi * share);
    default: return share;
    }
}

// A value flows through a pose that lies on its way, and rests where it turns back.
float SpeedAtKey(float arriving, float leaving) {
    // The harmonic mean leans towards the slower side: 2 and 6 give 3, not 4. It stays below twice
    // the slower speed, which keeps the curve from running past a key.
    return arriving * leaving > 0 ? 2 * arriving * leaving / (arriving + leaving) : 0;
}

// How far a value has come on the smooth curve that begins and ends at these speeds.
float Flowed(float meanSpeed, float firstSpeed, float lastSpeed, float seconds, float share) {
    const float left = 1 - share;
    return seconds * share * (meanSpeed * share * (3 - 2 * share) + left * (firstSpeed * left - lastSpeed * share));
}

}

void Stance::Approach(const Stance& other, Aspects aspects, float share) {
    // Picture and order switch at once, so a share of 0 has to leave before them.
    if (!aspects || share <= 0) return;
    for (std::size_t i = 0; i < numbers.size(); ++i)
        if (aspects >> i & 1) this->*numbers[i] = Between(this->*numbers[i], other.*numbers[i], share);
    if (aspects & pictureAspect) picture = other.picture;
    if (aspects & orderAspect) over = other.over;
}

void FigureWobble::AddTo(Stances& stances, double time) const {
    stances[part].*number += by * float(std::sin(2 * pi * time / every));
}

void FigureAnimation::Sample(float time, bool looped, Stances& into) const {
    const int last = int(keys.size()) - 1;
    int next = std::min(1, last);
    while (next < last && keys[next].time <= time) ++next;
    // Picture and order have no in-between: they are the coming key's during the whole leg. With a
    // single key, this pose is already the result.
    into = keys[next].stances;

    const bool seamless = looped && keys.front().stances == keys.back().stances;
    const auto legTo = [&](int key) {
        // First and last key are the same pose here, so legs are counted round: with last = 3, leg
        // 0 becomes 3 and leg 4 becomes 1. The loop then passes its seam without a halt.
        if (seamless && last > 0) key = (key + last - 1) % last + 1;
        return key >= 1 && key <= last ? Leg{&keys[key - 1], &keys[key]} : Leg{};
    };
    const Leg before = legTo(next - 1), leg = legTo(next), after = legTo(next + 1);
    const float seconds = leg.Seconds();
    if (seconds <= 0) return;

    const float share = std::clamp((time - leg.from->time) / seconds, 0.f, 1.f);
    const float travelled = Travelled(leg.to->travel, share);
    for (std::size_t part = 0; part < into.size(); ++part)
        for (const auto number : Stance::numbers) {
            const float start = leg.from->stances[part].*number;
            float& value = into[part].*number;
            if (value == start) continue;
            if (leg.to->travel != Travel::Flow) {
                value = Between(start, value, travelled);
                continue;
            }
            const float speed = leg.Speed(part, number);
            const float firstSpeed = SpeedAtKey(before.Speed(part, number), speed);
            const float lastSpeed = SpeedAtKey(speed, after.Speed(part, number));
            value = start + Flowed(speed, firstSpeed, lastSpeed, seconds, share);
        }
}

int FigureData::FindPart(std::string_view partName) const {
    const auto found = std::ranges::find(parts, partName, &Part::name);
    return found == parts.end() ? -1 : int(found - parts.begin());
}

const FigureAnimation* FigureData::FindAnimation(std::string_view animation) const {
    const auto found = animations.find(animation);
    return found == animations.end() ? nullptr : &found->second;
}

}
