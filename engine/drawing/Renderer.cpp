#include "engine/drawing/Renderer.h"
#include "engine/device/GraphicsContext.h"
#include "engine/drawing/Effects.h"
#include "engine/drawing/Quads.h"
#include <GLES3/gl3.h>

namespace engine {

namespace {

const void* Offset(std::size_t bytes) {
    return reinterpret_cast<const void*>(bytes);
}

// Behind what does not blend, a software renderer spares itself what was drawn before.
void UseBlend(Blend blend) {
    (blend == Blend::Replace ? glDisable : glEnable)(GL_BLEND);
    switch (blend) {
    case Blend::Normal:
    case Blend::Additive: return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    case Blend::Multiply: return glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA);
    case Blend::Erase: return glBlendFunc(GL_ZERO, GL_ONE_MINUS_SRC_ALPHA);
    case Blend::Replace: return;
    }
}

// False if it leaves nothing.
bool UseClip(const Clip* clip, const View& view, const Box& part) {
    const Box seen = Common(view.Seen(clip), part);
    if (!(seen.min.x < seen.max.x && seen.min.y < seen.max.y)) return false;
    const auto whole = [](float pixels) { return int(std::lround(pixels)); };
    glScissor(whole(seen.min.x), whole(seen.min.y), whole(seen.max.x) - whole(seen.min.x), whole(seen.max.y) - whole(seen.min.y));
    return true;
}

// The texture's level that suits a quad. Leaving the choice to each pixel takes a third of a software renderer's time.
std::size_t LevelFor(const Vertex* corner, const Texture& texture, const View& view) {
    constexpr float mostTexelsPerPixel = 2; // the four that are blended then miss hardly any
    const Vector texels{float(texture.width), float(texture.height)};
    const float pixelsPerUnit = view.pixels.y / 2 / view.HalfHeight(corner[1].z);
    float most = 0;
    for (const int other : {0, 2})
        most = std::max(most, ((corner[other].uv - corner[1].uv) * texels).Length() /
                                  (Distance(corner[other].at, corner[1].at) * pixelsPerUnit));
    int level = 0;
    for (; most > mostTexelsPerPixel && level + 1 < texture.levels; most /= 2) ++level;
    return std::size_t(level);
}

bool Untinted(std::span<const std::uint32_t> indices, const Painting& painting) {
    return std::ranges::all_of(indices, [&](std::uint32_t index) { return painting.vertices[index].color == ~0u; });
}

}

Renderer::Renderer() {
    painting.atlas = &atlas;
    GraphicsContext::Get();
    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    glVertexAttribPointer(0, 4, GL_FLOAT, false, sizeof(Vertex), Offset(offsetof(Vertex, at)));
    glVertexAttribPointer(1, 1, GL_FLOAT, false, sizeof(Vertex), Offset(offsetof(Vertex, z)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), Offset(offsetof(Vertex, color)));
    glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), Offset(offsetof(Vertex, how)));
    for (unsigned attribute = 0; attribute < 4; ++attribute) glEnableVertexAttribArray(attribute);
    glEnable(GL_BLEND);

    glGenSamplers(GLsizei(levelSamplers.size()), levelSamplers.data());
    for (std::size_t level = 0; level < levelSamplers.size(); ++level) {
        const unsigned sampler = levelSamplers[level];
        glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, level ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
        for (const GLenum bound : {GL_TEXTURE_MIN_LOD, GL_TEXTURE_MAX_LOD}) glSamplerParameterf(sampler, bound, float(level));
        for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glSamplerParameteri(sampler, side, GL_CLAMP_TO_EDGE);
    }

    glGenTextures(1, &rowTexture);
    glActiveTexture(GL_TEXTURE0 + rowsUnit);
    glBindTexture(GL_TEXTURE_2D, rowTexture);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
}

Renderer::~Renderer() {
    glDeleteTextures(1, &rowTexture);
    glDeleteSamplers(GLsizei(levelSamplers.size()), levelSamplers.data());
    glDeleteBuffers(1, &indexBuffer);
    glDeleteBuffers(1, &vertexBuffer);
    glDeleteVertexArrays(1, &vertexArray);
}

void Renderer::Take(const std::function<void(Painting&)>& paint, bool inAHurry) {
    if (inAHurry) atlas.TakeSharpened();
    paint(painting);
    painting.Finish();
    for (bool allKeepTheirPlace = false; !allKeepTheirPlace;) {
        if (inAHurry) atlas.SharpenLater(painting.wanted);
        if (painting.wanted.empty()) break;
        allKeepTheirPlace = atlas.Pack(painting.wanted);
        paint(painting);
        painting.Finish();
    }
    isUploaded = false;
}

void Renderer::Upload() {
    if (std::exchange(isUploaded, true)) return;
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(painting.quads * 4 * sizeof(Vertex)), painting.vertices.data(), GL_STREAM_DRAW);
    if (painting.rows.empty()) return;
    const std::size_t lines = (painting.rows.size() + rowsPerLine - 1) / rowsPerLine;
    painting.rows.resize(lines * rowsPerLine);
    glActiveTexture(GL_TEXTURE0 + rowsUnit);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, rowsPerLine * sizeof(Painting::Row) / sizeof(Value), int(lines), 0, GL_RGBA,
                 GL_FLOAT, painting.rows.data());
}

void Renderer::Draw(const View& view, const Texture& into, const Box& part) {
    Upload();
    Batches& batches = batchesOfViews[{view.overlay, view.layers.bits}];
    batches.Follow(painting, view);
    if (std::ranges::any_of(batches.All(), &Painting::Piece::masked)) DrawMasks(view, into);
    into.DrawInto();
    DrawBatches(batches, view, into, part, false);
}

void Renderer::DrawMasks(const View& view, const Texture& into) {
    const int pages = int(painting.maskPages.size());
    if (!masks) masks = std::make_unique<Texture>(into.width, into.height, pages);
    else if (masks->width < into.width || masks->height < into.height || masks->pages < pages)
        masks = std::make_unique<Texture>(std::max(masks->width, into.width), std::max(masks->height, into.height),
                                          std::max(masks->pages, pages));
    glActiveTexture(GL_TEXTURE0 + masksUnit);
    glBindTexture(GL_TEXTURE_2D_ARRAY, 0); // never read and written at once
    for (int page = 0; page < pages; ++page) {
        masks->Clear({0, 0, 0, 0}, page);
        glViewport(0, 0, into.width, into.height);
        maskBatches.Build(painting, painting.maskPages[std::size_t(page)], view);
        DrawBatches(maskBatches, view, *masks, everywhere, true);
    }
    masks->DrawFrom(masksUnit);
}

void Renderer::DrawBatches(const Batches& some, const View& view, const Texture& into, const Box& part, bool asMasks) {
    if (some.All().empty()) return;
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(some.Indices().size_bytes()), some.Indices().data(), GL_STREAM_DRAW);
    glEnable(GL_SCISSOR_TEST);
    for (const Painting::Piece& batch : some.All()) {
        if (!batch.texture || batch.texture == &into || !UseClip(batch.clip, view, part)) continue;
        const auto indices = some.Indices().subspan(batch.first * indicesPerQuad, batch.count * indicesPerQuad);
        const bool plain = !batch.shading && Effect(batch.effect) == Effect::None;
        const Program& program = plain && !batch.masked && Untinted(indices, painting) ? UntintedProgram() : ProgramFor(batch);
        program.Use(view);
        if (batch.shading) program.Fill(painting.shadings[batch.shading - 1]);
        UseBlend(Blend(batch.blend));
        if (asMasks) glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR); // each channel joins its own masks
        batch.texture->DrawFrom(picturesUnit);
        const auto level = [&](std::uint32_t quad) {
            return plain ? levelSamplers[LevelFor(&painting.vertices[indices[quad * indicesPerQuad]], *batch.texture, view)] : 0;
        };
        for (std::uint32_t from = 0, to; from < batch.count; from = to) {
            const unsigned sampler = level(from);
            for (to = from + 1; to < batch.count && (!plain || level(to) == sampler);) ++to;
            glBindSampler(picturesUnit, sampler);
            glDrawElements(GL_TRIANGLES, GLsizei((to - from) * indicesPerQuad), GL_UNSIGNED_INT,
                           Offset((batch.first + from) * indicesPerQuad * sizeof(std::uint32_t)));
        }
    }
    glBindSampler(picturesUnit, 0);
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
}

// Most pictures are shown in their own colours, and a software renderer notices one product less.
const Program& Renderer::UntintedProgram() {
    return untinted ? *untinted : untinted.emplace("untinted", "", false, false);
}

const Program& Renderer::ProgramFor(const Painting::Piece& batch) {
    if (batch.shading) {
        const Shader& shader = *painting.shadings[batch.shading - 1].material->shader;
        return ownPrograms.try_emplace({shader.text, batch.masked}, shader.name, shader.text, batch.masked).first->second;
    }
    if (batch.effect == cornersAlone)
        return cornerColors ? *cornerColors : cornerColors.emplace("corners", "vec4 Shade(vec2 at) { return vec4(1.); }", false);
    const std::pair key{Effect(batch.effect), batch.masked};
    if (const auto known = effectPrograms.find(key); known != effectPrograms.end()) return known->second;
    const std::string shade =
        key.first == Effect::None ? "" : std::string("vec4 Shade(vec2 at) {") + RecipeOf(key.first).shade + "}";
    return effectPrograms.try_emplace(key, NameOf(key.first), shade, batch.masked).first->second;
}

}
