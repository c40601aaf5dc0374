/*
 * Binds levels and hideouts to their resource keys and deals a level's figures out to hideouts.
 * HideFigures first narrows the places with Eligible, then gives each figure a random free place
 * and the next tool in turn.
 */
#include "games/seek/LevelData.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include <random>

using namespace engine;

namespace seek {

void HideoutData::Settings(SettingList& list) {
    list("name", Name)("position", Position)("rotation", Rotation)("scale", Scale)("layer", Layer);
}

void LevelData::Settings(SettingList& list) {
    list("hideouts", Hideouts)("width", Width)("style", Style)("spiders", Spiders)("characters", Characters);
    list("searchTypes", SearchTypes)("highlightedType", HighlightedType);
}

static std::vector<std::size_t> Eligible(const LevelData& level, std::vector<std::size_t> places) {
    const auto x = [&](std::size_t place) { return level.Hideouts[place].Position.x; };
    std::erase_if(places, [&](std::size_t place) {
        if (x(place) >= 0 && x(place) <= float(level.Width)) return false;
        LogError(Format("Укрытие {0} с координатой Х:{1:#.##} за границей уровня шириной {2}", level.Hideouts[place].Name,
                        x(place), level.Width));
        return true;
    });
    // The rightmost place goes, then the leftmost, so at least three places within the width are
    // needed to hide one figure. Places at 0, 20, 50 and 100 leave 20 and 50.
    if (!places.empty()) places.erase(std::ranges::max_element(places, {}, x));
    if (!places.empty()) places.erase(std::ranges::min_element(places, {}, x));
    return places;
}

std::vector<Hiding> HideFigures(const LevelData& level, std::vector<std::size_t> clickable, unsigned seed) {
    std::vector<std::size_t> free = Eligible(level, std::move(clickable));
    std::vector<std::string> figures = level.Characters;
    // Spiders come last, so they are the first to go without when places run short. A negative
    // count adds none.
    figures.insert(figures.end(), std::max(level.Spiders, 0), spider);

    std::mt19937 seeded(seed);
    std::vector<Hiding> hidings;
    for (const std::string& figure : figures) {
        if (free.empty() || level.SearchTypes.empty()) {
            LogError("no hideout or no tool is left for " + figure);
            continue;
        }
        // The generator's sequence is fixed by the standard, unlike that of the library's
        // distributions, so a plain remainder gives the same place for a seed on any platform.
        const auto place = free.begin() + seeded() % free.size();
        hidings.push_back({*place, figure, level.SearchTypes[hidings.size() % level.SearchTypes.size()]});
        free.erase(place);
    }
    return hidings;
}

}
