// Plays the stages of one level in the order that the scene gives.
#pragma once
#include "games/math/level/Stage.h"

namespace engine {
class Text;
}

namespace math {

class ConstructorStage;
class FrameController;

class LevelController : public engine::Component {
public:
    // A developer ends the level, and skips so many more.
    engine::Event<int> skipped;

    void Settings(engine::SettingList& list) override;

    // Until the child's last move, from which on the level is complete; and then what follows that move.
    engine::Task<> Play(LevelContext given);
    engine::Task<> Show();
    void Stop();
    const LevelContext& Context() const { return context; }
    void ShowDeveloperPanel(int levelIndex);

private:
    std::vector<engine::Ref<Stage>> minigameSequence; // the constructor may come more than once
    engine::Ref<ConstructorStage> constructor;
    engine::Ref<FrameController> frame;
    engine::Ref<engine::Object> developerPanel;
    engine::Ref<engine::Text> levelIdText;

    LevelContext context;
    engine::Ref<Stage> toShow; // it is played, and its show is still to come
};

}
