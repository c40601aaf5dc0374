/*
 * Turns a JSON list into the slots, lines and colour lists of one picture, and colour names into
 * colours. Load reads the text and hands it to Parse, which passes each entry to ReadEntry to add
 * what it finds to one shared config. The first entry that can't be read ends the whole parse, so
 * a caller gets a full config or a Failure with the reason, never a half-read one.
 */
#include "games/shared/fireflies/ConstuctorConfig.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Resources.h"
#include "engine/storage/Json.h"

using namespace engine;

namespace shared {

namespace {

// The fields at these places, if all of them are whole numbers.
std::optional<std::vector<int>> Numbers(const std::vector<std::string>& fields, std::initializer_list<std::size_t> places) {
    // A place past the end counts as a failure like a field that is no whole number, so
    // "1,0,red,0,30", which has no place 5, is refused as a slot.
    std::vector<int> numbers;
    for (const std::size_t place : places) {
        const std::optional<int> number = place < fields.size() ? ParseInt(fields[place]) : std::nullopt;
        if (!number) return std::nullopt;
        numbers.push_back(*number);
    }
    return numbers;
}

Vector Point(int x, int y) {
    return {float(x), float(y)};
}

struct Shade {
    std::string_view name;
    unsigned tint, light;
};
constexpr Shade shades[] = {{"red", 0xFF0000, 0xF8473E},    {"green", 0x00FF00, 0x6FCD7A},  {"blue", 0x0000FF, 0x4C97FF},
                            {"yellow", 0xFFEB04, 0xFFD83D}, {"orange", 0xFF7F00, 0xF7940C}, {"violet", 0x8B008B, 0x8C4ECA},
                            {"purple", 0x8B008B, 0x8C4ECA}, {"gray", 0xFFFFFF, 0xFFF3DC},   {"", 0xFFFFFF, 0xFFF3DC}};

// The member pointer chooses the column, so both public lookups share one table and one answer for
// unknown names.
Color Find(std::string_view name, unsigned Shade::* rgb) {
    const auto shade = std::ranges::find(shades, name, &Shade::name);
    return shade == std::end(shades) ? Color{} : Color::Hex((*shade).*rgb);
}

Result<> ReadEntry(const Json& entry, ConstuctorConfig& config) {
    if (!entry.IsObject()) return Failure{"expected an object: " + entry.Compact()};
    // A later colour list replaces an earlier one, whereas slots and lines pile up over the
    // entries.
    if (const Json* colors = entry.Find("availablecolors")) config.ChangingColors = SplitNonEmpty(colors->Plain(), ",");
    if (const Json* colors = entry.Find("fireflycolors")) config.FirefliesColors = SplitNonEmpty(colors->Plain(), ",");
    if (const Json* slot = entry.Find("slot")) {
        // Split keeps empty fields, so in "2,7,orange,,50,50" x still stands at place 4. Field 3
        // is not read.
        const std::vector<std::string> fields = Split(slot->Plain(), ",");
        const auto read = Numbers(fields, {0, 1, 4, 5});
        if (!read) return Failure{"wrong slot: " + slot->Plain()};
        const std::vector<int>& n = *read;
        // Place 5 was found, so fields[2] exists. Any type but 0 makes a Dubble, and n[2] and n[3]
        // are places 4 and 5.
        config.Slots.push_back({n[0], n[1] == 0 ? SlotType::Single : SlotType::Dubble, fields[2], Point(n[2], n[3])});
    }
    if (const Json* line = entry.Find("line")) {
        const auto read = Numbers(Split(line->Plain(), ","), {0, 1, 2, 3, 4});
        if (!read) return Failure{"wrong line: " + line->Plain()};
        const std::vector<int>& n = *read;
        // The id comes last in the text but first in a Line.
        config.Lines.push_back({n[4], Point(n[0], n[1]), Point(n[2], n[3])});
    }
    return {};
}

}

std::vector<std::string> ConstuctorConfig::Slot::Wants() const {
    if (Type == SlotType::Single) return {Color == "gray" ? "" : Color};
    // From here on the slot is a Dubble, and needs two fireflies whatever its colour.
    if (Color == "violet") return {"red", "blue"};
    if (Color == "orange") return {"red", "yellow"};
    return {"white", "white"};
}

Result<ConstuctorConfig> ConstuctorConfig::Parse(std::string_view text) {
    const Result<Json> json = Json::Parse(text);
    if (!json) return Failure{json.Why()};
    if (!json->IsList()) return Failure{"expected a list"};
    ConstuctorConfig config;
    for (const Json& entry : json->Items())
        if (const Result<> read = ReadEntry(entry, config); !read) return Failure{read.Why()};
    // This is only logged: the config is still returned, with nothing to hatch.
    if (config.FirefliesColors.empty()) LogError("No Fireflies in config!");
    return config;
}

Result<ConstuctorConfig> ConstuctorConfig::Load(const Resources& resources, const std::string& path) {
    const std::optional<std::string> text = resources.Text(path);
    // A missing file becomes a Failure of the same type as a bad one, so the path is put before
    // either reason.
    Result<ConstuctorConfig> config = text ? Parse(*text) : Failure{"there is no such file"};
    if (!config) return Failure{path + ": " + config.Why()};
    return config;
}

Color GetColorFromString(std::string_view name) {
    return Find(name, &Shade::tint);
}

Color LightOf(std::string_view name) {
    return Find(name, &Shade::light);
}

}
