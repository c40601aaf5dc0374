// The touchable things of the in-app games. Each needs a collider or a TouchArea, on its object or below it.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace shared {

class InputElement : public engine::Component, public engine::Touchable {
public:
    // On the press, locked or not.
    engine::Event<> clicked;

    // Puts its object on the layer "Interactable". A derived class calls this too.
    void Created() override;
    bool Pressed(engine::Touch& touch) override;

    bool Locked() const { return locked; }
    // Also switches the colliders and touch areas of its own object off, so that fingers and queries pass through it.
    void SetLocked(bool on);

private:
    bool locked = false;
};

// Acts on the press.
class InteractableObject : public InputElement {
public:
    engine::Event<> interacted;

    bool Pressed(engine::Touch& touch) override;
    virtual void Interact() { interacted.Raise(); }
};

// Acts when the finger is lifted over it.
class InteractableObjectButton : public InputElement {
public:
    engine::Event<> onClick;

    bool Pressed(engine::Touch&) override { return true; }
    void Clicked(engine::Touch&) override;
};

// Takes no notice of presses for a while after each.
class InteractableObjectDelayActivation : public InteractableObject {
public:
    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch& touch) override;

    float delayActivation = 1;

private:
    std::optional<double> lastPress;
};

// A short press acts when it is lifted; a long one only raises `OnHoldedClickEvent`.
class InteractableObjectHoldPress : public InteractableObject {
public:
    engine::Event<> OnHoldedClickEvent;

    void Settings(engine::SettingList& list) override;
    void Update() override;
    bool Pressed(engine::Touch& touch) override;
    void Entered(engine::Touch&) override { inside = true; }
    void Exited(engine::Touch&) override { inside = false; }
    void Clicked(engine::Touch&) override;

    float holdSeconds = 1;
    bool IsActivatedHold = true;

private:
    std::shared_ptr<const engine::Touch> finger;
    float heldFor = 0;
    bool inside = false, held = false;
};

// One swipe at most for each press; sideways wins.
class Swipe : public InputElement {
public:
    // (1, 0), (-1, 0), (0, 1) or (0, -1)
    engine::Event<engine::Vector> OnSwipe;

    void Settings(engine::SettingList& list) override;
    void Update() override;
    bool Pressed(engine::Touch& touch) override;

    engine::Vector threshold{1, 1}; // pixels

private:
    std::shared_ptr<const engine::Touch> finger;
};

// Follows the finger as it was grabbed, and stays where it is let go or locked. Draggable is the one that finds its way home.
class DragableObject : public InputElement {
public:
    engine::Event<> DragStarted, DragFinished;

    // On the layer "Dragable". A derived class calls both too.
    void Created() override;
    void Update() override;
    void Disabled() override { EndDrag(); }
    bool Pressed(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

    bool IsDragged() const { return bool(finger); }

private:
    void EndDrag();

    std::shared_ptr<const engine::Touch> finger;
    engine::Vector grip;
};

}
