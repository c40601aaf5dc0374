// Pages of pixels on the graphics card, which can be drawn from and into. The graphics context must be open.
#pragma once
#include "engine/drawing/Pixels.h"

namespace engine {

class Texture {
public:
    // Each level is half as large as the one before. What it holds at first is undefined.
    Texture(int width, int height, int pages = 1, int levels = 1);
    // The window itself, which can only be drawn into.
    explicit Texture(Vector windowSize) : width(int(windowSize.x)), height(int(windowSize.y)), pages(1), levels(1) {}
    Texture(const Texture&) = delete;
    ~Texture();

    // The top row of the pixels becomes row `y` of the first page.
    void Write(const Pixels& pixels, int x, int y, int level) const;
    // What was drawn into it: all, or some rows, counted from the lowest.
    Pixels Read() const { return Read(0, height); }
    Pixels Read(int firstRow, int rows) const;
    // What was drawn into this part of it, pixel by pixel.
    void CopyInto(const Texture& other, const Box& part, Vector to) const;
    void Clear(Color color, int page = 0) const;
    // Only this part of the first page, in whole pixels.
    void Clear(Color color, const Box& part) const;
    // Another number whenever it may hold something else.
    std::uint64_t Version() const { return version; }

    void DrawFrom(int unit) const;
    void DrawInto(int page = 0, int level = 0) const;

    const int width, height, pages, levels;

private:
    unsigned texture = 0, framebuffer = 0;
    inline static std::uint64_t lastVersion = 0;
    mutable std::uint64_t version = ++lastVersion;
};

}
