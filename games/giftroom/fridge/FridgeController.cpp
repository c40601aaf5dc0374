/*
 * Runs a visit to the open fridge: it fills the shelves, turns each drop of food into a meal or a
 * return to the shelf, and waits for back. While Open is suspended, the subscriptions made in
 * AddShelves drive the play. A view and its food share one index, which the handlers rely on.
 */
#include "games/giftroom/fridge/FridgeController.h"
#include "common/widgets/IdleTimer.h"
#include "engine/scene/Settings.h"
#include "games/giftroom/fridge/FoodView.h"
#include "games/giftroom/fridge/FridgeGravikView.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/touch/Draggable.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace giftroom {

static constexpr float feedDistance = 2;

// RefreshData switches the item on only for a count above zero, so its active flag stands for the
// count.
static bool HasFood(const Ref<FoodView>& view) {
    return view->item->object->ActiveSelf();
}

void FridgeController::Settings(SettingList& list) {
    list("shelves", shelves)("gravik", gravik)("hand", hand)("idle", idle);
    list("foodView", foodView)("columns", columns)("spacing", spacing);
}

Task<> FridgeController::Open() {
    auto& progress = Collection::Of(*this).progress;
    object->SetActive(true);
    // Built on the first opening only; a second round would double the views and their
    // subscriptions.
    if (views.empty()) AddShelves();
    for (int index = 0; index < std::ssize(views); ++index) Refresh(index);
    gravik->Enter();
    // exchange sets the flag and hands back its old value, so the phrase and the save come only
    // once.
    if (!std::exchange(progress.Data.freezerOpened, true)) {
        Voice::Of(*this).Say("Room/room_fridge_yummy");
        progress.Save();
        idle->Restart();
    }
    CheckIfEmpty();

    co_await Visit::Of(*this).BackPressed();
    hand->Hide();
    gravik->Hide();
    object->SetActive(false);
}

void FridgeController::AddShelves() {
    for (int index = 0; index < std::ssize(Collection::Of(*this).foods); ++index) {
        // With 5 columns, index 7 goes to column 2 of row 1, at (2, -1) times the spacing. Columns
        // must not be zero.
        FoodView& view = shelves->Add(foodView, spacing * Vector{float(index % columns), -float(index / columns)});
        view.item->grabbed.Subscribe(*this, [this, index] { GrabFood(index); });
        view.item->dropped.Subscribe(*this, [this, index] { ReleaseFood(index); });
        views.push_back(view);
    }
    idle->due.Subscribe(*this, &FridgeController::ShowHint);
}

void FridgeController::Refresh(int index) {
    const Collection& collection = Collection::Of(*this);
    views[index]->RefreshData(collection.foods[index], collection.Count(collection.foods[index]));
}

void FridgeController::GrabFood(int index) {
    idle->Stop();
    hand->Hide();
    views[index]->badge->SetActive(false);
    Sounds::Of(*this).Play("step_wood");
    gravik->SetHoldingFood(true);
}

void FridgeController::ReleaseFood(int index) {
    Draggable& item = *views[index]->item;
    // A cancelled drag counts as a miss, wherever the food was.
    const bool atMouth = !item.Cancelled() && Distance(item.object->WorldPosition(), gravik->MouthPosition()) < feedDistance;
    // At the mouth while he still eats, the food goes home without the sound of a miss.
    const bool eaten = atMouth && gravik->CanEat();
    // All views are asked, since another food may still be held.
    gravik->SetHoldingFood(std::ranges::any_of(views, [](const auto& view) { return view->item->Held(); }));
    if (!eaten) {
        if (!atMouth) Sounds::Of(*this).Play("Wrong_Cell");
        views[index]->badge->SetActive(true);
        item.GoHome();
        return;
    }
    Collection& collection = Collection::Of(*this);
    gravik->Eat(collection.foods[index]);
    collection.Remove(collection.foods[index]);
    Refresh(index);
    CheckIfEmpty();
}

void FridgeController::CheckIfEmpty() {
    // Reads what RefreshData has set, so it must come after Refresh.
    if (std::ranges::none_of(views, HasFood)) Voice::Of(*this).Say("Room/room_fridge_food_over_1");
}

void FridgeController::ShowHint() {
    // With no food left there is nothing to point at, and no hint is shown.
    if (const auto full = std::ranges::find_if(views, HasFood); full != views.end())
        hand->Drag({(*full)->object->WorldPosition(), gravik->MouthPosition()});
}

}
