// Turns paintings into pixels. It opens the graphics context, if no window has.
#pragma once
#include "engine/drawing/Atlas.h"
#include "engine/drawing/Batches.h"
#include "engine/drawing/Program.h"

namespace engine {

class Renderer {
public:
    Renderer();
    Renderer(const Renderer&) = delete;
    ~Renderer();

    // Lets `paint` fill the painting: a second time, if pictures had to be packed for it.
    // In a hurry, pictures may be too coarse for a few frames.
    void Take(const std::function<void(Painting&)>& paint, bool inAHurry = false);
    // What the view shows of the painting that was taken last, over what the texture holds; only within `part`, in pixels.
    void Draw(const View& view, const Texture& into, const Box& part = everywhere);
    // May be corrected before it is drawn.
    Painting& Taken() { return painting; }

    Atlas atlas;

private:
    static constexpr Box everywhere{{0, 0}, {1e6f, 1e6f}};
    void Upload();
    void DrawMasks(const View& view, const Texture& into);
    void DrawBatches(const Batches& some, const View& view, const Texture& into, const Box& part, bool asMasks);
    const Program& UntintedProgram();
    const Program& ProgramFor(const Painting::Piece& batch);

    Painting painting;
    bool isUploaded = false;
    std::map<std::pair<bool, std::uint64_t>, Batches> batchesOfViews; // by overlay and layers
    Batches maskBatches;
    std::unique_ptr<Texture> masks;
    std::map<std::pair<Effect, bool>, Program> effectPrograms;
    std::map<std::pair<std::string, bool>, Program> ownPrograms; // by their text
    std::optional<Program> untinted, cornerColors;
    unsigned vertexArray = 0, vertexBuffer = 0, indexBuffer = 0, rowTexture = 0;
    std::array<unsigned, 4> levelSamplers{}; // each takes one of a texture's levels only
};

}
