// A ball that the child carries to a cat. Eaten or not, it pops where it is let go, and is back in its slot.
#pragma once
#include "engine/scene/Object.h"
#include "games/cats/LevelGenerator.h"

namespace engine {
class Drawable;
}
namespace shared {
class Draggable;
}

namespace cats {

class BubbleFace;

class Slot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    engine::Ref<engine::Drawable> glow; // in the colour of its bubble, while that is at home
};

class Bubble : public engine::Component {
public:
    engine::Event<> tapped, pressed;
    // While it still lies where it was let go. Not if the finger was taken off it by a pause.
    engine::Event<> freed;

    void Settings(engine::SettingList& list) override;
    void Init(const CatsBubbleInfo& content, Slot& home);
    const CatsBubbleInfo& Info() const { return info; }

    // Neither fingers nor cats notice a locked bubble.
    void SetLocked(bool value);
    bool Locked() const { return locked; }
    void RunHintPulsation();
    // Flies there and is let go, unless the child catches it on the way.
    void AutoMoveBubble(engine::Vector target);

private:
    void Grab();
    void Drop();
    void Release(bool offered);
    engine::Task<> Respawn();
    void Appear();

    engine::Ref<BubbleFace> face;
    engine::Ref<shared::Draggable> drag;
    engine::Ref<engine::Drawable> area;

    CatsBubbleInfo info;
    engine::Ref<Slot> slot;
    engine::Vector grabbedAt;
    engine::Tween flight, sizing, humming;
    bool locked = false;
};

}
