/*
 * Keeps an array texture together with a framebuffer that draws into one of its pages. DrawFrom
 * binds it for sampling and for the calls that set it up or write to it, while DrawInto attaches a
 * page and comes before clearing, reading and copying. The window is framebuffer 0 and has no
 * texture.
 */
#include "engine/drawing/Texture.h"
#include <GLES3/gl3.h>

namespace engine {

Texture::Texture(int width, int height, int pages, int levels) : width(width), height(height), pages(pages), levels(levels) {
    glGenTextures(1, &texture);
    glGenFramebuffers(1, &framebuffer);
    // The calls below act on whatever texture is bound, so this must come first.
    DrawFrom(0);
    // OpenGL expects far more levels by default, and without this limit a texture with mipmaps
    // would count as incomplete.
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAX_LEVEL, levels - 1);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    for (int level = 0; level < levels; ++level)
        glTexImage3D(GL_TEXTURE_2D_ARRAY, level, GL_RGBA8, std::max(1, width >> level), std::max(1, height >> level), pages, 0,
                     GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
}

Texture::~Texture() {
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteTextures(1, &texture);
}

void Texture::DrawFrom(int unit) const {
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
}

void Texture::DrawInto(int page, int level) const {
    // One counter serves all textures, so no two share a number. Reading and copying pass through
    // here too and also give a new one.
    version = ++lastVersion;
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    // The window's framebuffer takes no attachments.
    if (framebuffer) glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, texture, level, page);
    glViewport(0, 0, width >> level, height >> level);
}

void Texture::Write(const Pixels& pixels, int x, int y, int level) const {
    version = ++lastVersion;
    DrawFrom(0);
    glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, x, y, 0, pixels.width, pixels.height, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                    pixels.rgba.data());
}

Pixels Texture::Read(int firstRow, int rows) const {
    Pixels pixels(width, rows);
    DrawInto();
    glReadPixels(0, firstRow, width, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels.rgba.data());
    // What is drawn has its lowest row first.
    for (int row = 0; row < rows / 2; ++row) std::swap_ranges(pixels.Row(row), pixels.Row(row + 1), pixels.Row(rows - 1 - row));
    return pixels;
}

void Texture::CopyInto(const Texture& other, const Box& part, Vector to) const {
    const Vector end = to + part.Size();
    // Both calls attach the first page to their own framebuffer. The second leaves this texture
    // bound for reading and drawing, and the next line then redirects only the drawing.
    other.DrawInto();
    DrawInto();
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, other.framebuffer);
    glBlitFramebuffer(int(part.min.x), int(part.min.y), int(part.max.x), int(part.max.y), int(to.x), int(to.y), int(end.x),
                      int(end.y), GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void Texture::Clear(Color color, int page) const {
    DrawInto(page);
    // Colours are stored multiplied by their alpha: white at 0.5 is cleared to 0.5 in all four
    // channels.
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Texture::Clear(Color color, const Box& part) const {
    // glClear ignores the viewport but obeys the scissor, which must be off again or it would cut
    // later drawing.
    glEnable(GL_SCISSOR_TEST);
    glScissor(int(part.min.x), int(part.min.y), int(part.Size().x), int(part.Size().y));
    Clear(color);
    glDisable(GL_SCISSOR_TEST);
}

}
