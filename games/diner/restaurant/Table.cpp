#include "games/diner/restaurant/Table.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/diner/DinerRoot.h"
#include "games/diner/restaurant/Customer.h"
#include "games/diner/restaurant/Dish.h"

using namespace engine;

namespace diner {

Table* Table::Below(const Component& carried) {
    for (const Ref<Table>& table : carried.object->Scene().FindAllBelow<Table>())
        if (table->area.Contains(table->object->ToLocal(carried.object->WorldPosition()))) return table.Get();
    return nullptr;
}

void Table::HighlightOnly(const Component& carried, const Table* lit) {
    for (const Ref<Table>& table : carried.object->Scene().FindAllBelow<Table>()) table->highlight->SetActive(table.Get() == lit);
}

void Table::Settings(SettingList& list) {
    list("area", area)("customerAnchor", customerAnchor)("dishAnchor", dishAnchor)("exitPath", exitPath);
    list("highlight", highlight)("bubbles", bubbles)("wish", wish)("spotlight", spotlight)("outline", outline);
}

TableState Table::State() const {
    if (dish && !dish->IsCoinTaken()) return dish->ShowsCoin() ? TableState::CoinWait : TableState::CustomerEat;
    return customer && !customer->IsFed() ? TableState::CustomerWait : TableState::Empty;
}

std::vector<Vector> Table::ExitPath() const {
    std::vector<Vector> way = exitPath;
    way.insert(way.begin(), PositionForCustomer());
    return way;
}

void Table::AttachCustomer(Customer& guest) {
    if (dish && dish->ShowsCoin()) dish->TakeCoin();
    customer = guest;
    asking = Ask();
}

Task<> Table::Ask() {
    DinerRoot& root = DinerRoot::Of(*this);
    co_await Seconds(root.Level().customerThinkDuration);
    request = chooseRequest();
    wish->sprite = root.DishSprite(request);
    for (std::size_t k = 0; k < bubbles.size(); ++k) growing.push_back(bubbles[k]->ScaleTo({1, 1}, 0.4f).After(float(k) * 0.2f));
}

void Table::DropRequest() {
    asking.Stop();
    if (std::exchange(request, {}).empty()) return;
    for (const Tween& one : std::exchange(growing, {})) one.Stop();
    for (std::size_t k = 0; k < bubbles.size(); ++k) bubbles[k]->ScaleTo({}, 0.1f).After(float(bubbles.size() - k) * 0.2f - 0.1f);
}

void Table::AttachDish(Dish& served) {
    dish = served;
    DropRequest();
    customer->EatAndLeave();
}

void Table::OnCustomerLeave() {
    customer = nullptr;
    DropRequest();
}

}
