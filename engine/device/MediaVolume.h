// The device's own volume for music and games, in steps. On a desktop it stays at its highest until somebody calls Report.
#pragma once
#include "engine/scene/Scope.h"

namespace engine {

class MediaVolume : public System {
public:
    using System::System;

    // From 0 to 1; 0 on a device that has no steps.
    float Fraction() const { return highestStep < 1 ? 0 : float(step) / float(highestStep); }

    Event<float> changed;
    void Report(int newStep, int newHighestStep) {
        step = newStep;
        highestStep = newHighestStep;
        changed.Raise(Fraction());
    }

private:
    int step = 15, highestStep = 15;
};

}
