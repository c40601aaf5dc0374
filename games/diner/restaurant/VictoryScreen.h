// After a level: its coins spiral into a big pig, which counts the savings up.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Drawable;
}

namespace diner {

class MoneyPig;

class VictoryScreen : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> Show(int savingsBefore, int coins);

private:
    engine::Task<> FlyCoin(float delay, bool last);

    engine::Ref<engine::Drawable> fade;
    engine::Ref<MoneyPig> pig;
    engine::Template<> coin;
};

}
