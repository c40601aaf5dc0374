// What the child moves. It is not carried: a line follows the finger, and the bubble flies to where that is lifted.
// At any time it floats, is held, flies, or is pinned; whatever begins ends what was before.
#pragma once
#include "engine/text/Text.h"
#include "games/balance/level/InputVisualLine.h"
#include "games/balance/level/Slot.h"
#include "games/balance/rules/LevelInfo.h"
#include "games/shared/lessons/hints/InPlaceVisuals.h"
#include "games/shared/scenery/Dots.h"

namespace engine {
class ParticleSystem;
}

namespace balance {

class Bubble : public shared::InputElement {
public:
    engine::Event<> StartDragging, StopDragging;
    // After StopDragging, unless it was stopped: where the finger was. It waits there to be told its way.
    engine::Event<engine::Vector> dropped;
    engine::Event<Slot&> Pinned, Unpinned;

    void Settings(engine::SettingList& list) override;
    void Update() override;
    void LateUpdate() override;
    bool Pressed(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

    void SetContent(const ObjectInfo& shown);
    // Places are in the world.
    bool Covers(engine::Vector at) const;
    // So far it is to the next bubble. A small finger takes hold a little beside it, up to half way there.
    void SetRoom(float toNext);
    std::optional<engine::Vector> Finger() const;
    // When it was last pressed.
    bool WasPinned() const { return wasPinned; }
    engine::Ref<Slot> PinnedSlot() const { return slot && slot->PinnedBubble.Get() == this ? slot : nullptr; }

    void FloatAt(engine::Vector at);
    // Stops at the border on its way to a place outside its bounds.
    void FlyTo(engine::Vector at, std::optional<float> seconds = {});
    void Hop(float delay);
    // If it floats outside its bounds.
    void ComeBackIntoView();
    // The slot must hold no pinned bubble; one that is flying there gives way.
    void StartPinTo(Slot& target);
    // Both without events.
    void ForcePinToSlot(Slot& target);
    void ForceUnpin();
    // For good. A pinned one stays in its slot.
    void StopInteract();

    ObjectInfo content;
    engine::Box bounds;
    engine::Ref<shared::TutorialVisualAnimation> pulsation;
    engine::Ref<shared::TutorialVisualHighlight> highlight;

private:
    void Free();
    void EndDrag();
    void Fly(std::function<engine::Vector()> target, float seconds, std::function<void()> landed);
    void Resize(float diameter, float seconds);
    float OwnScale() const;
    void PickFloatingTarget();

    engine::Ref<engine::Object> skin, body, positive, negative, face;
    engine::Ref<engine::SpriteRenderer> shape, shapeGlow;
    engine::Ref<engine::Text> number;
    engine::Ref<shared::Dots> dots;
    engine::Ref<InputVisualLine> line;
    engine::Ref<engine::ParticleSystem> pinFx;
    float minScale = 1, maxScale = 1;
    int maxSize = 10;
    float radius = 0; // as it is drawn, or will be in a moment
    float moveTime = 0.4f, floatingRadius = 0.2f, floatingSpeed = 0.2f;

    std::shared_ptr<const engine::Touch> finger;
    engine::Ref<Slot> slot; // where it is pinned, or flying to
    bool wasPinned = false;
    engine::Tween flight;
    struct Floating {
        engine::Vector anchor, target;
        float speed = 0;
    };
    std::optional<Floating> floating;
};

}
