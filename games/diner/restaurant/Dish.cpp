#include "games/diner/restaurant/Dish.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/diner/DinerRoot.h"
#include "games/diner/MoneyPig.h"
#include "games/diner/restaurant/Customer.h"
#include "games/diner/restaurant/Gravik.h"
#include "games/diner/restaurant/Table.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace diner {

constexpr float tutorialSpeed = 3, eatingTime = 2, biteTime = 0.2f;
constexpr int carriedOrder = 63;

void Dish::Settings(SettingList& list) {
    list("drag", drag)("picture", picture)("masks", masks)("crumbs", crumbs)("glitter", glitter)("coin", coin);
}

void Dish::Setup(std::string dishName, shared::Path counter, bool forTutorial) {
    name = std::move(dishName);
    path = std::move(counter);
    isTutorial = forTutorial;
    object->position = path.At(0);
    picture->sprite = DinerRoot::Of(*this).DishSprite(name);
    picture->color.a = 0;
    picture->FadeTo(1, 1);
    drag->grabbed.Subscribe(*this, [this] { Sounds::Of(*this).Play("dishPickUp"); });
    drag->moved.Subscribe(*this, [this] { Table::HighlightOnly(*this, GuestsTableBelow()); });
    drag->dropped.Subscribe(*this, &Dish::Drop);
}

void Dish::Update() {
    if (!HasPlaceOnCounter()) return;
    if (!isTutorial) travelled += DinerRoot::Of(*this).Level().dishSpeed.value * FrameTime();
    else if (!ReachedMiddle()) travelled += tutorialSpeed * FrameTime();
    if (state != State::Offered || drag->Held()) return;
    object->position = path.At(travelled);
    if (travelled >= path.Length()) FadeAway();
}

void Dish::Become(State next) {
    state = next;
    drag->SetEnabled(state == State::Offered);
}

Table* Dish::GuestsTableBelow() const {
    Table* below = Table::Below(*this);
    return below && below->customer ? below : nullptr;
}

void Dish::Drop() {
    Table::HighlightOnly(*this, nullptr);
    Gravik& mascot = *object->Scene().FindBelow<Gravik>();
    Table* table = drag->Cancelled() ? nullptr : GuestsTableBelow();
    if (!drag->Cancelled() && !isTutorial && mascot.Reaches(object->WorldPosition())) {
        Become(State::Gone);
        mascot.Eat(*object);
    } else if (table && table->request == name) {
        BeEatenAt(*table);
    } else {
        if (table) {
            table->customer->OnMismatch();
            ++DinerRoot::Of(*this).Analytics.Properties.FoodOmissions;
        }
        ReturnOnCounter();
    }
}

Task<> Dish::ReturnOnCounter() {
    if (Distance(object->position, path.At(travelled)) < 1) co_return; // tapped, and perhaps dragged right away
    Become(State::Returning);
    const int order = std::exchange(object->Get<Group>().order, carriedOrder);
    picture->object->MoveTo({0, 1.7f}, 0.4f).PingPong().Times(2);
    const auto fly = [this, from = object->position](float share) {
        object->position = Between(from, path.At(travelled), share);
    };
    co_await AnimateShare(*this, 0.8f, Ease::InOutQuad, fly);
    object->Get<Group>().order = order;
    Become(State::Offered);
}

Task<> Dish::BeEatenAt(Table& table) {
    Become(State::Eaten);
    object->Get<Group>().order = carriedOrder;
    object->SetWorldPosition(table.PositionForDish());
    table.AttachDish(*this);
    served.Raise();

    picture->object->MoveTo({0, 0.2f}, 0.5f);
    picture->object->PunchRotation(8, eatingTime, 8);
    crumbs->sprites = {picture->sprite};
    for (std::size_t bite = 0; bite < masks.size(); ++bite)
        CallAfter(*this, float(bite) * biteTime, [this, bite] {
            masks[bite]->SetActive(true);
            crumbs->Emit(5);
        });
    co_await Seconds(eatingTime);
    picture->object->SetActive(false);
    coin->SetActive(true);
    Become(State::Coin);
}

Task<> Dish::TakeCoin() {
    Become(State::Taken);
    Sounds::Of(*this).Play("coinTap");
    taken.Raise();
    MoneyPig& pig = *object->Scene().FindBelow<MoneyPig>();
    glitter->Play();
    coin->MoveTo({0, 4}, 0.5f).PingPong().Times(2);
    coin->ScaleTo({0.2f, 0.2f}, 1, Ease::InQuad);
    CallAfter(pig, 0.8f, [&pig] { pig.AddCoin(); });
    co_await object->MoveInWorldTo(pig.object->WorldPosition(), 1, Ease::InOutQuad);
    Sounds::Of(*this).Play("coinToBag");
    banked.Raise();
    object->Destroy();
}

Task<> Dish::FadeAway() {
    Become(State::Gone);
    picture->object->MoveTo({0, 0.7f}, 0.9f);
    co_await picture->FadeTo(0, 1);
    object->Destroy();
}

}
