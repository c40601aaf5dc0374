/*
 * Lays pictures out in a nearly square grid and shrinks them all by one whole factor. Without the
 * gaps, the sheet is then at most `widest` pixels across.
 */
#include "tools/programs/viewer/Sheet.h"

using namespace engine;

namespace viewer {

namespace {

constexpr int widest = 2000, gap = 4;

// The mean of a square of pixels.
std::uint32_t Mean(const Pixels& picture, int left, int top, int side) {
    std::uint32_t mean = 0;
    // Each byte is averaged by itself, so that no channel carries into its neighbour; fractions
    // are dropped.
    for (int shift = 0; shift < 32; shift += 8) {
        std::uint32_t sum = 0;
        for (int y = top; y < top + side; ++y)
            for (int x = left; x < left + side; ++x) sum += picture.Row(y)[x] >> shift & 255;
        mean |= sum / std::uint32_t(side * side) << shift;
    }
    return mean;
}

}

Pixels SheetOf(const std::vector<Pixels>& pictures) {
    // Needs at least one picture. Five give 3 columns and 2 rows.
    const int count = int(pictures.size()), columns = int(std::ceil(std::sqrt(count))), rows = (count + columns - 1) / columns;
    // The screen may have turned between two pictures.
    const int fullWidth = std::ranges::max_element(pictures, {}, &Pixels::width)->width;
    const int fullHeight = std::ranges::max_element(pictures, {}, &Pixels::height)->height;
    // Rounded up: two columns of 1280 make 2560, so the factor is 2 and each picture becomes 640
    // wide.
    const int shrink = (columns * fullWidth + widest - 1) / widest;
    const int width = fullWidth / shrink, height = fullHeight / shrink;
    Pixels sheet(columns * (width + gap) - gap, rows * (height + gap) - gap, Premultiplied({}));
    for (int i = 0; i < count; ++i)
        for (int y = 0; y < pictures[i].height / shrink; ++y) {
            // Cells have the size of the largest picture; a smaller one leaves background at its
            // right and bottom.
            std::uint32_t* row = sheet.Row(i / columns * (height + gap) + y) + i % columns * (width + gap);
            for (int x = 0; x < pictures[i].width / shrink; ++x) row[x] = Mean(pictures[i], x * shrink, y * shrink, shrink);
        }
    return sheet;
}

}
