// A burst of little stars that spreads, fades and goes.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class SpriteRenderer;
}

namespace memory {

class Spark : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> Burst(engine::Color color, float scale);

private:
    engine::Ref<engine::SpriteRenderer> stars;
};

}
