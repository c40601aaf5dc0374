// The mascot beside the fridge. He dreams of one food, eats each kind in its own way, and refuses a third helping.
#pragma once
#include "games/giftroom/Collection.h"

namespace engine {
class Figure;
class SpriteRenderer;
}

namespace giftroom {

class FridgeGravikView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    void Enter();
    void Hide() { eating.Stop(); }
    // His mouth is open meanwhile.
    void SetHoldingFood(bool holding);
    bool CanEat() const { return eating.Done(); }
    void Eat(const ScriptableFood& food);
    engine::Vector MouthPosition() const { return mouth->WorldPosition(); }

    const ScriptableFood* favourite = nullptr;

private:
    struct Meal {
        const char *animation, *sound;
    };

    Meal MealOf(const ScriptableFood& food);
    engine::Task<> Perform(Meal meal);
    void OnEvent(const std::string& event);
    void ShowCloud(bool shown);

    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Object> mouth, cloud;
    engine::Ref<engine::SpriteRenderer> favouriteFood, treat;

    engine::Task<> eating;
    const ScriptableFood* previousFood = nullptr;
    int overfeedCounter = 0, wobbleCounter = 0;
    bool holdingFood = false;
};

}
