// Keeps the figure on its object swaying: one of these animations after the other, at random.
#pragma once
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"

namespace music {

class Grass : public engine::Component {
public:
    void Settings(engine::SettingList& list) override { list("anims", anims); }
    void Started() override { Sway(); }

private:
    engine::Task<> Sway() {
        while (co_await object->Get<engine::Figure>().Play(engine::Random(anims))) {
        }
    }

    std::vector<std::string> anims;
};

}
