#include "games/gamemap/scene/MapItem.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace gamemap {

void MapItem::Settings(SettingList& list) {
    list("figure", figure)("manualTapAnimation", manualTapAnimation);
    list("passedMark", passedMark)("currentMark", currentMark)("lockedLook", lockedLook);
}

void MapItem::ShowIsland(const std::string& view, ItemState state) {
    figure->SetSkins({view});
    passedMark->SetActive(state == ItemState::Passed);
    currentMark->SetActive(state == ItemState::Current);
    if (state == ItemState::Locked) figure->material = lockedLook;
}

Task<> MapItem::AnimateTap() {
    if (std::exchange(animating, true)) co_return;
    if (manualTapAnimation) {
        co_await figure->object->ScaleTo({1.1f, 1.1f}, 0.24f, Ease::OutQuad);
        co_await figure->object->ScaleTo({1, 1}, 0.24f, Ease::InQuad);
    } else {
        figure->PlayThenLoop("Tap", "Idle");
        co_await Seconds(0.6);
    }
    animating = false;
}

}
