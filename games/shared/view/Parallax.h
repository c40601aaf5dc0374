// A layer of scenery that goes a share of the way that something else goes: a camera, or the content of a strip.
#pragma once
#include "engine/scene/Object.h"

namespace shared {

class Parallax : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { rest = object->position; }
    void LateUpdate() override;

    engine::Ref<engine::Object> follows; // none: the main camera
    engine::Vector factor{0.5f, 0};      // behind a camera, 1 is infinitely far away; behind a strip, 0 is
    engine::Vector origin;               // where in the world that one is when the layer is at rest
    float wrap = 0;                      // the width after which its picture repeats: it then stays before the camera
    engine::Vector rest;                 // where the scene put it
};

}
