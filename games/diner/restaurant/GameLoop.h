// One level of the restaurant: the tutorial, the timers that bring customers, dishes and seagulls, and the victory.
#pragma once
#include "games/diner/Config.h"
#include "games/diner/restaurant/Customer.h"
#include "games/diner/restaurant/Dish.h"
#include "games/diner/restaurant/Table.h"
#include <deque>

namespace diner {

class CounterDoor;
class Gravik;
class Seagull;
class Tutorial;
class VictoryScreen;

class GameLoop : public engine::Component, public engine::Touchable {
public:
    void Settings(engine::SettingList& list) override;
    // Any press may catch a coin.
    void TouchedWithin(engine::Touch& touch) override;

    // Until the victory has been shown, or a developer skips to the shop.
    engine::Task<> Play();

private:
    engine::Task<> Run();
    engine::Task<> Teach();
    engine::Task<> OpenUp();
    engine::Task<> Serve();
    engine::Task<> AskForGuests();
    engine::Task<> Win();

    engine::Task<> BringCustomers();
    engine::Task<> BringDishes();
    engine::Task<> BringSeagulls();
    Customer& SpawnCustomer(std::size_t place);
    Dish& SpawnDish(const std::string& name);
    std::string ChooseRequest();
    std::string ChooseDish() const;
    void SaveCoin();
    void OnCustomerPressed();
    void OnCustomerSit(std::size_t place);
    void OnCustomerLeave(bool served);

    engine::Template<Customer> customerTemplate;
    engine::Template<Dish> dishTemplate;
    engine::Template<Seagull> seagullTemplate;
    std::vector<engine::Vector> queuePlaces, dishPath;
    int placesOnTablet = 3;
    std::vector<engine::Ref<Table>> tables;
    engine::Ref<CounterDoor> doorLeft, doorRight;
    engine::Ref<Gravik> gravik;
    engine::Ref<Tutorial> tutorial;
    engine::Ref<VictoryScreen> victoryScreen;
    engine::Ref<engine::Object> devShopButton;

    bool isTutorial = false, isCounterActive = false, isFinishing = false, firstDishRequested = false;
    int inQueue = 0; // also those who have yet to walk in
    int atTable = 0, coinsOnScreen = 0, earned = 0;
    std::deque<std::size_t> freedPlaces;
    Streak streak;
    engine::Cancellation skipped;
};

}
