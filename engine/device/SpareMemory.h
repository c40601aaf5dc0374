// While a game is open in a window, the heap keeps what large pictures held. The system hands out new pages slowly, and a
// software renderer holds its textures in our heap: a frame that brings such pictures would mostly wait for them.
// Outside of games it gives back what it can, some seconds after the last touch.
#pragma once
#include "engine/scene/Scope.h"

namespace engine {

class SpareMemory : public System {
public:
    using System::System;
    void FrameEnded() override;

private:
    bool inGame = false;
    double trimsAgainAt = INFINITY;
};

}
