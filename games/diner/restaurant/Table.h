// A table: takes one customer, shows its wish in a bubble, and keeps the dish until its coin is taken.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class SpriteRenderer;
}

namespace diner {

class Customer;
class Dish;

enum class TableState { Empty, CustomerWait, CustomerEat, CoinWait };

class Table : public engine::Component {
public:
    // The table whose part of the floor this customer or dish is over, if any.
    static Table* Below(const engine::Component& carried);
    static void HighlightOnly(const engine::Component& carried, const Table* lit);

    void Settings(engine::SettingList& list) override;

    TableState State() const;
    engine::Vector PositionForCustomer() const { return object->ToWorld(customerAnchor); }
    engine::Vector PositionForDish() const { return object->ToWorld(dishAnchor); }
    // From the seat on.
    std::vector<engine::Vector> ExitPath() const;

    void AttachCustomer(Customer& guest);
    void AttachDish(Dish& served);
    void OnCustomerLeave();

    std::function<std::string()> chooseRequest;
    std::string request; // empty while there is none
    engine::Ref<Customer> customer;
    engine::Ref<Dish> dish;
    engine::Ref<engine::SpriteRenderer> spotlight, outline; // the tutorial's

private:
    engine::Task<> Ask();
    void DropRequest();

    engine::Box area;
    engine::Vector customerAnchor, dishAnchor;
    std::vector<engine::Vector> exitPath; // in the world
    engine::Ref<engine::Object> highlight;
    std::vector<engine::Ref<engine::Object>> bubbles; // in the order of their growing
    engine::Ref<engine::SpriteRenderer> wish;

    engine::Task<> asking;
    std::vector<engine::Tween> growing;
};

}
