/*
 * Cuts the shared definitions out of a picture's SVG and builds, for a contour, a small SVG that
 * shows that one element in signal colours. Rasterised, it serves as a mask; recoloured by Inked,
 * it becomes the visible lines. Drawing makes a ContourArt on first request and keeps it, and
 * WhiteCutOut turns a mask into a stencil.
 */
#include "games/painting/picture/Drawing.h"
#include "engine/base/Strings.h"
#include "engine/drawing/Svg.h"
#include "engine/scene/Resources.h"
#include "engine/storage/Files.h"

using namespace engine;

namespace painting {

namespace {

constexpr std::string_view lineStyle =
    R"(fill="#00F" stroke="#F00" color="#0F0" stroke-width="10" stroke-linecap="round" stroke-linejoin="round")";
// A dashed element strokes with currentColor, so `color` is blue here too and that stroke stays in
// the region's channel.
constexpr std::string_view regionStyle = R"(fill="#00F" color="#00F")";
constexpr Color ink = Color::Hex(0x43284F);
constexpr float dashStrength = 0.45f;

Pixels Rasterised(const std::string& svg, Vector size, float scale) {
    return RasteriseSvg(svg, Scaled(size.x, scale), Scaled(size.y, scale)).Or({});
}

// Shapes that overlap hide each other's lines, which a drawing without fills would not do.
Pixels Inked(Pixels mask) {
    // A full dash, green 255, gets alpha 0.45 and a full line alpha 1; a pixel with blue alone is
    // cleared.
    for (std::uint32_t& pixel : mask.rgba)
        if (pixel & 0xFFFF)
            pixel = Premultiplied(ink.WithAlpha((float(pixel & 255) + float(pixel >> 8 & 255) * dashStrength) / 255));
        else pixel = 0;
    return mask;
}

}

int Scaled(float pixels, float scale) {
    return std::max(1, int(std::lrint(pixels * scale)));
}

ContourArt::ContourArt(std::string all, std::string own) : definitions(std::move(all)), id(std::move(own)) {
    const auto part =
        CutSvgPart(Format(R"(<defs>{0}<use id="measured" href="#{1}" {2}/></defs>)", definitions, id, lineStyle), "measured");
    if (!part) throw std::runtime_error("the drawing has no contour '" + id + "'");
    viewBox = part->box;
    // SVG's y runs down and the world's up, so the centre's y changes sign.
    bounds = Box::Around(viewBox.Centre() * Vector{1, -1} / usualPixelsPerUnit, viewBox.Size() / usualPixelsPerUnit);

    const auto picture = std::make_shared<Picture>();
    picture->name = id;
    picture->size = viewBox.Size();
    picture->scalable = true;
    // Captures copies, so the picture does not depend on this ContourArt staying alive.
    picture->pixels = [svg = Showing(lineStyle), size = viewBox.Size()](float scale) {
        return Inked(Rasterised(svg, size, scale));
    };
    lines = Sprite(picture);
}

std::string ContourArt::Showing(std::string_view style) const {
    return Format(
        R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="{0} {1} {2} {3}"><defs>{4}</defs><use href="#{5}" {6}/></svg>)",
        viewBox.min.x, viewBox.min.y, viewBox.Size().x, viewBox.Size().y, definitions, id, style);
}

Pixels ContourArt::Mask(float scale) const {
    // At scale 1 a contour 2 units wide gets 256 pixels.
    scale *= paintPixelsPerUnit / usualPixelsPerUnit;
    Pixels mask = Rasterised(Showing(lineStyle), viewBox.Size(), scale);
    const Pixels region = Rasterised(Showing(regionStyle), viewBox.Size(), scale);
    // The stroke covers the blue along the border, so blue comes from the drawing in regionStyle;
    // red, green and alpha stay.
    for (std::size_t i = 0; i < mask.rgba.size(); ++i) mask.rgba[i] = (mask.rgba[i] & 0xFF00FFFF) | (region.rgba[i] & 0xFF0000);
    return mask;
}

std::shared_ptr<Drawing> Drawing::Load(Resources& resources, const std::string& path) {
    const auto file = resources.Find(path, {".svg"});
    if (!file) return nullptr;
    const std::string svg = ReadFile(*file).Or("");
    constexpr std::string_view opening = "<defs>";
    const std::size_t start = svg.find(opening) + opening.size();
    const auto drawing = std::make_shared<Drawing>();
    drawing->definitions = svg.substr(start, svg.rfind("</defs>") - start);
    drawing->details = Sprite::FromSvgPart(svg, "details").Or({});
    return drawing;
}

// References stay valid as the map grows, which lets ImageObject keep pointers to them. If the
// constructor throws, no entry is left behind.
const ContourArt& Drawing::Contour(const std::string& id) const {
    return contours.try_emplace(id, definitions, id).first->second;
}

Pixels WhiteCutOut(const Pixels& mask, bool inside) {
    constexpr std::uint32_t leastBlue = 26;
    Pixels cutOut = mask;
    for (std::uint32_t& pixel : cutOut.rgba) pixel = ((pixel >> 16 & 255) >= leastBlue) == inside ? ~0u : 0;
    return cutOut;
}

}
