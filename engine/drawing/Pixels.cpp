/*
 * Turns PNG or JPEG bytes into premultiplied pixels, and pixels back into PNG, with SDL at both
 * ends. The surfaces here hold straight alpha, so Decode premultiplies after converting, and Png
 * straightens a copy before writing. Save goes through Png, and a failure in SDL comes back as a
 * Result with its text.
 */
#include "engine/drawing/Pixels.h"
#include "engine/storage/Files.h"
#include <SDL_image.h>

namespace engine {

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Adding 127 rounds to the nearest: 200 at alpha 128 gives (25600 + 127) / 255 = 100.
std::uint32_t Premultiply(std::uint32_t straight) {
    const std::uint32_t alpha = straight >> 24;
    const auto byte = [&](int shift) { return ((straight >> shift & 255) * alpha + 127) / 255 << shift; };
    return byte(0) | byte(8) | byte(16) | alpha << 24;
}

// Alpha 0 would divide by zero. Fractions are lost on the way: 100 at alpha 128 gives (25500 + 64)
// / 128 = 199, not 200. The cap keeps a byte greater than its alpha from spilling into the next
// one.
std::uint32_t Straighten(std::uint32_t premultiplied) {
    const std::uint32_t alpha = premultiplied >> 24;
    if (alpha == 0 || alpha == 255) return premultiplied;
    const auto byte = [&](int shift) {
        return std::min(255u, ((premultiplied >> shift & 255) * 255 + alpha / 2) / alpha) << shift;
    };
    return byte(0) | byte(8) | byte(16) | alpha << 24;
}

}

// The library knows many more formats, which nobody should be able to send us.
bool Pixels::CanDecode(std::string_view bytes) {
    return bytes.starts_with("\x89PNG") || bytes.starts_with("\xFF\xD8");
}

Result<Pixels> Pixels::Decode(std::string_view bytes) {
    if (!CanDecode(bytes)) return Failure{"neither PNG nor JPEG"};
    const Surface decoded(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), true), SDL_FreeSurface);
    if (!decoded) return Failure{SDL_GetError()};
    const Surface straight(SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!straight) return Failure{SDL_GetError()};
    Pixels pixels(straight->w, straight->h);
    const auto* from = static_cast<const std::uint32_t*>(straight->pixels);
    // Four bytes a pixel leave no padding between rows, so the surface is read as one run.
    std::transform(from, from + pixels.rgba.size(), pixels.rgba.begin(), Premultiply);
    return pixels;
}

std::vector<std::uint32_t> Pixels::Straight() const {
    std::vector<std::uint32_t> straight(rgba.size());
    std::ranges::transform(rgba, straight.begin(), Straighten);
    return straight;
}

Result<std::string> Pixels::Png() const {
    std::vector<std::uint32_t> straight = Straight();
    // The surface borrows the memory of `straight`, which must outlive it.
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(straight.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    // Room for pixels that cannot be packed at all, with the format's own bytes.
    std::string bytes(rgba.size() * 5 + 4096, 0);
    SDL_RWops* stream = SDL_RWFromMem(bytes.data(), int(bytes.size()));
    const bool written = surface && IMG_SavePNG_RW(surface.get(), stream, false) == 0;
    // The position tells how much was written, so it is read before the stream closes.
    bytes.resize(std::size_t(SDL_RWtell(stream)));
    SDL_RWclose(stream);
    if (!written) return Failure{SDL_GetError()};
    return bytes;
}

Result<> Pixels::Save(const std::filesystem::path& png) const {
    const auto bytes = Png();
    if (!bytes) return Failure{bytes.Why()};
    return WriteFile(png, *bytes);
}

Color Pixels::At(Vector point) const {
    const bool inside = point.x >= 0 && point.y >= 0 && point.x < float(width) && point.y < float(height);
    // Row 0 is the top: with a height of 10, y = 2.5 reads row 10 - 1 - 2 = 7.
    const std::uint32_t pixel = inside ? Straighten(Row(height - 1 - int(point.y))[int(point.x)]) : 0;
    const auto share = [pixel](int shift) { return float(pixel >> shift & 255) / 255; };
    return {share(0), share(8), share(16), share(24)};
}

}
