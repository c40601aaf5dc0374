// A living detail without a figure: its object spins, rocks, bobs or hops for ever. Those of one kind do not move in step.
#pragma once
#include "engine/scene/Object.h"

namespace shared {

class Idling : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;
    void Update() override { object->rotation = std::fmod(object->rotation + spin * FrameTime(), 360.f); }

private:
    engine::Task<> Hop();

    float spin = 0;     // degrees a second, against the clock; or else:
    float rock = 0;     // degrees to either side
    engine::Vector bob; // to either side of its place
    float hop = 0;      // so high, like a ball that squashes as it lands
    float every = 3;    // seconds, there and back
};

}
