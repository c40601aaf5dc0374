// The quads of a painting that one view shows, as indices in drawing order, cut into as few draws as possible.
#pragma once
#include "engine/drawing/Painting.h"
#include "engine/drawing/View.h"
#include <span>

namespace engine {

inline constexpr int indicesPerQuad = 6;

class Batches {
public:
    void Build(const Painting& painting, std::span<const std::uint32_t> sequence, const View& view);
    // Of all that is seen, for a caller that always comes with the same painting and the same layers.
    void Follow(const Painting& painting, const View& view);

    // Their `first` and `count` are quads of the indices.
    const std::vector<Painting::Piece>& All() const { return batches; }
    std::span<const std::uint32_t> Indices() const { return {indices.data(), std::size_t(quads) * indicesPerQuad}; }

private:
    std::vector<Painting::Piece> batches;
    std::vector<std::uint32_t> indices;
    std::uint32_t quads = 0;
    std::uint64_t layout = 0;
};

}
