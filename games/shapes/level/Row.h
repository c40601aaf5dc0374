// The rules of a row of ropes: what hangs on each, and where each hangs.
#pragma once
#include <optional>
#include <string>
#include <vector>

namespace shapes {

struct Hanging {
    std::string kind;
    std::optional<std::size_t> slot; // none: it only distracts
};

// Every slot's kind once, at places of chance; on the other ropes kinds of the pool that fit no slot, all different.
// Throws if the ropes or those kinds are too few.
std::vector<Hanging> MakeRow(const std::vector<std::string>& slots, std::vector<std::string> pool, std::size_t ropes);

// The ropes' distances from the row's middle, with just this gap between neighbouring shapes.
std::vector<float> RopeOffsets(const std::vector<float>& widths, float gap);

}
