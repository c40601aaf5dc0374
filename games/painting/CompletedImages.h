// The child's colours for the map: each contour of a finished picture, scaled down, as a PNG file in the private folder.
#pragma once
#include "games/painting/picture/ImageObject.h"

namespace painting {

class CompletedImages {
public:
    explicit CompletedImages(std::int64_t childId = 0) : childId(childId) {}

    void Store(const ImageObject& painted);
    // Gives a copy its sprites: white where it is not completed, or nothing readable is stored.
    void SetSpritesTo(const ImageObject& copy, bool completed);
    void Clear(const ImageObject& copy);

private:
    static std::filesystem::path FileOf(const ImageObject& image, std::size_t contour, std::int64_t child);
    std::filesystem::path FileOf(const ImageObject& image, std::size_t contour) const { return FileOf(image, contour, childId); }

    std::int64_t childId;
    // They are made once a visit, since the map is built anew after each picture.
    std::map<std::filesystem::path, engine::Sprite> coloured, white;
};

}
