// SVG texts: measured, and turned into pixels. Any thread may call these.
#pragma once
#include "engine/drawing/Pixels.h"
#include <optional>

namespace engine {

// The numbers in an attribute of the <svg> element, without parsing the rest.
std::vector<float> SvgNumbers(std::string_view svg, std::string_view attribute);
// Of its viewBox, or else its width and height.
std::optional<Vector> SvgSize(std::string_view svg);

struct SvgPart {
    std::string svg; // a picture of its own
    Box box;         // where it lies round the element's 0,0; y points down
};
Result<SvgPart> CutSvgPart(std::string_view svg, const std::string& id);

// Stretched to fill the pixels.
Result<Pixels> RasteriseSvg(std::string_view svg, int width, int height);

}
