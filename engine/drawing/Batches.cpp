#include "engine/drawing/Batches.h"

namespace engine {

static bool Alike(const Painting::Piece& a, const Painting::Piece& b) {
    return a.texture == b.texture && a.clip == b.clip && a.shading == b.shading && a.blend == b.blend && a.effect == b.effect &&
           a.masked == b.masked;
}

static bool IsFor(const View& view, std::uint8_t audience) {
    if (audience == overlayAudience) return view.overlay;
    return !view.overlay && (view.layers.bits >> audience & 1);
}

void Batches::Build(const Painting& painting, std::span<const std::uint32_t> sequence, const View& view) {
    batches.clear();
    indices.resize(std::max(indices.size(), std::size_t(painting.quads) * indicesPerQuad));
    std::uint32_t* next = indices.data();
    std::uint32_t written = 0;
    for (const std::uint32_t number : sequence) {
        const Painting::Piece& piece = painting.pieces[number];
        if (!IsFor(view, piece.audience)) continue;
        if (batches.empty() || !Alike(batches.back(), piece)) {
            if (!batches.empty()) batches.back().count = written - batches.back().first;
            batches.push_back(piece);
            batches.back().first = written;
        }
        written += piece.count;
        for (std::uint32_t vertex = piece.first * 4, end = vertex + piece.count * 4; vertex != end; vertex += 4)
            for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) *next++ = vertex + corner;
    }
    if (!batches.empty()) batches.back().count = written - batches.back().first;
    quads = written;
}

}
