// The row along the lower edge where finished burgers wait, with only their tops in sight. It fills from the right.
#pragma once
#include "engine/scene/Object.h"

namespace chef {

class BurgerHero;

class IndicatorPanel : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Marks a place for each burger of the level; again when the view has changed.
    void LayOut(int places, const engine::Box& view);
    void AddOne(BurgerHero& burger);
    bool IsFull() const { return burgers.size() == marks.size(); }
    engine::Task<> FinalDance(float y);

private:
    engine::Template<> mark;
    std::vector<engine::Ref<engine::Object>> marks;
    std::vector<engine::Ref<BurgerHero>> burgers;
};

}
