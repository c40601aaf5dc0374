#include "games/diner/menu/MapController.h"
#include "common/scene/TouchLock.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/diner/DinerRoot.h"
#include "games/diner/MoneyPig.h"
#include "games/diner/Neon.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/view/LevelStrip.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace diner {

void MapController::Settings(SettingList& list) {
    list("row", row)("sign", sign)("moneyPig", moneyPig)("neonFish", neonFish)("wheels", wheels);
    list("developerButtons", developerButtons);
    list.Operation("AddCoins", [this] { ChangeSavings([this] { DinerRoot::Of(*this).Progress.Data.money += 10; }); });
    list.Operation("ResetProgress", [this] { ChangeSavings([this] { DinerRoot::Of(*this).Progress.ResetData(); }); });
}

Task<> MapController::Open() {
    DinerRoot& root = DinerRoot::Of(*this);
    isTutorial = !root.Progress.Data.metaTutorialPlayed;
    developerButtons->SetActive(Visit::Of(*this).Record().dev);
    moneyPig->SetAmount(root.Progress.Data.money);
    CountOpening();
    FillRow();
    neonFish->TurnOn();
    if (isTutorial) co_await Teach();
    else if (!root.Progress.Data.soldOut) Voice::Of(*this).Say("menuOpen");
}

void MapController::Close() {
    EndWaitingTasks();
    SetEnabled(false);
    bounce.Complete();
    row->locked = true;
    Voice::Of(*this).Stop();
    Sounds::Of(*this).Stop("menuScroll");
}

void MapController::CountOpening() {
    DinerRoot& root = DinerRoot::Of(*this);
    ++root.Progress.Data.metaScreenIterations;
    root.Progress.Data.soldOut = root.Dishes.AllDishesPurchased();
    root.Progress.Save();
    ++root.Analytics.Properties.GameMetaScreenIterationNum;
    root.Analytics.MetaScreenLoaded();
}

void MapController::FillRow() {
    const DishService& dishes = DinerRoot::Of(*this).Dishes;
    for (const DishConfig& dish : dishes.AllDishesPurchased() ? dishes.GetAllDishes() : dishes.GetNotPurchasedDishes()) {
        items.push_back(row->Add(sign));
        items.back()->Configure(dish);
    }
    row->JumpTo(isTutorial ? int(items.size()) - 1 : 0);
    lastRowX = row->content->object->position.x;
    row->tapped.Subscribe(*this, &MapController::OnItemTap);
}

Task<> MapController::Teach() {
    Voice::Of(*this).Say("diner_menu_tutorial_1");
    const Task<> sixSeconds = AsTask(*this, Seconds(6));
    row->locked = true;
    co_await row->GlideTo(0, float(items.size()) * 0.21f + 0.2f).After(0.1f);
    row->locked = false;
    DinerRoot::Of(*this).Progress.Data.metaTutorialPlayed = true;
    Bounce(*moneyPig->object, 0);
    co_await Seconds(2);
    if (!items.empty()) Bounce(*items.front()->picture->object, 0);
    co_await sixSeconds;
    Voice::Of(*this).Say("diner_menu_tutorial_2");
}

// The belt's wheels turn with the row, and rumble.
void MapController::Update() {
    const float x = row->content->object->position.x, moved = x - std::exchange(lastRowX, x);
    for (const Ref<Object>& wheel : wheels) wheel->rotation -= moved * 90;
    Sounds& sounds = Sounds::Of(*this);
    const bool scrolling = std::abs(moved) > 0.01f;
    if (scrolling == sounds.IsPlaying("menuScroll")) return;
    if (scrolling) sounds.Play("menuScroll");
    else sounds.Stop("menuScroll");
}

void MapController::OnItemTap(int index) {
    MapItem& item = *items.at(index);
    if (DinerRoot::Of(*this).Progress.Data.IsDishPurchased(item.dishConfig)) {
        item.Nod();
        Voice::Of(*this).Say("alreadyPurchased");
    } else if (item.Affordable()) {
        Buy(index);
    } else {
        item.Refuse();
        Sounds::Of(*this).Play("itemNotAvailable");
        Voice::Of(*this).Say("unavailable");
        BounceBackButton();
        moneyPig->AnimateTap();
    }
}

Task<> MapController::Buy(int index) {
    DinerRoot& root = DinerRoot::Of(*this);
    const DishConfig dish = items[index]->dishConfig;
    bounce.Complete();
    if (isTutorial) PointTheWayBack();
    Voice::Of(*this).Say("purchase");
    Sounds::Of(*this).Play("itemAvailable");
    ChangeSavings([&] {
        root.Progress.Data.MarkDishAsPurchased(dish.idx);
        root.Progress.Data.money -= dish.price;
    });
    root.Analytics.Properties.AllLevelsCompleted = root.Dishes.AllDishesPurchased();
    root.Analytics.SendEvent("FoodCount", Json::Members{{"DishID", dish.idx}});
    moneyPig->AnimateTap();

    row->locked = true;
    items[index]->Sell();
    co_await Seconds(1);
    items.erase(items.begin() + index);
    row->Remove(index, 1);
    common::TouchLock::Of(*this).Settle(1); // the next dish comes to the same place
    co_await Seconds(1);
    row->locked = false;
}

Task<> MapController::PointTheWayBack() {
    co_await Seconds(5.5);
    if (!std::exchange(toldTheWayBack, true)) Voice::Of(*this).Say("diner_menu_tutorial_3");
    BounceBackButton();
}

void MapController::ChangeSavings(const std::function<void()>& change) {
    DinerProgress& progress = DinerRoot::Of(*this).Progress;
    change();
    progress.Save();
    moneyPig->SetAmount(progress.Data.money);
    for (const Ref<MapItem>& item : items) item->ShowPrice();
}

void MapController::Bounce(Object& target, float delay) {
    if (!bounce.Running()) bounce = target.ScaleTo(target.scale * 1.5f, 0.35f).PingPong().Times(2).After(delay);
}

void MapController::BounceBackButton() {
    Bounce(*Visit::Of(*this).BackButton(), 0.5f);
}

}
