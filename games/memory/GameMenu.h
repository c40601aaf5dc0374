// Buttons for trying the levels out. Its object stays inactive unless the host says that this is a developer's run.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Button;
}

namespace memory {

class GameLoop;

class GameMenu : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;

private:
    engine::Ref<engine::Button> nextLevel, prevLevel, restartLevel;
    engine::Ref<GameLoop> game;
};

}
