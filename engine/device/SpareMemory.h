// Keeps memory at hand while a game is open in a window. The system hands out new pages slowly, and a software renderer holds its
// textures in our heap: a frame that first draws large pictures would spend most of its time waiting for them.
#pragma once
#include "engine/scene/Scope.h"

namespace engine {

class SpareMemory : public System {
public:
    using System::System;
    void FrameEnded() override;

    // Otherwise the heap gives back at once what large pictures held, also in the holes that they leave.
    static void KeepLargeBlocks(bool keep);

private:
    void Refill();

    bool inGame = false;
    int frames = 0;
    std::shared_ptr<std::atomic<bool>> refilling = std::make_shared<std::atomic<bool>>(false);
};

}
