// The pieces of a bridge. They hang on a rope like beads; the place of each is the middle of its top, where the hero walks.
#pragma once
#include "games/shared/lessons/InputElements.h"
#include "games/shared/words/ReadingFace.h"

namespace shared {

// By itself an island: the start, one between two parts, or a level's end.
class ReadingPlatformBase : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // It comes up out of the water.
    void Appear(float delay);

    // Where it touches its neighbours, in the world.
    float Back() const { return object->WorldPosition().x - width / 2; }
    float Front() const { return object->WorldPosition().x + width / 2; }

    float width = 1;
    engine::Ref<engine::Object> body;
};

// A block that asks for one bubble. It shows a slot first, and its front once it is filled and has turned over.
class ReadingPlatformAnimated : public ReadingPlatformBase {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    // With a sound button it only says what it wants.
    void Initialize(const ReadingBubbleInfo& wanted, bool soundButton);
    void ActivateSlot();
    engine::Task<> UpendPlatform();

    const ReadingBubbleInfo& BubbleInfo() const { return info; }
    engine::Vector PinPoint() const { return body->WorldPosition(); }
    engine::Object& SlotButton() const { return *slotButton->object; }

    bool PlatformFilled = false; // from the tap on its bubble on
    bool IsSoundButtonClicked = false;

private:
    void OnSlotButtonClicked();

    engine::Ref<engine::Object> slotSide, frontSide;
    engine::Ref<ReadingFace> slotFace, frontFace;
    engine::Ref<engine::SpriteRenderer> shade, halo;
    engine::Ref<InteractableObjectDelayActivation> slotButton;
    engine::Color frontColor;
    float shapeScale = 1, fadeTime = 0.25f, upendTime = 0.4f;

    ReadingBubbleInfo info;
};

}
