// Shows the restaurant's three moves: seat the customer, bring the dish, take the coin.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/sound/Voice.h"

namespace shared {
class Hand;
}

namespace diner {

class Table;

class Tutorial : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    // Takes the hint away. The next one comes sooner by `headStart` seconds.
    void Restart(float headStart);
    void Stop();
    // None: on all tables.
    void Spotlight(const Table* table);
    void SpotlightsOff();

private:
    Table* TableToShow() const;
    // False if the dish is still on its way.
    bool ShowHint();
    void Remind(const std::string& id, shared::Busy busy = shared::Busy::Cut);
    engine::Task<> ShowDrag(const engine::Object& from, Table& to, engine::Vector place);

    engine::Ref<shared::Hand> hand;
    engine::Ref<engine::Object> finger; // the part of it that moves, and takes a dashed outline along
    std::optional<float> idleTime;
    unsigned timesDue = 0; // reminders, since the last step forward
};

}
