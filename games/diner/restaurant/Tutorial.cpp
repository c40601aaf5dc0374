#include "games/diner/restaurant/Tutorial.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/diner/DinerRoot.h"
#include "games/diner/restaurant/Customer.h"
#include "games/diner/restaurant/Dish.h"
#include "games/diner/restaurant/Table.h"
#include "games/shared/hint/Hand.h"
#include <bit>
#include <ranges>

using namespace engine;
using shared::Busy;
using shared::Voice;

namespace diner {

void Tutorial::Settings(SettingList& list) {
    list("hand", hand)("finger", finger);
}

void Tutorial::Restart(float headStart) {
    hand->Hide();
    idleTime = headStart;
    timesDue = 0;
}

void Tutorial::Stop() {
    hand->Hide();
    idleTime.reset();
}

void Tutorial::Update() {
    if (!idleTime) return;
    *idleTime += FrameTime();
    if (*idleTime > DinerRoot::Of(*this).Level().tutorialDelay + 3 && ShowHint()) idleTime = 0;
}

Table* Tutorial::TableToShow() const {
    const auto tables = FindAllInScene<Table>();
    for (const TableState state : {TableState::CoinWait, TableState::CustomerWait, TableState::Empty})
        for (const Ref<Table>& table : tables | std::views::reverse)
            if (table->State() == state) return table.Get();
    return nullptr;
}

bool Tutorial::ShowHint() {
    Table* table = TableToShow();
    const Ref<Dish> dish = FindInScene<Dish>();
    const Ref<Customer> customer = FindInScene<Customer>();
    if (!table) return true;
    if (table->State() == TableState::CoinWait) {
        Remind("diner_tutorial_3");
        hand->Tap(*table->dish->coin);
        table->dish->coin->ScaleTo({2, 2}, 0.5f).PingPong().Times(2);
    } else if (table->State() == TableState::CustomerWait) {
        if (!dish || !dish->ReachedMiddle()) return false;
        Remind("diner_tutorial_2");
        ShowDrag(*dish->object, *table, table->PositionForDish());
    } else if (customer && customer->InQueue()) {
        Remind("diner_tutorial_1", Busy::Wait);
        ShowDrag(*customer->object, *table, table->PositionForCustomer());
    }
    return true;
}

// As Voice::Remind does, but taps do not bring it back: who cannot drag yet taps a lot.
void Tutorial::Remind(const std::string& id, Busy busy) {
    if (std::has_single_bit(++timesDue)) Voice::Of(*this).Say(id, busy);
}

Task<> Tutorial::ShowDrag(const Object& from, Table& to, Vector place) {
    const Ref<SpriteRenderer> outline = to.outline;
    const Tween appearing = outline->FadeTo(1, 1.5f);
    const Task<> dragging = hand->Drag({from.WorldPosition(), place});
    while (!dragging.Done()) {
        outline->object->SetWorldPosition(finger->WorldPosition());
        co_await NextFrame();
    }
    appearing.Stop();
    outline->FadeTo(0, 1);
}

void Tutorial::Spotlight(const Table* lit) {
    for (const Ref<Table>& table : FindAllInScene<Table>())
        table->spotlight->FadeTo(!lit || table.Get() == lit ? 1 : 0, 1.2f, Ease::InOutExpo);
}

void Tutorial::SpotlightsOff() {
    for (const Ref<Table>& table : FindAllInScene<Table>()) table->spotlight->FadeTo(0, 1.2f, Ease::InOutExpo);
}

}
