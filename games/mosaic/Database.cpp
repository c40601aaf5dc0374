/*
 * Answers questions about the list of figures: which of them a language shows, where one stands,
 * and which photos go beside the right one. Figures sets the order of the map, and indexes here
 * count the hidden figures too.
 */
#include "games/mosaic/Database.h"
#include "common/collections/ListUtilities.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace mosaic {

static bool Has(const Names& names, const std::string& name) {
    return std::ranges::find(names, name) != names.end();
}

static void RemoveAll(Names& from, const Names& unwanted) {
    std::erase_if(from, [&](const std::string& name) { return Has(unwanted, name); });
}

Config Config::Get(Scope& scope, std::string_view language) {
    // Any language but "rus", in whatever case, takes the English record. One that fails to load
    // becomes an empty Config, which hides nothing.
    return LoadRecord<Config>(scope, ToLower(language) == "rus" ? "Mosaic/ConfigRu" : "Mosaic/ConfigEn").value_or(Config{});
}

void Config::Settings(SettingList& list) {
    list("HideLevels", HideLevels)("Language", Language);
}

Sprite Database::GetFigurePhoto(Scope& scope, const std::string& name) {
    return Sprite::Load(scope.resources, PHOTO_PATH + name);
}

void Database::Settings(SettingList& list) {
    list("Figures", Figures)("SimilarItemGroups", SimilarItemGroups);
}

Names Database::Visible(const Config& config) const {
    Names visible = Figures;
    RemoveAll(visible, config.HideLevels);
    return visible;
}

int Database::IndexOfFigure(const std::string& name) const {
    return Has(Figures, name) ? int(std::ranges::find(Figures, name) - Figures.begin()) : -1;
}

const std::string& Database::FigureByIndex(int index) const {
    // Below zero it is the first figure. Of 20 figures, -1 gives the first, 19 the last and 20 a
    // random one.
    return index < std::ssize(Figures) ? Figures[std::max(index, 0)] : Random(Figures);
}

Names Database::GetPhotoNames(const std::string& correct, Names candidates) const {
    std::erase(candidates, correct);
    // With B correct, a group of B and C, and A to E as candidates, A, D and E are left to draw
    // two from. At least two must be left.
    for (const Names& group : SimilarItemGroups)
        if (Has(group, correct)) RemoveAll(candidates, group);
    Names names{correct};
    while (names.size() < 3) names.push_back(common::ListUtilities::RemoveRandomElement(candidates));
    Shuffle(names);
    return names;
}

}
