// A dish: glides along the counter, is carried to a table, eaten, and becomes the coin that flies into the pig.
#pragma once
#include "games/shared/motion/Path.h"
#include "games/shared/touch/Draggable.h"

namespace engine {
class ParticleSystem;
class SpriteRenderer;
}

namespace diner {

class Table;

class Dish : public engine::Component {
public:
    engine::Event<> served, taken, banked; // the last two: by the child, and by the pig

    void Settings(engine::SettingList& list) override;
    void Update() override;

    // The tutorial's stops in the counter's middle, and is not for the mascot.
    void Setup(std::string dishName, shared::Path counter, bool forTutorial);
    const std::string& Name() const { return name; }
    // Also while it is carried: its place on the counter moves on without it.
    bool HasPlaceOnCounter() const { return state <= State::Returning; }
    bool ReachedMiddle() const { return travelled >= path.Length() / 2; }
    bool ShowsCoin() const { return state == State::Coin; }
    bool IsCoinTaken() const { return state == State::Taken; }
    engine::Task<> TakeCoin();

    engine::Ref<engine::Object> coin;

private:
    enum class State { Offered, Returning, Eaten, Coin, Taken, Gone };

    Table* GuestsTableBelow() const;
    void Drop();
    void Become(State next);
    engine::Task<> ReturnOnCounter();
    engine::Task<> BeEatenAt(Table& table);
    engine::Task<> FadeAway();

    engine::Ref<shared::Draggable> drag;
    engine::Ref<engine::SpriteRenderer> picture;
    std::vector<engine::Ref<engine::Object>> masks; // one for each bite
    engine::Ref<engine::ParticleSystem> crumbs, glitter;

    std::string name;
    shared::Path path;
    float travelled = 0;
    bool isTutorial = false;
    State state = State::Offered;
};

}
