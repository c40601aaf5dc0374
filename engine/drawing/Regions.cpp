#include "engine/drawing/Regions.h"

namespace engine {

namespace {

constexpr int mostCells = 64, leastSide = 8; // coarser levels of a texture mix no more pixels than that

// The picture in squares, the lowest row first.
struct Cells {
    enum Kind : std::uint8_t { Empty = 1, Opaque = 2 };

    explicit Cells(const Pixels& pixels)
        : side(std::max(leastSide, (std::max(pixels.width, pixels.height) + mostCells - 1) / mostCells)),
          width((pixels.width + side - 1) / side), height((pixels.height + side - 1) / side),
          kinds(std::size_t(width * height), Empty | Opaque) {
        for (int y = 0; y < pixels.height; ++y) {
            const std::uint32_t* row = pixels.Row(pixels.height - 1 - y);
            for (int x = 0; x < pixels.width; ++x) {
                std::uint8_t& kind = kinds[std::size_t(y / side * width + x / side)];
                const std::uint32_t alpha = row[x] >> 24;
                if (alpha > 0) kind &= std::uint8_t(~Empty);
                if (alpha < 255) kind &= std::uint8_t(~Opaque);
            }
        }
    }

    // The largest box of cells of this kind. Beside others it ends a cell earlier, since neighbours are blended.
    Box Largest(Kind kind) const {
        struct {
            int left, right, bottom, top;
        } best{};
        std::vector<int> heights(std::size_t(width), 0); // of the cells of this kind from this row downwards
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) heights[x] = kinds[std::size_t(y * width + x)] & kind ? heights[x] + 1 : 0;
            for (int left = 0; left < width; ++left)
                for (int x = left, low = heights[left]; x < width && (low = std::min(low, heights[x])) > 0; ++x)
                    if (low * (x + 1 - left) > (best.right - best.left) * (best.top - best.bottom))
                        best = {left, x + 1, y + 1 - low, y + 1};
        }
        return {{float(best.left + (best.left > 0)), float(best.bottom + (best.bottom > 0))},
                {float(best.right - (best.right < width)), float(best.top - (best.top < height))}};
    }

    // Round all that can be seen.
    Box Filled() const {
        int left = width, right = 0, bottom = height, top = 0;
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                if (kinds[std::size_t(y * width + x)] & Empty) continue;
                left = std::min(left, x), right = std::max(right, x + 1), bottom = std::min(bottom, y), top = y + 1;
            }
        return {{float(left - 1), float(bottom - 1)}, {float(right + 1), float(top + 1)}};
    }

    const int side, width, height;
    std::vector<std::uint8_t> kinds;
};

}

Regions::Regions(const Pixels& pixels) {
    const Cells cells(pixels);
    const Vector size{float(pixels.width), float(pixels.height)};
    const auto share = [&](Vector cell) {
        const Vector at = cell * float(cells.side) / size;
        return Vector{std::clamp(at.x, 0.f, 1.f), std::clamp(at.y, 0.f, 1.f)};
    };
    const auto inShares = [&](const Box& box) {
        const bool some = box.min.x < box.max.x && box.min.y < box.max.y;
        return some ? Box{share(box.min), share(box.max)} : Box{};
    };
    filled = inShares(cells.Filled());
    hollow = inShares(cells.Largest(Cells::Empty));
    solid = inShares(cells.Largest(Cells::Opaque));
}

}
