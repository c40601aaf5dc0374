/*
 * Shows the gift box and plays its opening. Unbox is a timetable whose fixed waits keep sounds,
 * box and darkness in step, while the tasks that move the items run beside it. MoveItemsToPoints
 * tosses the contents into an arch and notes them in items, from which MoveItemsToCollections
 * sends each to the hive or the fridge.
 */
#include "games/giftroom/room/GiftView.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/flow/FirstRaised.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"
#include "games/giftroom/room/Characters.h"
#include "games/giftroom/room/SpriteButton.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace giftroom {

static constexpr Vector opening{0, 1.4f}; // seen from the box's foot

void GiftView::Settings(SettingList& list) {
    list("box", box)("duck", duck)("sparkles", sparkles)("smoke", smoke)("blackout", blackout)("hand", hand);
    list("gravik", gravik)("roomFly", roomFly)("hive", hive)("fridge", fridge);
    list("unboxedFly", unboxedFly)("unboxedFood", unboxedFood);
}

void GiftView::Show(bool available) {
    box->object->SetActive(available);
    sparkles->SetActive(available);
    duck->SetActive(!available);
    if (available) hint = CallAfter(*this, 3, [this] { hand->Tap(object->ToWorld(opening)); });
}

Task<> GiftView::Pressed() {
    return FirstRaised(*this, {&box->object->Get<SpriteButton>().pressed});
}

Task<> GiftView::Unbox(Gift gift, int position) {
    Sounds& sounds = Sounds::Of(*this);
    // Stopped before the hand is hidden, or a press within the first 3 seconds would still be
    // followed by the hint.
    hint.Stop();
    hand->Hide();
    box->object->Get<SpriteButton>().SetEnabled(false);
    gravik->OpenGift();
    roomFly->OpenGift();
    sounds.Play("Final_1part");
    co_await Seconds(1);

    box->PlayThenLoop("Open", "Open_Loop");
    blackout->FadeTo(0.7f, 1);
    co_await Seconds(3);

    sounds.Play("Final_2partShining");
    MoveItemsToPoints(gift);
    co_await Seconds(position == 0 ? 6 : 3);

    sounds.Play("Final_3partSmokeDisappear");
    if (position == 0) Voice::Of(*this).Say("Room/room_fridge");
    if (position == 1) Voice::Of(*this).Say("Room/room_new_firefly");
    smoke->Play();
    co_await Seconds(1);

    box->Play("Open_End");
    blackout->FadeTo(0, 1);
    // Not awaited: with two items the last is gone after 2 * 0.5 + 1 + 0.3 = 2.3 seconds, a little
    // past the wait below.
    MoveItemsToCollections();
    co_await Seconds(2);

    gravik->EndUnboxing();
    Show(false);
    duck->Get<SpriteButton>().Wobble();
    roomFly->Patrol();
}

// An arch above the box, for any number.
Vector GiftView::PointOf(int index, int count) const {
    const float fromMiddle = float(index) - float(count - 1) / 2;
    // Three items stand 2.8 apart, at -2.8, 0 and 2.8. From six on the gap shrinks to fit: seven
    // stand 2 apart, from -6 to 6, and the outer ones hang at 6.4 - 0.05 * 36 = 4.6.
    const float x = fromMiddle * std::min(2.8f, 14 / float(count));
    return {x, 6.4f - 0.05f * x * x};
}

Task<> GiftView::MoveItemsToPoints(Gift gift) {
    const int count = int(gift.flies.size() + gift.food.size());
    const auto toss = [&](Item item) {
        // The size of the list is this item's place in the arch, so the item is added only
        // afterwards.
        item.object->JumpTo(PointOf(int(items.size()), count), item.jumpHeight, 1);
        items.push_back(item);
    };
    for (const ScriptableFly* fly : gift.flies) {
        co_await NextFrame();
        Figure& figure = object->Add(unboxedFly, opening);
        figure.SetSkins({fly->name});
        toss({figure.object, hive, 1});
    }
    for (const ScriptableFood* food : gift.food) {
        co_await NextFrame();
        SpriteRenderer& picture = object->Add(unboxedFood, opening);
        picture.sprite = food->sprite;
        toss({picture.object, fridge, 3});
    }
}

Task<> GiftView::MoveItemsToCollections() {
    for (const Item& item : items) {
        co_await Seconds(0.5);
        // Not awaited, so the next item sets off half a second later while this one is still in
        // the air. The list must not change meanwhile.
        PutAway(item);
    }
}

Task<> GiftView::PutAway(Item item) {
    const Vector middle = item.collection->object->Get<TouchArea>().WorldBounds().Centre();
    // The item is a child of this object, so the target is turned from world into local
    // coordinates.
    co_await item.object->JumpTo(object->ToLocal(middle), item.jumpHeight, 1);
    co_await item.object->ScaleTo({}, 0.3f);
    item.collection->Wobble();
    item.object->Destroy();
}

}
