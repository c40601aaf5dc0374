// A place for one bubble on a platform. Its crystal is red, or blue where a heavy bubble belongs.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/shared/lessons/InputElements.h"
#include "games/shared/lessons/SpriteHighlight.h"

namespace balance {

class Bubble;
class Platform;

class Slot : public shared::InteractableObject {
public:
    void Settings(engine::SettingList& list) override;
    void Init(Platform& owner, bool blue);

    bool Covers(engine::Vector inWorld) const;
    // It glows while a finger that pulls a bubble is over it.
    void SetHovered(bool on);

    engine::Ref<Platform> OwnerPlatform;
    engine::Ref<Bubble> PinnedBubble, PinningBubble; // the second is still flying in; both are the bubbles' to set
    float pinnedBubbleScale = 1;

private:
    engine::Ref<engine::SpriteRenderer> crystal;
    engine::Ref<shared::SpriteHighlight> highlight;
    engine::Sprite blueCrystal;
    engine::Color blueHighlight;
    bool hovered = false;
};

}
