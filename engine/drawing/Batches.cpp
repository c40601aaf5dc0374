/*
 * Walks the pieces in the given order, drops those that the view does not show, and joins
 * neighbours that can share a draw into one batch, while their quads are written as indices.
 * Follow repeats this only when the painting's layout number changes, so a changed view alone does
 * not rebuild anything.
 */
#include "engine/drawing/Batches.h"
#include "engine/drawing/Projection.h"

namespace engine {

static bool Alike(const Painting::Piece& a, const Painting::Piece& b) {
    return a.texture == b.texture && a.clip == b.clip && a.shading == b.shading && a.blend == b.blend && a.effect == b.effect &&
           a.masked == b.masked;
}

void Batches::Follow(const Painting& painting, const View& view) {
    if (std::exchange(layout, painting.layout) != painting.layout) Build(painting, painting.sequence, view);
}

void Batches::Build(const Painting& painting, std::span<const std::uint32_t> sequence, const View& view) {
    batches.clear();
    // Never shrinks, so later builds reuse the memory. Writing below is unchecked: the sequence
    // must not hold more quads than the painting counts.
    indices.resize(std::max(indices.size(), std::size_t(painting.quads) * indicesPerQuad));
    std::uint32_t* next = indices.data();
    std::uint32_t written = 0;
    for (std::size_t i = 0; i < sequence.size(); ++i) {
        constexpr std::size_t ahead = 16; // in drawing order the pieces lie all over memory
        if (i + ahead < sequence.size()) __builtin_prefetch(&painting.pieces[sequence[i + ahead]]);
        const Painting::Piece& piece = painting.pieces[sequence[i]];
        if (!Shows(view, piece.audience)) continue;
        if (batches.empty() || !Alike(batches.back(), piece)) {
            if (!batches.empty()) batches.back().count = written - batches.back().first;
            batches.push_back(piece);
            batches.back().first = written;
        }
        written += piece.count;
        // A quad has four vertices: the one with number 2 starts at vertex 8 and gives 8, 9, 10
        // and 8, 10, 11.
        for (std::uint32_t vertex = piece.first * 4, end = vertex + piece.count * 4; vertex != end; vertex += 4)
            for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) *next++ = vertex + corner;
    }
    if (!batches.empty()) batches.back().count = written - batches.back().first;
    quads = written;
}

}
