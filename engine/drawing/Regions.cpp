#include "engine/drawing/Regions.h"

namespace engine {

namespace {

constexpr int mostCells = 64, leastSide = 8; // coarser levels of a texture mix no more pixels than that

std::uint32_t Mix(std::uint32_t a, std::uint32_t b, float share) {
    std::uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8)
        mixed |= std::uint32_t(Between(float(a >> shift & 255), float(b >> shift & 255), share) + 0.5f) << shift;
    return mixed;
}

bool AreClose(std::uint32_t a, std::uint32_t b) {
    for (int shift = 0; shift < 32; shift += 8)
        if (std::abs(int(a >> shift & 255) - int(b >> shift & 255)) > 1) return false;
    return true;
}

// The picture in squares, the lowest row first.
class Cells {
public:
    // A cell that is plain has even rows that make a steady gradient; one that goes on has the same as the one to its left.
    enum Kind : std::uint8_t { Empty = 1, Opaque = 2, Plain = 4, GoesOn = 8 };
    struct Area {
        int left = 0, right = 0, bottom = 0, top = 0;
        int Size() const { return (right - left) * (top - bottom); }
    };

    explicit Cells(const Pixels& pixels)
        : pixels(pixels), side(std::max(leastSide, (std::max(pixels.width, pixels.height) + mostCells - 1) / mostCells)),
          width((pixels.width + side - 1) / side), height((pixels.height + side - 1) / side),
          kinds(std::size_t(width * height), Empty | Opaque | Plain | GoesOn) {
        for (int y = 0; y < pixels.height; ++y) {
            const std::uint32_t* row = pixels.Row(pixels.height - 1 - y);
            for (int x = 0; x < pixels.width; ++x) {
                std::uint8_t& kind = kinds[std::size_t(y / side * width + x / side)];
                const std::uint32_t alpha = row[x] >> 24;
                int lost = (alpha > 0 ? Empty : 0) | (alpha < 255 ? Opaque | Plain : 0);
                if (x > 0 && row[x] != row[x - 1]) lost |= x % side ? Plain : GoesOn;
                kind &= std::uint8_t(~lost);
            }
        }
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                if (!IsSteady(x, y)) kinds[std::size_t(y * width + x)] &= std::uint8_t(~Plain);
    }

    // The largest rectangle of cells that are all `first`, and right of its left column also `further`. Row by row, each column
    // counts how many such cells end there. From every column a rectangle then grows to the right, as high as its lowest column.
    Area Largest(std::uint8_t first, std::uint8_t further) const {
        Area best;
        std::vector<int> heights(std::size_t(width), 0), furtherHeights = heights; // of such cells from this row downwards
        const auto grow = [](int& high, std::uint8_t kind, std::uint8_t wanted) {
            high = (kind & wanted) == wanted ? high + 1 : 0;
        };
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                grow(heights[x], kinds[std::size_t(y * width + x)], first);
                grow(furtherHeights[x], kinds[std::size_t(y * width + x)], further);
            }
            for (int left = 0; left < width; ++left)
                for (int right = left + 1, low = heights[left]; low > 0; low = std::min(low, furtherHeights[right++])) {
                    if (const Area area{left, right, y + 1 - low, y + 1}; area.Size() > best.Size()) best = area;
                    if (right == width) break;
                }
        }
        return best;
    }

    // Beside others it ends a cell earlier, since neighbours are blended.
    Area Inset(Area area) const {
        area = {area.left + (area.left > 0), area.right - (area.right < width), area.bottom + (area.bottom > 0),
                area.top - (area.top < height)};
        return area.left < area.right && area.bottom < area.top ? area : Area{};
    }

    // Without the uppermost cells, if they are cut off.
    Area Whole(Area area) const {
        area.top = std::min(area.top, pixels.height / side);
        return area;
    }

    // Cuts an area wherever whole columns or rows of it are empty: first off its sides, then at its widest gap, and then each
    // half again. What has no gap left that is worth a cut becomes an island, with a rim, since neighbours are blended.
    void Part(Area area, std::vector<Area>& islands) const {
        const auto isEmpty = [this](const Area& some) {
            for (int y = some.bottom; y < some.top; ++y)
                for (int x = some.left; x < some.right; ++x)
                    if (!(kinds[std::size_t(y * width + x)] & Empty)) return false;
            return true;
        };
        const auto column = [&](int x) { return isEmpty({x, x + 1, area.bottom, area.top}); };
        const auto row = [&](int y) { return isEmpty({area.left, area.right, y, y + 1}); };
        while (area.left < area.right && column(area.left)) ++area.left;
        while (area.left < area.right && column(area.right - 1)) --area.right;
        if (area.left == area.right) return;
        while (row(area.bottom)) ++area.bottom;
        while (row(area.top - 1)) --area.top;

        Area gap;
        int widest = 2; // cells; each island takes one for its rim
        for (int x = area.left, from = x; x < area.right; ++x)
            if (!column(x)) from = x + 1;
            else if (x + 1 - from > widest) widest = x + 1 - from, gap = {from, x + 1, 0, 0};
        for (int y = area.bottom, from = y; y < area.top; ++y)
            if (!row(y)) from = y + 1;
            else if (y + 1 - from > widest) widest = y + 1 - from, gap = {0, 0, from, y + 1};
        constexpr std::size_t most = 16;
        if (widest == 2 || islands.size() == most) {
            islands.push_back({area.left - 1, area.right + 1, area.bottom - 1, area.top + 1});
        } else if (gap.right > 0) {
            Part({area.left, gap.left, area.bottom, area.top}, islands);
            Part({gap.right, area.right, area.bottom, area.top}, islands);
        } else {
            Part({area.left, area.right, area.bottom, gap.bottom}, islands);
            Part({area.left, area.right, gap.top, area.top}, islands);
        }
    }
    std::vector<Area> Islands() const {
        std::vector<Area> islands;
        Part({0, width, 0, height}, islands);
        return islands;
    }

    Box InShares(const Area& area) const {
        const auto share = [this](int x, int y) {
            return Vector{std::clamp(float(x * side) / float(pixels.width), 0.f, 1.f),
                          std::clamp(float(y * side) / float(pixels.height), 0.f, 1.f)};
        };
        return {share(area.left, area.bottom), share(area.right, area.top)};
    }

    // Between two rows of cells.
    std::uint32_t ColorAt(int x, int y) const {
        const int row = y * side;
        return Mix(PixelAt(x * side, std::max(row - 1, 0)), PixelAt(x * side, std::min(row, pixels.height - 1)), 0.5f);
    }

private:
    std::uint32_t PixelAt(int x, int fromBottom) const { return pixels.Row(pixels.height - 1 - fromBottom)[x]; }

    bool IsSteady(int x, int y) const {
        const int from = y * side, to = std::min(from + side, pixels.height);
        const std::uint32_t first = ColorAt(x, y), last = to < pixels.height ? ColorAt(x, y + 1) : PixelAt(x * side, to - 1);
        for (int row = from; row < to; ++row)
            if (!AreClose(PixelAt(x * side, row), Mix(first, last, (float(row - from) + 0.5f) / float(to - from)))) return false;
        return true;
    }

    const Pixels& pixels;
    const int side, width, height;
    std::vector<std::uint8_t> kinds;
};

}

Regions::Regions(const Pixels& pixels) {
    const Cells cells(pixels);
    for (const Cells::Area& island : cells.Islands()) islands.push_back(cells.InShares(island));
    filled = islands.empty() ? Box{} : islands.front();
    for (const Box& island : islands) filled = filled.With(island.min).With(island.max);
    hollow = cells.InShares(cells.Inset(cells.Largest(Cells::Empty, Cells::Empty)));
    solid = cells.InShares(cells.Inset(cells.Largest(Cells::Opaque, Cells::Opaque)));

    const Cells::Area even = cells.Inset(cells.Whole(cells.Largest(Cells::Plain, Cells::Plain | Cells::GoesOn)));
    plain = cells.InShares(even);
    if (!solid.Contains(plain.min) || !solid.Contains(plain.max)) {
        const auto area = [](const Box& box) { return box.Size().x * box.Size().y; };
        if (area(plain) * 2 > area(solid)) solid = plain;
        else plain = {};
    }
    if (plain != Box{})
        for (int y = even.bottom; y <= even.top; ++y) colors.push_back(cells.ColorAt(even.left, y));
}

}
