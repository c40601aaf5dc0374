/*
 * Runs the honeycomb, or just the card of the room's firefly. ShowHoneycomb takes turns between
 * ChooseCard, which ends when the chosen cell is tapped again, and the card, until back is pressed
 * at the honeycomb. Cells and the collection's fireflies share one index.
 */
#include "games/giftroom/hive/HiveController.h"
#include "engine/scene/Settings.h"
#include "games/giftroom/hive/HiveCell.h"
#include "games/giftroom/hive/HiveDetailsView.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/view/LevelStrip.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace giftroom {

void HiveController::Settings(SettingList& list) {
    list("strip", strip)("details", details)("cell", cellTemplate);
}

Task<> HiveController::Open(bool onlyTheRoomFlysCard) {
    object->SetActive(true);
    strip->object->SetActive(!onlyTheRoomFlysCard);
    SayHello();
    co_await (onlyTheRoomFlysCard ? details->Show(&Collection::Of(*this).RoomFly()) : ShowHoneycomb());
    object->SetActive(false);
}

void HiveController::SayHello() {
    auto& progress = Collection::Of(*this).progress;
    // A reference into the saved data, so the count++ below is what gets saved: one phrase at 0,
    // another at 1, then silence.
    int& count = progress.Data.hiveOpenedCount;
    if (count >= 2) return;
    Voice::Of(*this).Say(count++ == 0 ? "Room/room_hive_open" : "Room/room_firefly_card_first");
    progress.Save();
}

Task<> HiveController::ShowHoneycomb() {
    while (cells.size() < Collection::Of(*this).flies.size()) cells.push_back(strip->Add(cellTemplate));
    while (true) {
        const Task<> choosing = ChooseCard();
        // When back comes first, the choice is still under way and has to be stopped.
        if (!co_await Unless(Visit::Of(*this).NextBack(), choosing)) co_return StopRoutine(choosing);
        strip->object->SetActive(false);
        co_await details->Show(&Collection::Of(*this).RoomFly());
        strip->object->SetActive(true);
    }
}

Task<> HiveController::ChooseCard() {
    UpdateView();
    co_await RevealNewCells();
    Collection& collection = Collection::Of(*this);
    while (true) {
        const int index = co_await strip->Choose();
        // Taken before the tap is answered, so the decision below rests on what the child saw when
        // tapping.
        const HiveCellState state = cells[index]->state;
        co_await cells[index]->Tap();
        if (state == HiveCellState::Selected) co_return;
        if (state == HiveCellState::Unlocked) collection.SetRoomFly(collection.flies[index]);
        // Moves the mark to the new choice, and stills an unlocked figure that Tap had set going.
        UpdateView();
    }
}

void HiveController::UpdateView() {
    const Collection& collection = Collection::Of(*this);
    const Flies hive = collection.Hive();
    for (std::size_t i = 0; i < cells.size(); ++i) {
        const ScriptableFly* fly = &collection.flies[i];
        // A firefly may be in the hive more than once. Two copies with one of them new give 2 > 1,
        // so it is known; a single new copy gives 1 > 1, and it stays a shadow.
        const bool known = std::ranges::count(hive, fly) > std::ranges::count(newFlies, fly);
        cells[i]->Show(*fly, fly == &collection.RoomFly() ? HiveCellState::Selected
                             : known                      ? HiveCellState::Unlocked
                                                          : HiveCellState::Locked);
    }
}

Task<> HiveController::RevealNewCells() {
    strip->locked = true;
    const std::vector<ScriptableFly>& all = Collection::Of(*this).flies;
    for (int i = 0; i < std::ssize(all); ++i) {
        if (!std::ranges::count(newFlies, &all[i])) continue;
        co_await strip->GlideTo(i, 0.9f);
        // Erases every copy, so a firefly that came twice is revealed once. Those not yet reached
        // when back stops the reveal stay in the list for the next visit.
        std::erase(newFlies, &all[i]);
        if (cells[i]->state == HiveCellState::Locked) cells[i]->Open();
    }
}

}
