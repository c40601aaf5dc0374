// One level, as Levels.json has it.
#pragma once
#include "engine/scene/Settings.h"
#include "engine/sound/AudioClip.h"

namespace music {

struct LevelConfig {
    void Settings(engine::SettingList& list) {
        list("backLoop", backLoop)("tracks", tracks)("showTime", showTime)("stepTimeout", stepTimeout);
        list("pantherChance", pantherChance)("amountToShow", amountToShow)("amountToHide", amountToHide);
    }

    engine::AudioClip backLoop;
    std::vector<engine::AudioClip> tracks; // hole by hole; one without a part stays under its leaf
    float showTime = 2;                    // who peeks out hides again after so long
    float stepTimeout = 1;                 // between two steps
    float pantherChance = 0.1f;
    int amountToShow = 2; // tried in each step
    int amountToHide = 2; // only on the tuning panel: the panther scares all away
};

}
