// Rough measures of a text, for fitting a frame around it.
// Only their test uses them today.
#pragma once
#include <string>

namespace engine {
class Font;
}

namespace common::TextHelper {

// The characters' widths added up, at a font size in pixels. Those that the font lacks add nothing.
float GetTextPixelWidth(std::string_view text, const engine::Font& font, float fontSize);
// The first of the lines with the most characters.
std::string GetMaxLine(std::string_view text);

}
