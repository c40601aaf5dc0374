// One piece of a house: a slot in a level, or what hangs on a rope. It draws itself, so that its line is as thick at every size.
#pragma once
#include "engine/figures/Figure.h"
#include "games/shared/motion/Path.h"

namespace shapes {

// A slot is hidden, then waits as a dashed outline, then has a shape flying to it, and is complete. Planned is for the map.
enum class ShapeState { Hidden, Waiting, OnRope, Completing, Completed, Planned };

NAMED_ENUM(Decoration, None, Window, Door, Bush);

class Shape : public engine::Drawable {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Draw(engine::Painter& painter) const override;
    engine::Box Bounds() const override { return bounds; }

    float Size() const { return size; }
    void Resize(float to);
    // A window, at nightfall.
    void LightUp();

    std::string kind;
    Decoration decoration = Decoration::None;
    ShapeState state = ShapeState::Hidden;
    float lineWidth = 0.1f;
    engine::Ref<engine::Figure> face; // of one that hangs on a rope

private:
    void Fill(engine::Painter& painter, engine::Color with, const engine::Sprite& sprite = engine::Sprite::White()) const;
    void Line(engine::Painter& painter, const std::vector<engine::Vector>& points, engine::Color with, float width) const;
    void DrawDashes(engine::Painter& painter, engine::Color with, double shift) const;
    void DrawCompleted(engine::Painter& painter) const;
    void DrawShine(engine::Painter& painter) const;
    float DistanceTowards(engine::Vector direction) const;

    float size = 1;
    engine::Color ownColor; // shown once it is placed
    engine::Sprite pattern, knob;
    shared::Path outline;
    engine::Box bounds;
};

}
