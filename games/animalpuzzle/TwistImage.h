// An animal in its place, as large as the whole frame. On a reel, only one cell of it is seen.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
class SpriteRenderer;
}

namespace animalpuzzle {

struct Animal;

class TwistImage : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Show(const Animal& animal);
    // Keeps only this part of the frame, with its middle at the object's place.
    void CutTo(const engine::Box& cell);
    // In cells from the reel's middle: the farther, the darker, as on a drum. Not in mist.
    void Place(float offset, float mist);

    engine::Ref<engine::SpriteRenderer> background;
    engine::Ref<engine::Figure> figure;

private:
    engine::Ref<engine::Object> whole;
    engine::Ref<engine::SpriteRenderer> shade;
    float height = 0;
};

}
