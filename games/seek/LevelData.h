// A level as the resource "LevelCatalog" lists it, and the rule by which its figures are hidden.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Names.h"

namespace engine {
class SettingList;
}

namespace seek {

NAMED_ENUM(SearchType, None, Loupe, Sound, Light);
NAMED_ENUM(DecorationsStyle, Day, Night);

// A figure is known by the name of its template. All but this one are to be found.
inline const std::string spider = "Spider";

// Places and widths count in hundredths of the world's units.
inline constexpr float levelUnit = 0.01f;

struct HideoutData {
    void Settings(engine::SettingList& list);

    std::string Name;
    engine::Vector Position; // from the level's left edge, and from its layer's ground
    float Rotation = 0, Scale = 1;
    int Layer = 0; // the farthest is 0
};

struct LevelData {
    void Settings(engine::SettingList& list);

    std::vector<HideoutData> Hideouts;
    int Width = 0, Spiders = 0;
    DecorationsStyle Style{};
    std::vector<std::string> Characters;
    std::vector<SearchType> SearchTypes{SearchType::Loupe, SearchType::Sound};
    SearchType HighlightedType{}; // play does not act on it
};

struct Hiding {
    std::size_t hideout; // among the level's
    std::string figure;
    SearchType tool;
    bool operator==(const Hiding&) const = default;
};

// Into those of the clickable hideouts that lie within the width, and never into the outermost two. One seed, one result.
std::vector<Hiding> HideFigures(const LevelData& level, std::vector<std::size_t> clickable, unsigned seed);

}
