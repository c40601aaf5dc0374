// A base for games in which bubbles are dragged into slots. It works as it stands; a game derives for its rules and looks.
// Bubbles and slots need trigger colliders.
#pragma once
#include "engine/physics/Contacts.h"
#include "games/shared/lessons/InputElements.h"

namespace engine {
class Components;
}

namespace shared {

class BaseBubble;
class BaseBubbleSystem;

class BaseSlot : public engine::Component {
public:
    virtual void OnHover(bool /*isHovered*/) {}
    virtual void OnWrongPin() {}
    virtual void OnPin(BaseBubble& bubble);
    virtual void OnUnpin() { PinnedBubble = nullptr; }

    bool Locked = false; // it takes no bubble, and is not hovered
    engine::Ref<BaseBubble> PinnedBubble;
};

class BaseBubble : public DragableObject, public engine::ContactListener {
public:
    // It keeps the layer that its template gives it, which decides the slots that it meets.
    void Created() override;
    void TriggerEntered(const engine::Contact& contact) override { Hover(contact.Other<BaseSlot>(), true); }
    void TriggerExited(const engine::Contact& contact) override { Hover(contact.Other<BaseSlot>(), false); }

    void Pin(BaseSlot& slot);
    void Unpin();
    void Lock(bool state);
    virtual void MoveTo(engine::Vector target) { object->SetWorldPosition(target); }
    void MoveToSpawnPosition() { MoveTo(SpawnPosition); }
    std::vector<engine::Ref<BaseSlot>> GetOverlayedSlots() const;

    engine::Ref<BaseBubbleSystem> system;
    engine::Ref<BaseSlot> FilledSlot;
    engine::Vector SpawnPosition;

protected:
    // As they stand, these raise the system's events.
    virtual void OnPin();
    virtual void OnUnpin();
    virtual void OnPinFailed();
    virtual void OnDrag();
    virtual void OnDrop();
    virtual void OnLock(bool /*state*/) {}

private:
    void Drag();
    void Drop();
    void Hover(engine::Ref<BaseSlot> slot, bool isHovered) const;
    void ClampBubblePosition();
};

class BaseBubbleSystem : public engine::Component {
public:
    engine::Event<BaseBubble&> OnPinEvent, OnUnpinEvent, OnWrongPinEvent, OnDragEvent, OnDropEvent;
    engine::Event<> OnAllBubblesUnpin;

    void Settings(engine::SettingList& list) override;

    // Anywhere in the box, as far as the two bounds allow.
    BaseBubble& SpawnBubble(std::optional<engine::Box> spawnBounds = {});
    BaseSlot& SpawnSlot(engine::Ref<engine::Object> parent = {});
    void DestroyBubbles();
    void DestroySlots();

    // Into the nearest of these that is free, if the rule agrees.
    bool TryPin(BaseBubble& bubble, std::vector<engine::Ref<BaseSlot>> among);
    bool IsAllSlotsFilled() const;
    // Sends them back to where they appeared, and gives them.
    std::vector<engine::Ref<BaseBubble>> UnpinAllBubbles(bool unpinLockedBubbles);

    engine::Box MoveBounds;

protected:
    virtual bool CheckOnRightPin(BaseBubble&, BaseSlot&) { return true; }

    std::vector<engine::Ref<BaseBubble>> bubbles;
    std::vector<engine::Ref<BaseSlot>> slots;

private:
    engine::Template<BaseBubble> bubblePrefab;
    engine::Template<BaseSlot> slotPrefab;
    engine::Ref<engine::Object> bubblesContainer; // none: its own object
    engine::Box globalSpawnBounds;
    bool checkRulesOnPin = false;
};

// What a FlowObject asks of the component beside it.
class IFlowable {
public:
    virtual ~IFlowable() = default;
    virtual engine::Box MoveBounds() const = 0;
    virtual bool CanFlow() const = 0;
};

// Lets its object drift slowly about.
class FlowObject : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override { StartFlow(); }
    void Update() override;

    // Quickly and straight; then it drifts again. The second gives way to a move that is running.
    void MoveTo(engine::Vector target) { HeadFor(target, true); }
    void FlowTo(engine::Vector target);

private:
    void StartFlow();
    void HeadFor(engine::Vector target, bool directly);

    float flowSpeed = 0.5f, directMoveSpeed = 3, flowDistance = 0.5f;
    engine::Vector goal;
    float speed = 0;
    bool isMovingDirectly = false;
};

// Beside a FlowObject: drifts while it is free, and makes way for others.
class FlowBubble : public BaseBubble, public IFlowable {
public:
    void Settings(engine::SettingList& list) override;
    void TriggerStayed(const engine::Contact& contact) override;
    void MoveTo(engine::Vector target) override { object->Get<FlowObject>().MoveTo(target); }
    engine::Box MoveBounds() const override { return system->MoveBounds; }
    bool CanFlow() const override { return !IsDragged() && !FilledSlot; }

private:
    bool pushByOthers = true;
};

void AddBubbleComponents(engine::Components& components);

}
