/*
 * Reads, merges and blends styles through one list of their properties. Settings names each for a
 * file, Apply lays one style over another, and Between finds the style partway through a
 * transition. Lengths keep units and share apart, so that a fixed size can glide into a relative
 * one.
 */
#include "engine/document/Style.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

namespace engine {

void Read(Length& length, const Node& from) {
    const std::string& text = from.value.AsText();
    // "50%" loses its sign and becomes a share of 0.5; without a number before the sign it ends in
    // the complaint below.
    const auto percent = text.ends_with('%') ? ParseNumber(text.substr(0, text.size() - 1)) : std::nullopt;
    if (percent) length = Length::Percent(float(*percent));
    else if (from.value.IsNumber()) length = float(from.value.AsNumber());
    else from.Expected("a number or \"50%\"");
}

static Length Between(Length from, Length to, float share) {
    // Halfway from 100 units to 50% lie 50 units and 25%, which in a room of 400 make 150, the
    // middle of 100 and 200.
    to.units = Between(from.units, to.units, share);
    to.share = Between(from.share, to.share, share);
    return to;
}

// A new property must be added here as well, or it is neither read from files, nor taken over from
// classes, nor blended.
template <class Visit> static void ForEachProperty(Visit visit) {
    visit("direction", &Style::direction);
    visit("justify", &Style::justify);
    visit("align", &Style::align);
    visit("padding", &Style::padding);
    visit("gap", &Style::gap);
    visit("display", &Style::display);
    visit("absolute", &Style::absolute);
    visit("left", &Style::left);
    visit("right", &Style::right);
    visit("top", &Style::top);
    visit("bottom", &Style::bottom);
    visit("width", &Style::width);
    visit("height", &Style::height);
    visit("minWidth", &Style::minWidth);
    visit("minHeight", &Style::minHeight);
    visit("maxWidth", &Style::maxWidth);
    visit("maxHeight", &Style::maxHeight);
    visit("margin", &Style::margin);
    visit("grow", &Style::grow);
    visit("alignSelf", &Style::alignSelf);
    visit("opacity", &Style::opacity);
    visit("scale", &Style::scale);
    visit("background", &Style::background);
    visit("borderColor", &Style::borderColor);
    visit("radius", &Style::radius);
    visit("border", &Style::border);
    visit("takesTouches", &Style::takesTouches);
    visit("color", &Style::color);
    visit("fontSize", &Style::fontSize);
    visit("bold", &Style::bold);
    visit("textAlign", &Style::textAlign);
    visit("transition", &Style::transition);
    visit("ease", &Style::ease);
}

void Style::Settings(SettingList& list) {
    ForEachProperty([&](const char* name, auto property) { list(name, this->*property); });
}

void Style::Apply(const Style& other) {
    ForEachProperty([&](const char*, auto property) {
        // Only set values are copied, so a later style can replace a value but not unset it.
        if (other.*property) this->*property = other.*property;
    });
}

Style Between(const Style& from, const Style& to, float share) {
    Style now = to;
    ForEachProperty([&]<class T>(const char*, std::optional<T> Style::* property) {
        if constexpr (!std::is_enum_v<T> && !std::same_as<T, bool>)
            if (from.*property && to.*property) now.*property = Between(*(from.*property), *(to.*property), share);
    });
    return now;
}

}
