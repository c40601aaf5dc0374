/*
 * Plays the mascot's side of the feeding: the cloud with his wish, the open mouth, and a sound and
 * an animation for each meal. The eating task is the gate: until it is done CanEat says no, and
 * SetHoldingFood only notes the flag, which Perform reads at its end. Events in the figure's
 * animations clear the treat and add noises.
 */
#include "games/giftroom/fridge/FridgeGravikView.h"
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace giftroom {

void FridgeGravikView::Settings(SettingList& list) {
    list("figure", figure)("mouth", mouth)("cloud", cloud)("favouriteFood", favouriteFood)("treat", treat);
}

void FridgeGravikView::Created() {
    figure->eventReached.Subscribe(*this, [this](const FigureNotice& notice) { OnEvent(notice.event); });
}

void FridgeGravikView::Enter() {
    Foods edible;
    // Slippers and balls are left out of the draw. The pointers lead into the collection's own
    // list, so MealOf can compare by address.
    for (const ScriptableFood& food : Collection::Of(*this).foods)
        if (food.type != FoodType::Slipper && food.type != FoodType::Ball) edible.push_back(&food);
    favourite = Random(edible);
    favouriteFood->sprite = favourite->sprite;
    holdingFood = false;
    // Hide may have stopped a meal half-way, so its treat is cleared, and the cloud grows again
    // from nothing.
    treat->sprite = {};
    cloud->scale = {};
    ShowCloud(true);
    figure->PlayThenLoop("0-start", "1-idle");
}

void FridgeGravikView::SetHoldingFood(bool holding) {
    holdingFood = holding;
    if (CanEat()) figure->Loop(holding ? "2-open" : "1-idle");
}

void FridgeGravikView::Eat(const ScriptableFood& food) {
    treat->sprite = food.sprite;
    eating = Perform(MealOf(food));
}

FridgeGravikView::Meal FridgeGravikView::MealOf(const ScriptableFood& food) {
    // The same food three times in a row gives 0, 1 and 2, and at 2 he refuses, even his
    // favourite. Another food starts again from 0.
    overfeedCounter = std::exchange(previousFood, &food) == &food ? overfeedCounter + 1 : 0;
    if (overfeedCounter == 2) return {"6-no-more-pls", "FullOfEat"};
    if (&food == favourite) return {"4-mirvel", "Eat_Bubble"};
    switch (food.type) {
    case FoodType::Vegtable: return {"3-2-eat-closed", "Eat_FruitVeg"};
    case FoodType::Sweets: return {"3-3-eat-closed", "Eat_Sweet"};
    case FoodType::Satisfying: return {"3-2-eat-closed", "Eat_Satisfying"};
    case FoodType::Ice: return {"5-1-ice", "Eat_Ice"};
    case FoodType::Slipper: return {"5-3-tapok", "Sneef_TApok"};
    case FoodType::Ball: break;
    }
    return {"5-2-ball", "Catch_Ball"};
}

Task<> FridgeGravikView::Perform(Meal meal) {
    ShowCloud(false);
    Sounds::Of(*this).Play(meal.sound);
    co_await figure->Play(meal.animation);
    ShowCloud(true);
    // The flag is read after the animation, so food picked up during the meal opens his mouth now.
    figure->Loop(holdingFood ? "2-open" : "1-idle");
}

void FridgeGravikView::OnEvent(const std::string& event) {
    if (event == "gone") treat->sprite = {};
    // The counter goes up after it is read, so the stomach comes first and the two sounds
    // alternate.
    if (event == "wobbles") Sounds::Of(*this).Play(wobbleCounter++ % 2 ? "Gravik_Vzdoh" : "Gravik_Stomach");
}

void FridgeGravikView::ShowCloud(bool shown) {
    cloud->StopTweens();
    cloud->ScaleTo(Vector::Both(shown), 0.4f, shown ? Ease::OutBack : Ease::InBack);
}

}
