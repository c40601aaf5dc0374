// The pictures, in the order in which they open, and the crayons that they are drawn with: the resource "Database".
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Settings.h"

namespace dots {

struct FigurePartParams {
    void Settings(engine::SettingList& list) { list("LineColor", LineColor)("FillingColor", FillingColor); }

    engine::Color LineColor, FillingColor;
};

// One closed contour.
struct PartInfo {
    void Settings(engine::SettingList& list) { list("ColorId", ColorId)("Dots", Dots); }

    std::string ColorId;
    std::vector<engine::Vector> Dots; // in contour order, as the picture's SVG file counts: from the top left, downwards
};

struct FigureInfo {
    void Settings(engine::SettingList& list) { list("Name", Name)("Image", Image)("Parts", Parts); }
    // The dots of each part, in units round the picture's middle.
    std::vector<std::vector<engine::Vector>> Contours() const;

    std::string Name;
    engine::Sprite Image;
    std::vector<PartInfo> Parts;
};

struct Database {
    void Settings(engine::SettingList& list) { list("FigureInfos", FigureInfos)("FiguresPartParams", FiguresPartParams); }
    std::vector<std::string> Names() const;
    // The name must be one of them.
    int IndexOf(const std::string& name) const;

    std::vector<FigureInfo> FigureInfos;
    std::map<std::string, FigurePartParams> FiguresPartParams; // by colour id
};

}
