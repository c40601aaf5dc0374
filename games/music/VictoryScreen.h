// After the last level: the meadow pales, and the mascot dances before it.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
class SpriteRenderer;
}

namespace music {

class VictoryScreen : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // Its object is inactive until then.
    void animateWin();

private:
    engine::Ref<engine::SpriteRenderer> fade;
    engine::Ref<engine::Object> stage;
    engine::Ref<engine::Figure> victory;
    std::string animIn, animLoop;
};

}
