// A level's unseen triggers. Each fires once: when the swimmer enters it, or when it comes into view.
#pragma once
#include "engine/scene/Object.h"
#include "games/maze/rules/Labyrinth.h"
#include <deque>
#include <set>

namespace maze {

class PlayerCharacter;

class TutorialManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

    // At every build. What was presented before a loss is not presented again, unless it repeats.
    void Lay(const std::vector<TutorialTrigger>& all);

    int pointsReached = 0;
    std::deque<TutorialTrigger> toPresent; // the level shows them, one after the other

private:
    bool Fires(const TutorialTrigger& trigger) const;

    engine::Ref<PlayerCharacter> player;
    float reach = 0.75f;

    std::vector<TutorialTrigger> waiting;
    std::set<TutorialTrigger::Action> passed;
};

}
