#include "games/diner/restaurant/Customer.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/diner/DinerRoot.h"
#include "games/diner/restaurant/Table.h"
#include "games/shared/motion/Path.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace diner {

constexpr const char* moods[] = {"content", "annoyed", "angry"};
constexpr int seatedOrder = 21;
constexpr float walkSpeed = 7;

void Customer::Settings(SettingList& list) {
    list("face", face)("drag", drag)("kinds", kinds);
}

void Customer::Created() {
    queuePlace = object->position;
    face->SetSkins({Random(kinds)});
    drag->grabbed.Subscribe(*this, &Customer::PickUp);
    drag->moved.Subscribe(*this, [this] { Table::HighlightOnly(*this, FreeTableBelow()); });
    drag->dropped.Subscribe(*this, &Customer::Drop);
    WalkIn();
}

// Its place in the queue may lie beyond a narrow window.
void Customer::Update() {
    const float edge = Camera::Main()->WorldBounds().min.x + 1;
    const Vector place{std::max(queuePlace.x, edge), queuePlace.y};
    if (table || place == drag->home) return;
    drag->home = place;
    if (!drag->Held()) drag->GoHome();
}

Task<> Customer::WalkIn() {
    walkingIn = face->object->MoveTo({0, face->object->position.y}, 2, Ease::OutSine);
    if (co_await walkingIn) face->Loop("idle");
}

void Customer::PickUp() {
    walkingIn.Complete();
    Sounds::Of(*this).Play("customerPickUp");
    face->Loop("drag");
}

Table* Customer::FreeTableBelow() const {
    Table* below = Table::Below(*this);
    return below && !below->customer ? below : nullptr;
}

void Customer::Drop() {
    Table::HighlightOnly(*this, nullptr);
    table = drag->Cancelled() ? nullptr : FreeTableBelow();
    if (!table) {
        face->Loop("idle");
        drag->GoHome();
        return;
    }
    drag->SetEnabled(false);
    object->Get<Group>().order = seatedOrder;
    object->MoveInWorldTo(table->PositionForCustomer(), 0.12f);
    face->Loop(moods[mood]);
    sat.Raise(*table);
    table->AttachCustomer(*this);
    if (!patient) patience = LosePatience();
}

Task<> Customer::LosePatience() {
    DinerRoot& root = DinerRoot::Of(*this);
    for (;;) {
        co_await Seconds(root.Level().phaseDurations.at(mood));
        if (mood + 1 == std::size(moods)) break;
        face->Loop(moods[++mood]);
        Sounds::Of(*this).Play(mood == 1 ? "phaseAnnoyed" : "phaseAngry");
    }
    Sounds::Of(*this).Play("customerLeaveUnhappy");
    ++root.Analytics.Properties.PenguinOmissions;
    table->OnCustomerLeave();
    co_await Seconds(0.5);
    WalkOut();
}

Task<> Customer::EatAndLeave() {
    fed = true;
    patience.Stop();
    Sounds::Of(*this).Play("dishAttach");
    face->Loop("eat");
    co_await Seconds(DinerRoot::Of(*this).Level().customerEatDuration);
    Sounds::Of(*this).Play("customerLeaveHappy");
    table->OnCustomerLeave();
    WalkOut();
}

void Customer::OnMismatch() {
    if (fed) return;
    face->PlayThenLoop("point", moods[mood]);
    Sounds::Of(*this).Play("dishMismatch");
}

Task<> Customer::WalkOut() {
    left.Raise(fed);
    face->Loop(fed ? "stepFed" : "stepHungry");
    const shared::Path way(table->ExitPath());
    co_await way.Walk(*this, way.Length() / walkSpeed, [this](Vector at) { object->SetWorldPosition(at); });
    object->Destroy();
}

}
