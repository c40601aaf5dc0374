// A hollow in the tree. It is locked until an animal moves in.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}

namespace animalpuzzle {

class AnimalPortrait : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    bool Locked() const;
    // The animal is on its way.
    void prepare();
    void setFace(const engine::Sprite& face);

private:
    engine::Ref<engine::SpriteRenderer> faceRenderer, unknownRenderer;
    engine::Template<> sparkles;
};

}
