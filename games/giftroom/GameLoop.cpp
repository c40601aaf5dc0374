#include "games/giftroom/GameLoop.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/giftroom/fridge/FridgeController.h"
#include "games/giftroom/hive/HiveController.h"
#include "games/giftroom/room/Characters.h"
#include "games/giftroom/room/GiftView.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace giftroom {

void GameLoop::Settings(SettingList& list) {
    list("roomRoot", roomRoot)("gift", gift)("roomFly", roomFly)("hive", hive)("fridge", fridge);
    list.Operation("OpenHive", [this] { OpenMenu(Menu::Hive); });
    list.Operation("OpenFridge", [this] { OpenMenu(Menu::Fridge); });
    list.Operation("OnFlyTap", [this] {
        if (!locked) Sounds::Of(*this).Play("Konstruktor_Tap");
        roomFly->Animate();
        OpenMenu(Menu::RoomFlyCard);
    });
}

Task<> GameLoop::Play(std::string giftId) {
    roomFly->UpdateData(Collection::Of(*this).RoomFly());
    const Task<> offering = OfferGift(std::move(giftId));
    while (const auto menu = co_await Unless(Visit::Of(*this).NextBack(), NextMenu())) co_await ShowMenu(*menu);
    StopRoutine(offering); // a gift that is not quite unboxed stays for the next visit
    Voice::Of(*this).Stop();
}

Task<> GameLoop::OfferGift(std::string giftId) {
    Voice& voice = Voice::Of(*this);
    gift->Show(!giftId.empty());
    if (giftId.empty()) {
        voice.Say("Room/room_return");
        co_return void(roomFly->Patrol());
    }
    const int position = ParseInt(giftId).value_or(-1);
    locked = position == 0;
    voice.Say(position == 0 ? "Room/room_first_start" : "Room/room_new_gift");
    if (position == 0) voice.Say("Room/room_gift_first", Busy::Queue);

    do co_await gift->Pressed();
    while (chosen.Done());
    locked = true;
    if (position == 0) voice.Say("Room/room_gift_open");
    const Gift contents = Collection::Of(*this).GiftAt(giftId);
    co_await gift->Unbox(contents, position);

    Collection::Of(*this).Add(contents);
    hive->newFlies = contents.flies;
    giftOpened.Raise();
    locked = false;
}

void GameLoop::OpenMenu(Menu menu) {
    Sounds::Of(*this).Play("Point_1");
    if (!locked) chosen.Complete(menu);
}

Task<GameLoop::Menu> GameLoop::NextMenu() {
    const Menu menu = co_await (chosen = {});
    co_await Seconds(0.8); // the thing that was tapped answers first
    co_return menu;
}

Task<> GameLoop::ShowMenu(Menu menu) {
    roomRoot->SetActive(false);
    co_await (menu == Menu::Fridge ? fridge->Open() : hive->Open(menu == Menu::RoomFlyCard));
    Voice::Of(*this).Stop();
    roomRoot->SetActive(true);
    roomFly->UpdateData(Collection::Of(*this).RoomFly());
}

}
