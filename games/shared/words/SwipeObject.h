// Waits for the swipe to the right that closes a filled bridge. A hand shows it, and a bright trail follows the finger.
#pragma once
#include "games/shared/lessons/InputElements.h"

namespace engine {
class TrailRenderer;
}

namespace shared {

class Hand;

class SwipeObject : public InputElement {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;
    bool Pressed(engine::Touch& touch) override;

    // The bridge's ends are places of the world. Goes on when the finger has come far enough, wherever it began.
    engine::Task<> AwaitSwipe(engine::Vector left, engine::Vector right, float tooltipDelay,
                              std::function<void()> onTooltip = {});
    // It waits no more, and forgets a press.
    void RefreshSwipeObject();

private:
    void FollowFinger();
    void FollowTooltip();
    void EndTrail();

    engine::Ref<Hand> tooltip;
    engine::Ref<engine::Object> tooltipTip;
    engine::Template<engine::TrailRenderer> trailPrototype;
    float swipeDistanceMultiplier = 0.9f;

    float swipeDistance = 1; // in the world
    engine::Completion<> accepted;
    engine::Tween tooltipStart;
    std::shared_ptr<const engine::Touch> finger;
    engine::Ref<engine::TrailRenderer> trail, tooltipTrail;
};

}
