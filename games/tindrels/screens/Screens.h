// The small screens: the doors between two others, the repaired device, and the end of the story.
#pragma once
#include "common/scene/TouchLock.h"
#include "engine/drawing/SpriteRenderer.h"
#include "games/tindrels/Records.h"

namespace engine {
class Button;
}

namespace tindrels {

// They move while the game is paused too, and keep fingers off until they are open again.
class Doors : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    engine::Task<> Close();
    engine::Task<> Open();

private:
    engine::Tween Slide(float from, float to);

    engine::Ref<engine::Object> left, right;
    float travel = 14, seconds = 0.35f;
    common::TouchLock::Token lock;
};

class VictoryController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    engine::Task<> Play(MapObjectConfig device);

private:
    void Dress(const std::vector<engine::Sprite>& sprites);

    engine::Ref<engine::SpriteRenderer> deviceSlot;
    std::vector<engine::Ref<engine::SpriteRenderer>> slots;
    std::vector<engine::Sprite> drySprites, wetSprites; // one for each slot
    engine::Template<> confetti;
};

class GameEndViewController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Until the child asks for the story again.
    engine::Task<> Play();

private:
    engine::Ref<engine::Button> restartButton;
    engine::Template<> confetti;
};

}
