// A penguin: waits in the queue, is carried to a table, waits there through three moods, and leaves fed or hungry.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/touch/Draggable.h"

namespace engine {
class Figure;
}

namespace diner {

class Table;

class Customer : public engine::Component, public engine::Touchable {
public:
    engine::Event<> pressed;
    engine::Event<Table&> sat;
    engine::Event<bool> left; // whether it was fed

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;
    void TouchedWithin(engine::Touch&) override { pressed.Raise(); }

    bool InQueue() const { return !table && !drag->Held(); }
    bool IsFed() const { return fed; }
    engine::Task<> EatAndLeave();
    // Points at what it has asked for.
    void OnMismatch();

    bool patient = false; // the tutorial's waits for ever

private:
    engine::Task<> WalkIn();
    void PickUp();
    void Drop();
    Table* FreeTableBelow() const;
    engine::Task<> LosePatience();
    engine::Task<> WalkOut();

    engine::Ref<engine::Figure> face;
    engine::Ref<shared::Draggable> drag;
    std::vector<std::string> kinds; // skins

    engine::Vector queuePlace;
    engine::Ref<Table> table;
    engine::Tween walkingIn;
    engine::Task<> patience;
    std::size_t mood = 0;
    bool fed = false;
};

}
