#include "games/dots/Database.h"

using namespace engine;

namespace dots {

std::vector<std::vector<Vector>> FigureInfo::Contours() const {
    std::vector<std::vector<Vector>> contours;
    for (const PartInfo& part : Parts) {
        std::vector<Vector>& contour = contours.emplace_back();
        for (const Vector dot : part.Dots)
            contour.push_back((dot - Image.PixelSize() / 2) * Vector{1, -1} / Image.PixelsPerUnit());
    }
    return contours;
}

std::vector<std::string> Database::Names() const {
    std::vector<std::string> names;
    for (const FigureInfo& figure : FigureInfos) names.push_back(figure.Name);
    return names;
}

int Database::IndexOf(const std::string& name) const {
    return int(std::ranges::find(FigureInfos, name, &FigureInfo::Name) - FigureInfos.begin());
}

}
