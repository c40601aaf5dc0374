#include "games/gamemap/scene/MapController.h"
#include "common/widgets/IdleTimer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/gamemap/scene/MapGravikNavigator.h"
#include "games/gamemap/scene/MapItem.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/touch/TapHandler.h"

using namespace engine;
using namespace shared;

namespace gamemap {

void MapController::Settings(SettingList& list) {
    list("ship", ship)("hand", hand)("idle", idle)("island", island)("gift", gift)("bubble", bubble);
    list("explosion", explosion)("trail", trail)("fireworks", fireworks);
    list("navigationDuration", navigationDuration)("offScreenDuration", offScreenDuration)("offScreenDelay", offScreenDelay);
}

void MapController::Initialize(const MapLayout& chosen, int gamesCompleted) {
    layout = chosen;
    current = gamesCompleted;
    for (int index = 0; index < std::ssize(layout.items); ++index) {
        AddItem(index);
        AddBubbleWay(index);
    }
    ship->object->scale *= layout.scale;
    if (current == layout.SupportedCount()) return;
    idle->due.Subscribe(*this, [this] { hand->Tap(items[current]->object->ToWorld({1.8f, -0.1f})); });
    idle->touched.Subscribe(*hand, &Hand::Hide);
    idle->Restart();
}

void MapController::AddItem(int index) {
    const MapLayoutItemAttributes& place = layout.items[index];
    const bool isGift = index == layout.SupportedCount();
    MapItem& item = object->Add(isGift ? gift : island, place.at);
    item.object->name = isGift ? "Gift" : "Island" + std::to_string(index);
    item.object->scale *= layout.scale;
    if (!isGift)
        item.ShowIsland(place.view, index < current    ? ItemState::Passed
                                    : index == current ? ItemState::Current
                                                       : ItemState::Locked);
    item.object->Get<TapHandler>().OnTap.Subscribe(*this, [this, index] { OnMapItemTap(index); });
    items.push_back(item);
}

void MapController::AddBubbleWay(int index) {
    const Path path = layout.PathTo(index);
    const int count = int(path.Length() / 0.55f);
    for (int i = 0; i < count; ++i) object->Add(bubble, path.At(path.Length() * float(i) / float(count)));
}

void MapController::OnMapItemTap(int index) {
    items[index]->AnimateTap();
    Sounds::Of(*this).Play(index == current ? "TapCorrect" : "TapIncorrect");
    if (index == layout.SupportedCount()) giftTapped.Raise();
    else if (index == current) currentTapped.Raise();
    else Voice::Of(*this).Say(index < current ? "TapPassed" : "TapLocked");
}

Task<> MapController::SailToCurrentItem(bool animated) {
    if (animated) return ship->NavigatePathAnimated(layout.PathTo(current), navigationDuration);
    ship->NavigatePathInstantly(layout.PathTo(current));
    return Ready();
}

Task<> MapController::HandOverGift() {
    MapItem& box = *items.back();
    Sounds::Of(*this).Play("GiftOpen");
    object->Add(explosion, box.object->ToWorld({0, 2}));
    co_await Seconds(1);
    box.figure->Play("Out", {.speed = 0.8f});
    ship->AwaitGift();
    co_await Seconds(0.65);
    FlyGiftToShip();
    co_await Seconds(1);
    Sounds::Of(*this).Play("GiftOpened");
    object->Add(fireworks, ship->HandsPosition());
    co_await Seconds(2);

    ship->NavigatePathAnimated(layout.PathTo(current + 1), offScreenDuration);
    co_await RealSeconds(offScreenDelay);
}

Task<> MapController::FlyGiftToShip() {
    const Vector from = items.back()->object->ToWorld({0, 1.5f}), to = ship->HandsPosition();
    const Ref<Object> sparks = object->Add(trail, from);
    Path arc({from});
    arc.CurveTo({(from.x + to.x) / 2, std::max(from.y, to.y) + 3}, to);
    co_await arc.Walk(*this, 1.5f, [sparks](Vector place) { sparks->position = place; }, Ease::InOutQuad);
    sparks->SetParent(*ship->object);
    ship->TakeGift();
}

}
