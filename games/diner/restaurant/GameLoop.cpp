#include "games/diner/restaurant/GameLoop.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/diner/DinerRoot.h"
#include "games/diner/Neon.h"
#include "games/diner/restaurant/Decor.h"
#include "games/diner/restaurant/Gravik.h"
#include "games/diner/restaurant/Tutorial.h"
#include "games/diner/restaurant/VictoryScreen.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/touch/TouchGround.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameUtils.h"

using namespace engine;
using namespace shared;

namespace diner {

constexpr float coinGrabDistance = 1;

void GameLoop::Settings(SettingList& list) {
    list("customerTemplate", customerTemplate)("dishTemplate", dishTemplate)("seagullTemplate", seagullTemplate);
    list("queuePlaces", queuePlaces)("placesOnTablet", placesOnTablet)("dishPath", dishPath)("tables", tables);
    list("doorLeft", doorLeft)("doorRight", doorRight)("gravik", gravik)("tutorial", tutorial);
    list("victoryScreen", victoryScreen)("devShopButton", devShopButton);
    list.Operation("SkipToShop", [this] { skipped.Cancel(); });
}

Task<> GameLoop::Play() {
    devShopButton->SetActive(Visit::Of(*this).Record().dev);
    for (const Ref<Table>& table : tables) table->chooseRequest = [this] { return ChooseRequest(); };
    co_await Unless(skipped, Run());
}

Task<> GameLoop::Run() {
    DinerRoot& root = DinerRoot::Of(*this);
    root.Analytics.Properties.CoinsGame = 0;
    root.Analytics.GameStart(true);
    if (!root.Progress.Data.levelTutorialPlayed) co_await Teach();
    root.Analytics.Achieved(220, true);
    co_await OpenUp();
    co_await Serve();
    co_await Win();
}

Task<> GameLoop::Teach() {
    isTutorial = true;
    inQueue = 1;
    Customer& pupil = SpawnCustomer(0);
    pupil.patient = true;
    pupil.sat.Subscribe(*tutorial, [this](Table& table) { tutorial->Spotlight(&table); });
    tutorial->Spotlight(nullptr);
    tutorial->Restart(4);
    co_await Until([this] { return atTable > 0; });

    Voice::Of(*this).Stop();
    tutorial->Restart(6);
    co_await doorLeft->SetOpen(true);
    const Ref<Dish> dish = SpawnDish(DinerRoot::Of(*this).Dishes.GetLastPurchasedDish());
    CallAfter(*this, 0.5f, [this] { doorLeft->SetOpen(false); });
    co_await Until([this] { return coinsOnScreen > 0; });

    Voice::Of(*this).Stop();
    tutorial->Restart(5);
    co_await Until([dish] { return !dish || dish->IsCoinTaken(); });
    tutorial->Stop();
    co_await Until([this] { return coinsOnScreen == 0; });
}

Task<> GameLoop::OpenUp() {
    gravik->Launch();
    co_await Seconds(0.8);
    tutorial->SpotlightsOff();
    for (const Ref<Neon>& neon : object->FindAllBelow<Neon>()) neon->TurnOn();
    co_await Seconds(0.7);
    isTutorial = false;
    inQueue = kit::GameUtils::IsTabletResolution(*Camera::Main()) ? placesOnTablet : int(queuePlaces.size());
    for (int k = 0; k < inQueue; ++k) CallAfter(*this, float(k), [this, k] { SpawnCustomer(k); });
}

Task<> GameLoop::Serve() {
    DinerRoot& root = DinerRoot::Of(*this);
    BringCustomers();
    BringDishes();
    BringSeagulls();
    AskForGuests();
    co_await Seconds(root.Level().levelDuration / 2);
    root.Analytics.Achieved(350, true);
    co_await Seconds(root.Level().levelDuration / 2);
    isFinishing = true;
    co_await Until([this] { return inQueue + atTable + coinsOnScreen == 0; });
}

// Without a guest at a table nothing goes on by itself.
Task<> GameLoop::AskForGuests() {
    for (;;) {
        tutorial->Restart(0);
        co_await Until([this] { return atTable > 0; });
        tutorial->Stop();
        co_await Until([this] { return atTable == 0; });
    }
}

// At once, for the window may be closed at any moment.
void GameLoop::SaveCoin() {
    DinerRoot& root = DinerRoot::Of(*this);
    if (earned == int(root.Level().maxCoins)) return;
    root.Analytics.Properties.CoinsGame = ++earned;
    root.Analytics.Properties.CoinsAll = ++root.Progress.Data.analyticsCoinsAll;
    ++root.Progress.Data.money;
    root.Progress.Data.levelTutorialPlayed = true; // it ends with its coin
    root.Progress.Save();
}

Task<> GameLoop::Win() {
    DinerRoot& root = DinerRoot::Of(*this);
    root.Analytics.GameFinished("Finished");
    root.Progress.Save();

    co_await Seconds(1.5);
    root.Analytics.Victory();
    Voice::Of(*this).Say("victory");
    victoryScreen->Show(root.Progress.Data.money - earned, earned);
    co_await Seconds(6.5);
}

Task<> GameLoop::BringCustomers() {
    for (;;) {
        co_await Until([this] { return !freedPlaces.empty(); });
        co_await Seconds(DinerRoot::Of(*this).Level().customerSpawnInterval);
        SpawnCustomer(freedPlaces.front());
        freedPlaces.pop_front();
    }
}

Task<> GameLoop::BringDishes() {
    co_await Until([this] { return isCounterActive; });
    co_await Seconds(1);
    for (;;) {
        SpawnDish(ChooseDish());
        co_await Seconds(DinerRoot::Of(*this).Level().dishSpawnInterval.value);
    }
}

Task<> GameLoop::BringSeagulls() {
    const float interval = DinerRoot::Of(*this).Level().seagullSpawnInterval;
    for (float wait = std::max(0.f, interval - 10);; wait = interval) {
        co_await Seconds(wait);
        object->Add(seagullTemplate).FlyOver(Random(tables)->object->position);
    }
}

Customer& GameLoop::SpawnCustomer(std::size_t place) {
    Customer& customer = object->Add(customerTemplate, queuePlaces.at(place));
    customer.object->z = customer.object->position.y; // the lower stand in front
    customer.pressed.Subscribe(*this, &GameLoop::OnCustomerPressed);
    customer.sat.Subscribe(*this, [this, place](Table&) { OnCustomerSit(place); });
    customer.left.Subscribe(*this, &GameLoop::OnCustomerLeave);
    return customer;
}

Dish& GameLoop::SpawnDish(const std::string& name) {
    Dish& dish = object->Add(dishTemplate);
    dish.Setup(name, Path(dishPath), isTutorial);
    dish.served.Subscribe(*this, [this] { ++coinsOnScreen; });
    dish.taken.Subscribe(*this, &GameLoop::SaveCoin);
    dish.banked.Subscribe(*this, [this] { --coinsOnScreen; });
    return dish;
}

// A level's first wish is the dish that the child has just bought.
std::string GameLoop::ChooseRequest() {
    DinerRoot& root = DinerRoot::Of(*this);
    if (isTutorial || !std::exchange(firstDishRequested, true)) return root.Dishes.GetLastPurchasedDish();
    return root.Dishes.GetRandomDish(int(root.Level().menuLenght.min));
}

std::string GameLoop::ChooseDish() const {
    std::vector<std::string> requested, onCounter;
    for (const Ref<Table>& table : tables)
        if (!table->request.empty()) requested.push_back(table->request);
    for (const Ref<Dish>& dish : object->FindAllBelow<Dish>())
        if (dish->HasPlaceOnCounter()) onCounter.push_back(dish->Name());
    DinerRoot& root = DinerRoot::Of(*this);
    return root.Dishes.GetNextDishForRotation(requested, onCounter, root.Level().menuLenght.value);
}

void GameLoop::TouchedWithin(Touch& touch) {
    std::vector<Ref<Dish>> coins = object->FindAllBelow<Dish>();
    std::erase_if(coins, [](const Ref<Dish>& dish) { return !dish->ShowsCoin(); });
    if (const Ref<Dish> caught = Nearest(coins, touch.InWorld(), coinGrabDistance)) caught->TakeCoin();
}

void GameLoop::OnCustomerPressed() {
    DinerAnalytics& analytics = DinerRoot::Of(*this).Analytics;
    analytics.Achieved(200, true);
    if (isFinishing && (inQueue == 1 || (inQueue == 0 && atTable == 1))) analytics.Achieved(400, true);
}

void GameLoop::OnCustomerSit(std::size_t place) {
    --inQueue;
    ++atTable;
    if (isTutorial) return;
    isCounterActive = true;
    DinerRoot::Of(*this).Analytics.Achieved(300, true);
    doorLeft->SetOpen(true);
    doorRight->SetOpen(true);
    if (isFinishing) return;
    freedPlaces.push_back(place);
    ++inQueue;
}

void GameLoop::OnCustomerLeave(bool served) {
    DinerRoot& root = DinerRoot::Of(*this);
    --atTable;
    streak.Count(served, root.Level());
    if (served && !isTutorial) root.Analytics.Achieved(320, true);
}

}
