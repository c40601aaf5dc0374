// The show after a picture: a stump grows, the mascot hops onto it, and a flower opens to drink the picture's dust.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
class ParticleSystem;
}

namespace constructor {

class EndAnimation : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    engine::Task<> Play();

private:
    engine::Task<> HopIn();

    engine::Ref<engine::Figure> platform, flower, gravik;
    engine::Ref<engine::Object> particleMagnet;
    engine::Ref<engine::ParticleSystem> flowerParticles;
    std::vector<engine::Vector> hops; // where the mascot lands, one after another
};

}
