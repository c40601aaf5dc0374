// An island, or the gift.
#pragma once
#include "engine/figures/Figure.h"

namespace gamemap {

enum class ItemState { Passed, Current, Locked };

class MapItem : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void ShowIsland(const std::string& view, ItemState state);
    // Not while the last tap is still being answered.
    engine::Task<> AnimateTap();

    engine::Ref<engine::Figure> figure;

private:
    bool manualTapAnimation = false; // it swells, and its figure plays on
    engine::Ref<engine::Object> passedMark, currentMark;
    std::shared_ptr<engine::Material> lockedLook;
    bool animating = false;
};

}
