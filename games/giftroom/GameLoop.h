// The room's scene: the room itself, and the two menus that take its place.
#pragma once
#include "games/giftroom/Collection.h"

namespace giftroom {

class FridgeController;
class GiftView;
class HiveController;
class RoomFlyView;

class GameLoop : public engine::Component {
public:
    // What it held is saved by then.
    engine::Event<> giftOpened;

    void Settings(engine::SettingList& list) override;
    // Until back is pressed in the room. An empty id is no gift.
    engine::Task<> Play(std::string giftId);

private:
    enum class Menu { Hive, RoomFlyCard, Fridge };

    engine::Task<> OfferGift(std::string giftId);
    engine::Task<Menu> NextMenu();
    engine::Task<> ShowMenu(Menu menu);
    void OpenMenu(Menu menu);

    engine::Ref<engine::Object> roomRoot;
    engine::Ref<GiftView> gift;
    engine::Ref<RoomFlyView> roomFly;
    engine::Ref<HiveController> hive;
    engine::Ref<FridgeController> fridge;

    engine::Completion<Menu> chosen; // done from a menu's tap until it has closed
    bool locked = false;             // menus stay shut
};

}
