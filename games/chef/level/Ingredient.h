// What comes down over a plate: a filling, a top, or a spider. The loop lowers it until it is resolved; from then on it belongs
// to the burger, to a spider, or to its own task that takes it away.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/touch/Touch.h"

namespace chef {

class Ingredient : public engine::Component {
public:
    // It is destroyed at the end.
    virtual engine::Task<> GoAway(float seconds);
    engine::SpriteRenderer& Picture() const { return *object->FindBelow<engine::SpriteRenderer>(); }

    bool isTopBun = false;
    bool resolved = false;
};

class Spider : public Ingredient, public engine::Touchable {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { webAnchor = object->position + engine::Vector{0, 1.5f}; }
    bool Pressed(engine::Touch&) override;

    // Back up its thread, always in a second.
    engine::Task<> GoAway(float) override { return Climb(1, engine::Ease::OutExpo); }
    // With the piece that it took from the burger, if there was one.
    engine::Task<> Attack(engine::Ref<Ingredient> loot, float climbSeconds);

private:
    engine::Task<> Climb(float seconds, engine::Ease ease);

    engine::Ref<engine::Figure> body;
    engine::Ref<engine::Object> aim; // where its loot hangs
    engine::Vector webAnchor;
};

}
