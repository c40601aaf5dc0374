// The box, and the show of its unboxing. Without a gift a duck stands in its place.
#pragma once
#include "games/giftroom/Collection.h"

namespace engine {
class Figure;
class ParticleSystem;
class SpriteRenderer;
}
namespace shared {
class Hand;
}

namespace giftroom {

class GravikView;
class RoomFlyView;
class SpriteButton;

class GiftView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Show(bool available);
    engine::Task<> Pressed();
    // The first gift takes longer, and the first two are talked about.
    engine::Task<> Unbox(Gift gift, int position);

private:
    struct Item {
        engine::Ref<engine::Object> object;
        engine::Ref<SpriteButton> collection;
        float jumpHeight = 1;
    };

    engine::Task<> MoveItemsToPoints(Gift gift);
    engine::Task<> MoveItemsToCollections();
    engine::Task<> PutAway(Item item);
    engine::Vector PointOf(int index, int count) const;

    engine::Ref<engine::Figure> box;
    engine::Ref<engine::Object> duck, sparkles;
    engine::Ref<engine::ParticleSystem> smoke;
    engine::Ref<engine::SpriteRenderer> blackout;
    engine::Ref<shared::Hand> hand;
    engine::Ref<GravikView> gravik;
    engine::Ref<RoomFlyView> roomFly;
    engine::Ref<SpriteButton> hive, fridge;
    engine::Template<engine::Figure> unboxedFly;
    engine::Template<engine::SpriteRenderer> unboxedFood;

    engine::Tween hint;
    std::vector<Item> items;
};

}
