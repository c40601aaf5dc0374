// A star that the child drags. At any time it is pinned, held, flying out or drifting; a free slot near the finger pulls it in.
// It lies beside the slots, and all places are in their parent's units.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/text/Text.h"
#include "games/ordering/sky/DriftBand.h"
#include "games/ordering/sky/Slot.h"
#include "games/shared/lessons/InputElements.h"
#include "games/shared/scenery/Dots.h"

namespace ordering {

class Star : public shared::InputElement {
public:
    engine::Event<> taken, letGo;
    engine::Event<> pinned; // by the child

    void Settings(engine::SettingList& list) override;
    void Update() override;
    bool Pressed(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

    // It begins pinned in its own slot, and locked there unless it flows.
    void Init(Slot& own, std::vector<engine::Ref<Slot>> all, const DriftBand& driftBand);
    // Both also take it from a finger, and unlock it.
    void Unpin();
    void InstantUnpin();
    void HighlightStar();
    bool IsInRightSlot() const { return slot && slot->FilledCorrect(); }

    SyntaxStarInfo info;
    engine::Ref<Slot> slot; // where it is pinned
    engine::Ref<shared::TutorialVisualAnimation> pulsation;
    engine::Ref<shared::TutorialVisualHighlight> highlight;

private:
    void Show();
    void Free();
    void Pin(Slot& into);
    void Drag();
    void DriftOn();
    void PickTarget(std::optional<DriftBand::Side> within);
    engine::Vector FingerGoal() const;
    engine::Ref<Slot> PullingSlot() const;

    std::vector<engine::Sprite> pictures;    // by size
    engine::Ref<engine::Object> skin, sized; // the second is scaled to the picture's width
    engine::Ref<engine::SpriteRenderer> icon, face, glow, shine;
    engine::Sprite happyFace;
    engine::Ref<engine::Text> text;
    engine::Ref<shared::Dots> dots;
    engine::Template<> sparkles;
    float pinSpeed = 3, unpinSpeed = 5, moveSpeed = 2, distanceToPin = 2;

    std::vector<engine::Ref<Slot>> slots;
    DriftBand band;
    DriftBand::Side side{};
    engine::Vector target, grip;
    float speed = 0;
    std::shared_ptr<const engine::Touch> finger;
    std::optional<float> sincePull; // none until a slot has pulled it in this drag
};

}
