// The area round a cat in which it notices a bubble: the last that came in, until any goes out.
#pragma once
#include "games/cats/level/Bubble.h"

namespace cats {

class MonsterDetector : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    engine::Ref<Bubble> LookAt(const std::vector<engine::Ref<Bubble>>& bubbles);

private:
    engine::Box area; // for a bubble's middle, in the object's own units
    std::vector<engine::Ref<Bubble>> inside;
    engine::Ref<Bubble> current;
};

}
