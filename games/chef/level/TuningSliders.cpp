#include "games/chef/level/TuningSliders.h"
#include "games/chef/level/GameLoop.h"
#include "games/shared/tuning/TuningPanel.h"

namespace chef {

void AddTuningSliders(GameLoop& loop, Tuning& tuning, std::function<void()> apply) {
    shared::TuningPanel& panel = shared::TuningPanel::AddTo(*loop.object);
    panel.SetTitle([&loop] { return "Настройки для бургера #" + std::to_string(loop.BurgerIndex() + 1); });
    const auto add = [&]<class T>(const char* name, T LevelConfig::* field, float min, float max) {
        panel.AddSlider(
            name, min, max, std::is_integral_v<T>, [&loop, field] { return float(loop.Config().*field); },
            [&loop, field](float value) { loop.Config().*field = T(value); });
    };
    add("fallingSpeed", &LevelConfig::fallingSpeed, 0.5f, 6);
    add("spawnInterval", &LevelConfig::spawnInterval, 0.2f, 4);
    add("density", &LevelConfig::density, 1, 8);
    add("platesCount", &LevelConfig::platesCount, 3, 6);
    add("topBunThreshold", &LevelConfig::topBunThreshold, 0, tallestStack);
    add("topBunFrequency", &LevelConfig::topBunFrequency, 1, 8);
    add("spiderChance", &LevelConfig::spiderChance, 0, 1);
    add("spiderDescend", &LevelConfig::spiderDescend, 0.5f, 6);
    add("spiderAscend", &LevelConfig::spiderAscend, 0.2f, 4);
    panel.Add("levelsAmount", tuning.levelsAmount, 1, float(tuning.levelConfigs.size()));
    panel.OnApply(std::move(apply));
}

}
