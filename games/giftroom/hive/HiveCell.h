// One cell of the honeycomb: a firefly, or its shadow.
#pragma once
#include "games/giftroom/Collection.h"

namespace engine {
class Figure;
}

namespace giftroom {

enum class HiveCellState { Locked, Unlocked, Selected };

class HiveCell : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Show(const ScriptableFly& fly, HiveCellState shown);
    // The shadow turns into the firefly.
    void Open();
    // Goes on when the tap has been answered, and says no if another tap took over.
    engine::Tween Tap();

    HiveCellState state = HiveCellState::Locked;

private:
    engine::Ref<engine::Figure> figure, silhouette;
    engine::Ref<engine::Object> selectedBackground;
    engine::Template<> sparkles;
    engine::Tween punch;
};

}
