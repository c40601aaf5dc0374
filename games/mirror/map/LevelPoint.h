// A level on the map: a frame with its painting, with dust, or with a padlock.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/mirror/Records.h"
#include "games/shared/grid/StarProgress.h"

namespace engine {
class Figure;
}

namespace mirror {

class LevelPoint : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;

    // The current level still has its padlock, until Unlock.
    void Show(shared::LevelStatus now);
    engine::Task<> Unlock();
    void RattleLock();

    LevelPointCfg cfg;
    engine::Sprite painting; // none: there is nothing but dust
    shared::LevelStatus status = shared::LevelStatus::none;

private:
    engine::Ref<engine::SpriteRenderer> view, dust;
    engine::Ref<engine::Figure> frame, padlock;
    engine::Color lockedTint;
};

}
