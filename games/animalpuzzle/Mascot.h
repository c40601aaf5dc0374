// Waits beside the frame, mostly in its first way, and jumps for joy at a match.
#pragma once
#include "engine/scene/Object.h"

namespace animalpuzzle {

class Mascot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;
    void playJumpAnimation();

private:
    void switchIdleAnim();

    std::vector<std::string> loopAnims, jumpAnims;
};

}
