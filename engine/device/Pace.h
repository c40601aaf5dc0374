// How quickly a window goes on to its next frame, what may lag behind in it, and whether somebody has just touched it.
#pragma once
#include "engine/scene/Scope.h"

namespace engine {

class Pace : public System {
public:
    using System::System;

    struct Patience {
        int stride;     // frames of the full pace that one may take
        float heights;  // of the screen, that what moves slowly may stay behind
        double seconds; // for which it may do so
    };
    static constexpr Patience withFocus{1, 0.003f, 0.095}, withoutFocus{4, 0.009f, 0.285};
    const Patience& GetPatience() const;

    // Somebody touches, and for some seconds looks closely.
    void Hurry();
    bool Hurries() const;
    // How many frames of the full pace the next one takes: more than one only without the focus.
    int Stride() const;

private:
    double hurryingUntil = 0;
};

}
