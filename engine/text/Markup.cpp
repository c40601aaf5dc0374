/*
 * Walks through a text once and gives each character the style in force at that point. Obey
 * changes the state and Write copies it. Bold and underline are plain switches, so one closing tag
 * ends them however often they were opened, whereas colours are stacked and closing one brings
 * back the one before.
 */
#include "engine/text/Markup.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

namespace engine {

namespace {

class MarkupReader {
public:
    Markup Read(std::u32string_view text) {
        for (std::size_t at = 0; at < text.size(); ++at) {
            const std::size_t end = text[at] == '<' ? text.find('>', at) : text.npos;
            // If the tag is unknown, only its "<" is written and reading goes on right behind it.
            // In "a < b <u>c" the first try is " b <u", which fails, and the real <u> is still
            // found.
            if (end != text.npos && Obey(EncodeUtf8(text.substr(at + 1, end - at - 1)))) at = end;
            else Write(text[at]);
        }
        return std::move(markup);
    }

private:
    void Write(char32_t character) {
        const auto color = colors.empty() ? std::nullopt : std::optional(colors.back());
        markup.characters.push_back({character, bold, underlined, color, link});
    }

    // False if it is no tag of ours.
    bool Obey(const std::string& tag) {
        // Split at the first "=", so a link's id may contain more of them.
        const std::size_t equals = tag.find('=');
        const std::string name = ToLower(tag.substr(0, equals));
        const std::string value = equals == tag.npos ? "" : Trim(tag.substr(equals + 1), "\"' ");
        if (name == "b" || name == "/b") bold = name == "b";
        else if (name == "u" || name == "/u") underlined = name == "u";
        else if (name == "br") Write('\n');
        else if (name == "color") return OpenColor(value);
        else if (name == "/color") CloseColor();
        else if (name == "link") OpenLink(value);
        else if (name == "/link") link = -1;
        else return false;
        return true;
    }

    bool OpenColor(const std::string& text) {
        const std::optional<Color> color = ParseColor(text);
        if (color) colors.push_back(*color);
        return color.has_value();
    }

    void CloseColor() {
        // One closing tag too many is swallowed without effect.
        if (!colors.empty()) colors.pop_back();
    }

    void OpenLink(const std::string& id) {
        // The index is taken before the id is added; a repeated id gets an entry of its own.
        link = int(markup.links.size());
        markup.links.push_back(id);
    }

    Markup markup;
    std::vector<Color> colors;
    bool bold = false, underlined = false;
    int link = -1;
};

}

Markup Markup::Parse(std::string_view text) {
    return MarkupReader().Read(DecodeUtf8(text));
}

Markup Markup::Plain(std::string_view text) {
    Markup markup;
    for (const char32_t character : DecodeUtf8(text)) markup.characters.push_back({character});
    return markup;
}

}
