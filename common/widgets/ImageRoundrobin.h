// Varies a repeated decoration: the images of one group take the sprites in turn, then again at the next scale.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace engine {
class Image;
}

namespace common {

// A group's count goes on from scene to scene.
class ImageRoundrobin : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    int TakeTurn() const;

    std::string _robinGroupKey;
    engine::Ref<engine::Image> _image;
    std::vector<engine::Sprite> _spriteVariants;
    std::vector<engine::Vector> _scaleVariants{{1, 1}, {-1, 1}};
    int _iterationId = 0; // the turn of the group's first image
};

}
