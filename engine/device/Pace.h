// How many frames a window needs: fewer while nobody touches and nothing moves quickly, and without the focus.
#pragma once
#include "engine/scene/Scope.h"

namespace engine {

class Pace : public System {
public:
    using System::System;

    // The full pace for some seconds, since somebody touches, or since there is more to do than the screen shows.
    void Hurry();
    bool Hurries() const;
    // The speed of the quickest thing on the screen, in its heights a second. It is told with each frame that is shown.
    void Follow(float speed);
    // How many frames of the full pace the next one takes.
    int Stride() const;

private:
    double hurryingUntil = 0;
    float speed = 1, last = 1;
};

}
