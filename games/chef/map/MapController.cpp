#include "games/chef/map/MapController.h"
#include "common/widgets/IdleTimer.h"
#include "engine/scene/Settings.h"
#include "games/chef/map/MapDecoration.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;
using namespace shared;

namespace chef {

constexpr float tapReach = 2;

void MapItem::Settings(SettingList& list) {
    list("stars", stars)("earnedStar", earnedStar);
}

void MapItem::ShowStars(int earned) {
    for (Object* star : stars->Children())
        if (star->SiblingIndex() < earned) star->Get<SpriteRenderer>().sprite = earnedStar;
}

void MapController::Settings(SettingList& list) {
    list("levelMapItems", levelMapItems)("decorativeMapItems", decorativeMapItems)("idle", idle)("hand", hand);
}

void MapController::Display(GameProgress progress) {
    for (std::size_t i = 0; i < levelMapItems.size(); ++i) {
        const int completed = progress.Of(DishKind(i)).completed;
        levelMapItems[i]->ShowStars(completed);
        if (completed < progress.Of(leastCooked).completed) leastCooked = DishKind(i);
    }
}

// From its top to its stars.
Ref<MapItem> MapController::DishAt(Vector at) const {
    const auto found = std::ranges::find_if(levelMapItems, [at](const Ref<MapItem>& item) {
        const Vector away = at - item->object->WorldPosition();
        return std::abs(away.x) < tapReach && away.y < 3.5f;
    });
    return found == levelMapItems.end() ? nullptr : *found;
}

void MapController::Released(Touch& touch) {
    if (chosen.Done() || touch.cancelled || touch.unseen) return;
    if (const Ref<MapItem> item = DishAt(touch.InWorld())) {
        Sounds::Of(*this).Play("levelTap");
        item->object->ScaleTo(item->object->scale * 1.2f, 0.15f).PingPong().Times(2);
        chosen.Complete(DishKind(std::ranges::find(levelMapItems, item) - levelMapItems.begin()));
    } else if (const Ref<MapDecoration> decoration = Nearest(decorativeMapItems, touch.InWorld(), tapReach)) decoration->OnTap();
}

void MapController::Hint() {
    Voice::Of(*this).Remind("chefgravik_map_tutorial_1");
    hand->Tap(PlaceOf(leastCooked));
}

void MapController::HintWhenIdle() {
    idle->due.Subscribe(*this, &MapController::Hint);
    idle->Restart();
}

void MapController::StopHinting() {
    idle->Stop();
    hand->Hide();
}

}
