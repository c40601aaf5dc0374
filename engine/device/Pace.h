// How quickly a window goes on to its next frame, and whether somebody has just touched it.
#pragma once
#include "engine/scene/Scope.h"

namespace engine {

class Pace : public System {
public:
    using System::System;

    // Somebody touches, and for some seconds looks closely.
    void Hurry();
    bool Hurries() const;
    // How many frames of the full pace the next one takes: more than one only without the focus.
    int Stride() const;

private:
    double hurryingUntil = 0;
};

}
