/*
 * Builds the board from the template's list of shapes: Created makes a contour and a slot for
 * each, in the list's order. Pieces then look for their place in slots and mark it as taken there.
 * HandOutOrder gives indices into the same list.
 */
#include "games/mosaic/level/MosaicFigure.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/mosaic/level/Piece.h"
#include <numeric>

using namespace engine;

namespace mosaic {

void MosaicFigure::Settings(SettingList& list) {
    list("pieces", pieces);
}

void MosaicFigure::Created() {
    for (const PieceShape& shape : pieces) {
        SpriteRenderer& contour = object->Add("Slot", shape.at).Add<SpriteRenderer>();
        contour.sprite = shape.Contour();
        // A piece keeps a pointer to the slot that captures it, so this list must not change its
        // length once pieces are handed out.
        slots.push_back({shape, contour});
    }
}

const FigureSlot& MosaicFigure::GetSlotForPiece(const PieceShape& shape) const {
    // The result is not checked for the end of the list, so a fitting free slot must exist.
    return *std::ranges::find_if(slots, [&](const FigureSlot& slot) { return !slot.piece && slot.shape.Fits(shape); });
}

void MosaicFigure::HideContour(float seconds) {
    for (const FigureSlot& slot : slots) slot.contour->FadeTo(0, seconds);
}

std::vector<int> HandOutOrder(int count, bool tutorial) {
    std::vector<int> order(count);
    std::iota(order.begin(), order.end(), 0);
    if (!tutorial) Shuffle(order);
    else if (count > 1) {
        // For five, the swap gives 1 0 2 3 4 and the reversal of the rest 1 4 3 2 0: the first
        // slot's piece comes last.
        std::swap(order[0], order[1]);
        std::reverse(order.begin() + 1, order.end());
    }
    return order;
}

}
