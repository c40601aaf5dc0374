// A wheel of the numbers from 1 on, which comes to rest on one of them. It needs a ScrollView on its object.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Label;
class ScrollView;
}

namespace app {

class MinutesScroller : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;
    void Update() override;

    // The number that is nearest to the middle.
    int Value() const;

private:
    float Place() const;
    void Snap();
    void SizeCells();

    engine::Template<engine::Label> cell;
    int cellsCount = 60, firstValue = 20;
    float cellHeight = 70, snapBelowSpeed = 200;
    float middleScale = 1, farScale = 0.5f; // of a cell in the middle, and of one two cells away

    engine::Ref<engine::ScrollView> view;
    std::vector<engine::Ref<engine::Label>> cells;
};

}
