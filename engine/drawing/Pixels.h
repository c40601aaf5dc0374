// A picture in memory: premultiplied RGBA with red in the lowest byte, the top row first.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Result.h"
#include <cstdint>
#include <filesystem>
#include <string_view>
#include <vector>

namespace engine {

struct Pixels {
    Pixels() = default;
    Pixels(int width, int height, std::uint32_t fill = 0)
        : width(width), height(height), rgba(std::size_t(width) * height, fill) {}
    // From the bytes of a PNG or JPEG file.
    static Result<Pixels> Decode(std::string_view bytes);
    static bool CanDecode(std::string_view bytes);

    std::vector<std::uint32_t> Straight() const; // not premultiplied, as other libraries take them
    Result<std::string> Png() const;
    Result<> Save(const std::filesystem::path& png) const;

    std::uint32_t* Row(int fromTop) { return rgba.data() + std::size_t(fromTop) * width; }
    const std::uint32_t* Row(int fromTop) const { return rgba.data() + std::size_t(fromTop) * width; }
    // Counted from the lower left, like the screen; not premultiplied. Outside there is nothing.
    Color At(Vector point) const;

    int width = 0, height = 0;
    std::vector<std::uint32_t> rgba;
};

// As pixels and vertices hold it.
inline std::uint32_t Premultiplied(Color color) {
    const float alpha = std::clamp(color.a, 0.f, 1.f) * 255;
    const auto byte = [alpha](float share) { return std::uint32_t(int(std::clamp(share, 0.f, 1.f) * alpha + 0.5f)); };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(1) << 24;
}

}
