// The game's content. A figure's name is the key to its template, its photo, its spoken name and its progress.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Scope.h"

namespace mosaic {

using Names = std::vector<std::string>;

// What differs by language.
struct Config {
    static Config Get(engine::Scope& scope, std::string_view language);
    void Settings(engine::SettingList& list);

    Names HideLevels;
    std::string Language;
};

struct Database {
    static constexpr const char *FIGURES_PATH = "Mosaic/Figures/", *PHOTO_PATH = "Mosaic/Photo/";
    static engine::Sprite GetFigurePhoto(engine::Scope& scope, const std::string& name);

    void Settings(engine::SettingList& list);
    // Those on the map, in its order.
    Names Visible(const Config& config) const;
    int IndexOfFigure(const std::string& name) const;
    // Any figure for an index beyond the last.
    const std::string& FigureByIndex(int index) const;
    // The right one and two of the candidates that do not look like it, shuffled.
    Names GetPhotoNames(const std::string& correct, Names candidates) const;

    Names Figures;
    std::vector<Names> SimilarItemGroups;
};

}
