// The open fridge. The child carries food from its shelves to the mascot's mouth.
#pragma once
#include "games/giftroom/Collection.h"

namespace common {
class IdleTimer;
}
namespace shared {
class Hand;
}

namespace giftroom {

class FoodView;
class FridgeGravikView;

class FridgeController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Until back closes it.
    engine::Task<> Open();

    std::vector<engine::Ref<FoodView>> views; // as the collection's foods

private:
    void AddShelves();
    void Refresh(int index);
    void GrabFood(int index);
    void ReleaseFood(int index);
    void CheckIfEmpty();
    void ShowHint();

    engine::Ref<engine::Object> shelves;
    engine::Ref<FridgeGravikView> gravik;
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> idle;
    engine::Template<FoodView> foodView;
    int columns = 5;
    engine::Vector spacing;
};

}
