// What the states and clips of the Animator beside it may call, besides the operations of other components:
//
//     ["PlaySfx", "pop"]   ["StopSfx", "hum"]   ["PlayClip", "a phrase"]   "DestroyObject"
//     ["RandomizeParameter", { "name": "Mood", "min": 0, "max": 2, "whole": true }]
//     ["PlayFigure", { "path": "Cat", "animation": "purr", "skin": "red", "loop": true, "speed": 1,
//                      "delay": [0, 2], "disableWhenFinished": true }]
//
// All of PlayFigure's may be left out: the figure is then its own object's, and the animation is called like the state's clip.
#pragma once
#include "engine/scene/Object.h"

namespace shared {

class AnimatorCalls : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

private:
    void RandomizeParameter(const engine::Json& how);
    engine::Task<> PlayFigure(engine::Json how);
};

}
