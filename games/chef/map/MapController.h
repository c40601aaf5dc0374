// The kitchen in which a child chooses what to cook. Taps need not be exact.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/touch/Touch.h"
#include "games/chef/GameProgress.h"

namespace common {
class IdleTimer;
}
namespace shared {
class Hand;
}

namespace chef {

class MapDecoration;

// A dish on its stand, with a star for each of its levels that is finished.
class MapItem : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void ShowStars(int earned);

private:
    engine::Ref<engine::Object> stars;
    engine::Sprite earnedStar;
};

class MapController : public engine::Component, public engine::Touchable {
public:
    void Settings(engine::SettingList& list) override;
    void Released(engine::Touch& touch) override;

    void Display(GameProgress progress);
    engine::Task<DishKind> Choose() const { return chosen; }
    engine::Vector PlaceOf(DishKind kind) const { return levelMapItems.at(int(kind))->object->WorldPosition(); }

    void Hint();
    void HintWhenIdle();
    void StopHinting();

private:
    engine::Ref<MapItem> DishAt(engine::Vector at) const;
    std::vector<engine::Ref<MapItem>> levelMapItems; // in the order of DishKind
    std::vector<engine::Ref<MapDecoration>> decorativeMapItems;
    engine::Ref<common::IdleTimer> idle;
    engine::Ref<shared::Hand> hand;

    DishKind leastCooked = DishKind::Burger;
    engine::Completion<DishKind> chosen;
};

}
