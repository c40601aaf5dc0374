// The figure on the board: its contour, and a slot for each piece. A template in "Mosaic/Figures/" lists the shapes.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/mosaic/level/PieceShape.h"

namespace mosaic {

class Piece;

struct FigureSlot {
    PieceShape shape;
    engine::Ref<engine::SpriteRenderer> contour; // its object marks the place
    engine::Ref<Piece> piece;                    // that lies there, or is about to

    engine::Vector WorldPosition() const { return contour->object->WorldPosition(); }
};

class MosaicFigure : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    // The first that is free and fits; there is one as long as the piece is not placed.
    const FigureSlot& GetSlotForPiece(const PieceShape& shape) const;
    void HideContour(float seconds);

    std::vector<FigureSlot> slots;

private:
    std::vector<PieceShape> pieces;
};

// The slots' indices, in the order in which their pieces are handed out. The lesson begins with the second one's.
std::vector<int> HandOutOrder(int count, bool tutorial);

}
