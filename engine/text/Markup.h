// Reads the tags in a text: <b>, <u>, <color=#RRGGBB>, <link=id> with their </…>, and <br>. Anything else is shown as written.
#pragma once
#include "engine/base/Geometry.h"
#include <optional>
#include <string>
#include <vector>

namespace engine {

struct MarkedCharacter {
    char32_t character = 0;
    bool bold = false, underlined = false;
    std::optional<Color> color;
    int link = -1; // in Markup::links
};

struct Markup {
    static Markup Parse(std::string_view text);
    // Tags are characters like any other: for what a person typed.
    static Markup Plain(std::string_view text);

    std::vector<MarkedCharacter> characters;
    std::vector<std::string> links;
};

}
