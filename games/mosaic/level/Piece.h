// A piece in the child's hand. While it is near enough to a free slot of its shape, its shade lies there.
#pragma once
#include "games/mosaic/level/MosaicFigure.h"

namespace engine {
class Figure;
}
namespace shared {
class Draggable;
}

namespace mosaic {

struct ColorSet {
    void Settings(engine::SettingList& list);

    engine::Color Piece, Shade;
};

class Piece : public engine::Component {
public:
    engine::Event<> grabbed, moved;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    // Where it stands now is its home.
    void Init(MosaicFigure& of, const PieceShape& own, ColorSet colors);

    // From this far aside of its home, unseen outside the tray.
    engine::Task<> SlideIn(engine::Vector from, float seconds);
    // Can be grabbed until it is let go; then says whether a slot takes it. One of the next two follows.
    engine::Task<bool> NextDrop();
    engine::Task<> GlideIntoSlot();
    engine::Task<> FlyBack();
    // It was let go where it was grabbed.
    bool OnlyTapped() const { return onlyTapped; }

    const PieceShape& GetShape() const { return shape; }
    const engine::Sprite& Picture() const { return body->sprite; }
    engine::Ref<engine::Figure> Face() const { return face; }
    int Order() const { return body->order; }

private:
    void PickUp();
    void FollowSlots();
    void Capture(FigureSlot* slot);
    void Drop(bool meant);
    void PutInTray();
    void Raise(int order, engine::Masked masked);

    engine::Ref<shared::Draggable> drag;
    engine::Ref<engine::SpriteRenderer> body, shade;
    engine::Ref<engine::Figure> face;
    engine::Vector shadeOffset;
    float magnetTime = 0.5f, shineTime = 0.5f;
    float trayRadius = 1.5f; // a larger piece waits shrunk
    float slotRadius = 0.3f; // it may miss by so much more than half its own size

    engine::Ref<MosaicFigure> figure;
    PieceShape shape;
    float trayScale = 1;
    FigureSlot* captured = nullptr;
    bool onlyTapped = false;
    engine::Completion<bool> drop;
};

}
