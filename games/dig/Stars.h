// How many stars a level's end is worth.
#pragma once
#include <algorithm>
#include <array>
#include <cmath>

namespace dig {

// The shares of a level's balls, in percent and ascending, that earn one, two and three stars. A single ball earns one too.
using StarsMap = std::array<int, 3>;

inline int CalculateStarsCount(int circlesCount, const StarsMap& starsMap, int maxPoints) {
    const float percent = std::nearbyint(float(circlesCount) / float(maxPoints) * 100);
    const int earned = int(std::ranges::count_if(starsMap, [percent](int least) { return percent >= float(least); }));
    return std::max(earned, int(circlesCount > 0));
}

}
