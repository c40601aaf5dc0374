// The game's tuning: the resource "ruzirirurevo/game_config". Times are seconds, lengths units of the world.
#pragma once
#include "engine/scene/Settings.h"

namespace shapes {

struct GameConfig {
    void Settings(engine::SettingList& list) {
        list("maxLevel", maxLevel)("tutorialDelay", tutorialDelay);
        list("shapeSize", shapeSize)("shapeDistance", shapeDistance)("minColliderSize", minColliderSize);
        list("ropeAppearTime", ropeAppearTime)("ropeDisappearTime", ropeDisappearTime);
        list("failAnimSpeed", failAnimSpeed)("failAnimSize1", failAnimSize1);
    }

    int maxLevel = 1;        // houses are numbered from 1
    float tutorialDelay = 7; // without a touch, before the hand helps
    float shapeSize = 1, shapeDistance = 0.5f, minColliderSize = 1.5f;
    float ropeAppearTime = 1, ropeDisappearTime = 1;
    float failAnimSpeed = 0.5f, failAnimSize1 = 0.7f; // in how long and to what share a wrong shape shrinks
};

}
