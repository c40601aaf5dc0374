// The device's own volume for music and games, in steps. It follows the system's master volume only in front of a person;
// elsewhere, and without a sound card, it stays at its highest until somebody calls Report.
#pragma once
#include "engine/scene/Scope.h"

namespace engine {

class MediaVolume : public System {
public:
    explicit MediaVolume(Scope& scope);

    // From 0 to 1; 0 on a device that has no steps.
    float Fraction() const { return highestStep < 1 ? 0 : float(step) / float(highestStep); }

    Event<float> changed;
    void Report(int newStep, int newHighestStep);

private:
    Task<> Watch();

    int step = 15, highestStep = 15;
};

}
