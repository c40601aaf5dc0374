// Follows one finger from its press on, and finds its way home. The game judges the drop. It needs a TouchArea or a collider.
#pragma once
#include "engine/drawing/Drawable.h"
#include "engine/touch/Touch.h"

namespace shared {

// How long a flight home takes: less from nearby, for a child who tapped it first drags it right away.
inline float SecondsHome(engine::Vector from, engine::Vector home, float longest) {
    return longest * std::min(Distance(from, home), 1.f);
}

class Draggable : public engine::Component, public engine::Touchable {
public:
    // Each `grabbed` is followed by one `dropped`, unless the game disables it or sends it home meanwhile.
    engine::Event<> grabbed, moved, dropped;

    void Settings(engine::SettingList& list) override;
    void Created() override { home = object->position; }
    void Update() override;
    void Disabled() override { LetGo(); }

    bool Held() const { return bool(finger); }
    // The last drop was not the child's doing: the game was paused, or touches were locked.
    bool Cancelled() const { return cancelled; }
    // Leaves the finger, and cannot be grabbed on the way. Says whether it arrived.
    engine::Tween GoHome();

    engine::Vector home;                  // seen from its parent; at first, where it was made
    std::optional<engine::Vector> holdAt; // its place from the finger, in the world; none: as it was grabbed
    std::optional<engine::Box> bounds;    // in the world
    int lift = 0;                         // added to the order of its Group, or else of its first drawable, while held or flying
    float homeTime = 0.5f;
    engine::Ease homeEase = engine::Ease::OutQuad;

    bool Pressed(engine::Touch& touch) override;
    bool DragBegins(engine::Touch& touch) override { return finger.get() == &touch; }
    void Dragged(engine::Touch&) override { Follow(); }
    void Released(engine::Touch& touch) override;

private:
    void Follow();
    void LetGo();
    void SetLifted(bool up);

    std::shared_ptr<const engine::Touch> finger;
    engine::Vector grip;
    engine::Tween flight;
    bool lifted = false, cancelled = false;
};

}
