// A level on the map: a sandcastle that is not built yet, waits for the child, or has its lights on and its stars.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/grid/StarProgress.h"

namespace engine {
class SpriteRenderer;
}

namespace dig {

class LevelPoint : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Show(shared::LevelStatus now, int starsCount);
    void Dip();

    int skinIndex = 0;
    bool preview = false; // the level opens with a flight over it
    shared::LevelStatus status = shared::LevelStatus::none;

private:
    engine::Ref<engine::SpriteRenderer> view;
    engine::Ref<engine::Object> padlock, activeLevelFx, passed;
    std::vector<engine::Ref<engine::Object>> stars;
    std::vector<std::string> skins;
};

}
