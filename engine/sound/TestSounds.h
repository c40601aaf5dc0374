// A clip for a test, of just the length that it needs.
#pragma once
#include "engine/sound/AudioClip.h"
#include <cmath>
#include <vector>

namespace engine {

inline AudioClip TestTone(std::string name, float seconds) {
    constexpr int framesPerSecond = 12000;
    std::vector<float> samples(std::lround(seconds * framesPerSecond));
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = 0.4f * std::sin(float(i % 40) * (6.2831853f / 40));
    return AudioClip::FromSamples(std::move(name), samples, framesPerSecond);
}

}
