/*
 * Keeps one round's pieces and sequence for the next: Clear swaps them aside and Finish compares
 * them bytewise with the new ones, so quads are added between the two.
 */
#include "engine/drawing/Painting.h"

namespace engine {

void Painting::Clear() {
    quads = 0;
    drawable = 1;
    // Swapped, not copied, so that the older buffers are emptied and their memory is used again.
    lastPieces.swap(pieces);
    lastSequence.swap(sequence);
    pieces.clear();
    rows.clear();
    shadings.clear();
    walls.clear();
    wanted.clear();
    sequence.clear();
    maskPages.clear();
}

void Painting::Finish() {
    if (!SameBytes(pieces, lastPieces) || !SameBytes(sequence, lastSequence)) ++layout;
}

void Painting::Want(const Picture& picture, float magnification) {
    const auto at = std::ranges::find(wanted, &picture, &Wanted::picture);
    if (at == wanted.end()) wanted.push_back({&picture, magnification});
    else at->magnification = std::max(at->magnification, magnification);
}

}
