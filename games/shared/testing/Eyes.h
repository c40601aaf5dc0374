// One boy in twelve sees red and green differently. What a task tells apart by its colour alone must look different to him too.
#pragma once
#include "engine/base/Geometry.h"
#include <gtest/gtest.h>

namespace shared {

using Rows = std::array<std::array<float, 3>, 3>;

inline std::array<float, 3> Apply(const Rows& rows, const std::array<float, 3>& to) {
    std::array<float, 3> result{};
    for (int i = 0; i < 3; ++i) result[i] = rows[i][0] * to[0] + rows[i][1] * to[1] + rows[i][2] * to[2];
    return result;
}

// In OKLab, where equal steps look equally large. `eyes` lead there from linear light.
inline std::array<float, 3> AsSeen(engine::Color color, const Rows& eyes) {
    const auto linear = [](float part) { return part <= 0.04f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f); };
    std::array<float, 3> light = Apply(eyes, {linear(color.r), linear(color.g), linear(color.b)});
    for (float& part : light) part = std::cbrt(part);
    return Apply({{{0.2105f, 0.7936f, -0.0041f}, {1.9780f, -2.4286f, 0.4506f}, {0.0259f, 0.7828f, -0.8087f}}}, light);
}

// Those that are equal are alike for everybody.
inline void ExpectAllToldApart(const std::vector<engine::Color>& colors) {
    constexpr float enough = 0.08f; // with less, a child guesses
    constexpr Rows deuteranopia{{{0.301f, 0.718f, -0.019f}, {0.267f, 0.645f, 0.088f}, {0.104f, 0.293f, 0.604f}}},
        protanopia{{{0.124f, 0.853f, 0.023f}, {0.110f, 0.753f, 0.137f}, {0.043f, 0.284f, 0.673f}}};
    for (const Rows& eyes : {deuteranopia, protanopia})
        for (std::size_t i = 0; i < colors.size(); ++i)
            for (std::size_t k = 0; k < i; ++k) {
                if (colors[i] == colors[k]) continue;
                const auto one = AsSeen(colors[i], eyes), other = AsSeen(colors[k], eyes);
                EXPECT_GT(std::hypot(one[0] - other[0], one[1] - other[1], one[2] - other[2]), enough) << k << " and " << i;
            }
}

}
