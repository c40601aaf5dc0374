// Guides the child with one hand: on the right bubble, or on the platform that speaks. It also sounds out each new letter.
#pragma once
#include "games/shared/words/Crossing.h"

namespace shared {
class Hand;
}

namespace bridges {

class BridgesAudioView;
class BridgesCourse;

class BridgesTutorialController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    // A child's very first bubble is pointed at until it is tapped.
    void Initialize(BridgesCourse& played);

private:
    using Slot = engine::Ref<shared::ReadingPlatformAnimated>;

    engine::Task<> OnSlotActivated(Slot slot);
    engine::Task<> OnWrongBubbleClicked(shared::ReadingBubbleInfo wanted);
    void RecordComplication();
    void StartHint(bool loop = false);
    void SayHint();
    void ShowHint(bool loop = false);
    bool HasSoundButtons() const;

    engine::Ref<shared::Crossing> crossing;
    engine::Ref<BridgesAudioView> audioView;
    engine::Ref<shared::Hand> tapHint;
    float tapHintDelay = 10; // seconds; taps do not put it off

    BridgesCourse* course = nullptr;
    bool isTutorial = false;
    float tapTimer = 0;
};

}
