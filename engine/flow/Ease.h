// How a change is spread over its time: a named ease, or a curve from a file.
#pragma once
#include "engine/base/Names.h"
#include <vector>

namespace engine {

class Node;

// Shake and Punch swing about the start value and come back to it.
NAMED_ENUM(Ease, Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart, InQuint,
           OutQuint, InOutQuint, InSine, OutSine, InOutSine, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InBack,
           OutBack, InOutBack, InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce, Shake, Punch);

float Eased(Ease ease, float share);
// Out to 1, then to and fro, ever less. A swing is there and back on both sides; Ease::Punch has three.
float Punched(float share, float swings);

// In a file: [[time, value], …], smooth through its keys; or [time, value, slope] or [time, value, slope in, slope out].
class Curve {
public:
    struct Key {
        float time = 0, value = 0, slopeIn = 0, slopeOut = 0;
    };
    std::vector<Key> keys;

    // Before the first key and after the last it keeps their values. A curve without keys is 0.
    float At(float time) const;
    // Gives all keys the slopes that lead smoothly through them.
    void Smooth();
};

void Read(Curve& curve, const Node& from);

}
