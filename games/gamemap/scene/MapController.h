// The map's scene: islands, gift and ship. It answers taps by itself, and tells the root of those that count.
#pragma once
#include "games/gamemap/scene/MapLayout.h"

namespace common {
class IdleTimer;
}
namespace shared {
class Hand;
}

namespace gamemap {

class MapGravikNavigator;
class MapItem;

class MapController : public engine::Component {
public:
    engine::Event<> currentTapped, giftTapped;

    void Settings(engine::SettingList& list) override;

    void Initialize(const MapLayout& chosen, int gamesCompleted);
    engine::Task<> SailToCurrentItem(bool animated);
    // The gift flies into the ship, which then leaves the screen.
    engine::Task<> HandOverGift();

    std::vector<engine::Ref<MapItem>> items; // the gift is the last

private:
    void AddItem(int index);
    void AddBubbleWay(int index);
    void OnMapItemTap(int index);
    engine::Task<> FlyGiftToShip();

    engine::Ref<MapGravikNavigator> ship;
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> idle;
    engine::Template<MapItem> island, gift;
    engine::Template<> bubble, explosion, trail, fireworks;
    float navigationDuration = 2.5f, offScreenDuration = 2.5f, offScreenDelay = 1.8f;

    MapLayout layout;
    int current = 0;
};

}
