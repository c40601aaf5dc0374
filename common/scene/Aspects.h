// The classes of screen shape that layouts are made for.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Names.h"

namespace engine {
class SettingList;
}

namespace common {

NAMED_ENUM(Aspects, Landscape_22_10, Landscape_16_9, Landscape_4_3);

// Where an element stands on screens of one shape.
struct RectData {
    Aspects Aspect{};
    engine::Vector Position, Size;
    void Settings(engine::SettingList& list);
};

// The screen's width over its height.
float CurrentAspect();
Aspects AspectClassOf(float aspect);

}
