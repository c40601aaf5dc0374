// One stroke of a picture: faint at first, then alight in a firefly's colour.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class LineRenderer;
class ParticleSystem;
}

namespace shared {

class FireflyLine : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // The ends are seen from its parent.
    void Configure(engine::Vector start, engine::Vector end);
    void LightUp(const std::string& colorName);
    // It shines for a while, and then crumbles into its dust.
    engine::Task<> Shine();

    engine::Ref<engine::ParticleSystem> dust; // only Shine needs it

private:
    engine::Ref<engine::LineRenderer> sketch, glow, core;
};

}
