// The paper on which one picture is drawn. It takes the finger, follows the rules of Joining, and gives hints.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/touch/Touch.h"
#include "games/dots/Database.h"
#include "games/dots/Joining.h"

namespace common {
class IdleTimer;
}
namespace shared {
class Hand;
}

namespace dots {

class Dot;
class FigurePart;

class Easel : public engine::Component, public engine::Touchable {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    // A picture's life, in this order.
    void Spawn(const FigureInfo& figure, const Database& database);
    engine::Task<> ShowDots();
    // Takes the finger until the last contour is closed.
    engine::Task<> Draw(bool introFingerPlayed);
    // Lets the last filling end, then turns the contours into the picture.
    engine::Task<> ShowImage();
    void Clear();

    bool Drawing() const { return drawing; }
    const Joining& Rules() const { return joining; }

    bool Pressed(engine::Touch& touch) override;
    bool DragBegins(engine::Touch& touch) override { return touch.id == finger; }
    void Dragged(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

    float reach = 0.3f, farthestReach = 0.8f; // of the finger, in the picture's units: at least and at most

private:
    void Trace(engine::Vector to);
    void Visit(DotId dot);
    void Lift();
    void Refresh();
    void Hint();

    engine::Template<FigurePart> partTemplate;
    engine::Template<Dot> dotTemplate;
    engine::Template<> confetti, sparkles;
    engine::Ref<engine::Opacity> contours;
    engine::Ref<engine::SpriteRenderer> image, ghost; // the picture, and its pale silhouette until then
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> idle;
    float ShowDotsTime = 1, DelayAfterFigureCompleted = 0.5f, FigureImageShowDuration = 1, PartHideDuration = 0.5f;
    float introIdleDelay = 1, idleDelay = 4;

    Joining joining;
    std::vector<engine::Ref<FigurePart>> parts;
    std::vector<engine::Ref<Dot>> dots; // in the order of joining.Dots()
    engine::Tween lastFilling;
    bool drawing = false;
    std::optional<int> finger;
    engine::Vector fingerAt;
    std::optional<Segment> hinted;
};

}
