// The small things of the map that move, or move others.
#pragma once
#include "engine/scene/Object.h"

namespace shapes {

// An arch over a river, with its middle at its object.
class MapBridge : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // How high above the road it carries somebody at this point of the world.
    float LiftAt(engine::Vector point) const;

private:
    float length = 1, height = 0;
};

// Two hammers that knock for a second, and are gone.
class HammerAnimation : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override { Work(); }

private:
    engine::Task<> Work();
    engine::Task<> Knock(engine::Ref<engine::Object> hammer, float side);

    engine::Ref<engine::Object> hammerLeft, hammerRight;
    float hammersScale = 1.5f;
};

// Lets the picture on its object flow downwards; that needs a material with the effect Scroll.
class WaterFlowAnimation : public engine::Component {
public:
    void Update() override;
};

}
