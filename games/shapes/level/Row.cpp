#include "games/shapes/level/Row.h"
#include "engine/base/Random.h"
#include <algorithm>

namespace shapes {

std::vector<Hanging> MakeRow(const std::vector<std::string>& slots, std::vector<std::string> pool, std::size_t ropes) {
    std::erase_if(pool, [&](const std::string& kind) { return std::ranges::count(slots, kind) > 0; });
    if (ropes < slots.size() || ropes > slots.size() + pool.size()) throw std::invalid_argument("Ropes amount invalid");
    engine::Shuffle(pool);

    std::vector<Hanging> row;
    for (std::size_t i = 0; i < ropes; ++i)
        row.push_back(i < slots.size() ? Hanging{slots[i], i} : Hanging{pool[i - slots.size()]});
    engine::Shuffle(row);
    return row;
}

std::vector<float> RopeOffsets(const std::vector<float>& widths, float gap) {
    std::vector<float> offsets;
    for (std::size_t i = 0; i < widths.size(); ++i)
        offsets.push_back(i == 0 ? 0 : offsets.back() + widths[i - 1] / 2 + gap + widths[i] / 2);
    const float middle = offsets.empty() ? 0 : offsets.back() / 2;
    for (float& offset : offsets) offset -= middle;
    return offsets;
}

}
