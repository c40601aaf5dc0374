// What a painter leaves for the renderer: quads, and all that is needed to draw them.
#pragma once
#include "engine/drawing/Material.h"
#include <cstring>

namespace engine {

class Atlas;
class Clip;

// Follows the 64 layers of objects.
inline constexpr std::uint8_t overlayAudience = 64;
inline constexpr std::uint8_t outsideOfMask = 128;
inline constexpr int masksPerPage = 4;
// In place of an effect: the colours of the corners alone, without the picture.
inline constexpr std::uint8_t cornersAlone = 255;

struct Vertex {
    // Written as one word.
    struct alignas(4) How {
        std::uint16_t mask; // the number of its set of masks, counted from 1, plus outsideOfMask
        std::uint16_t row;  // counted from 1
    };
    Vector at, uv;
    float z;
    std::uint32_t color;
    How how;
};

template <class T> bool SameBytes(const std::vector<T>& a, const std::vector<T>& b) {
    static_assert(std::has_unique_object_representations_v<T>);
    return a.size() == b.size() && (a.empty() || !std::memcmp(a.data(), b.data(), a.size() * sizeof(T)));
}

// Areas in pixels. Dividing them gives the square of the magnification, which is seldom needed.
struct Coverage {
    float onScreen = 1, inPicture = 1;
};

struct Painting {
    // Quads of one drawable that can be drawn in one go.
    struct Piece {
        const Texture* texture;
        const Clip* clip;
        std::uint32_t first, count;
        std::uint32_t drawable;      // the same number for all that it draws; 0 if each quad is a thing of its own
        std::uint32_t shading, wall; // counted from 1
        std::uint8_t audience;
        std::uint8_t blend, effect;
        bool masked; // no gap is left, so that pieces compare as bytes
    };
    // A box of the world through which nothing shines.
    struct Wall {
        Box box;
        float z;
    };
    // The values of a quad with an effect, as the shader reads them.
    struct Row {
        Value place, first, second;
        Vector pixelSize;
        float aspect, unused;
    };
    // A drawable with a shader of its own.
    struct Shading {
        const Material* material;
        const Values* values;
    };
    // A picture that is not on the graphics card yet, or too coarse there.
    struct Wanted {
        const Picture* picture;
        float magnification;
    };

    void Clear();
    // After the last quad.
    void Finish();
    void Want(const Picture& picture, float magnification);
    // Wants the picture if it is too coarse for this.
    void Cover(const Picture& picture, Coverage coverage) {
        if (coverage.onScreen > coverage.inPicture * picture.packing.sharpUpTo) [[unlikely]]
            Want(picture, std::sqrt(coverage.onScreen / coverage.inPicture));
    }
    // An empty one, of plain quads.
    Piece& BeginPiece(const Texture* texture, const Clip* clip, std::uint8_t audience) {
        Piece& piece = pieces.emplace_back(); // field by field: a whole one through the stack is slower
        piece.texture = texture;
        piece.clip = clip;
        piece.first = quads;
        piece.drawable = drawable;
        piece.audience = audience;
        return piece;
    }
    Vertex* NextQuad() {
        const std::size_t first = std::size_t(quads++) * 4;
        if (first == vertices.size()) [[unlikely]]
            vertices.resize(first * 2 + 1024);
        return &vertices[first];
    }

    std::vector<Vertex> vertices; // only grows; `quads` says how much is in use
    std::uint32_t quads = 0;
    std::uint32_t drawable = 1; // of the next piece
    std::vector<Piece> pieces;
    std::vector<Row> rows;
    std::vector<Shading> shadings;
    std::vector<Wall> walls;
    const Atlas* atlas = nullptr; // tells where packed pictures are empty or opaque
    std::vector<Wanted> wanted;
    // Numbers of pieces: what is seen, from back to front, and the shapes for each page of masks.
    std::vector<std::uint32_t> sequence;
    std::vector<std::vector<std::uint32_t>> maskPages;
    // Counts up when pieces or sequence differ from the painting before. Mere motion leaves it, and with it all batches.
    std::uint64_t layout = 1;

private:
    std::vector<Piece> lastPieces;
    std::vector<std::uint32_t> lastSequence;
};

}
