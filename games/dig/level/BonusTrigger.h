// A heart, a sun or a whirl of light, which bursts into more balls when a ball meets it.
#pragma once
#include "engine/physics/Contacts.h"

namespace engine {
class Figure;
class ParticleSystem;
}

namespace dig {

class BonusTrigger : public engine::Component, public engine::ContactListener {
public:
    // The time has come for its balls; it is destroyed right afterwards.
    engine::Event<> burst;

    void Settings(engine::SettingList& list) override;
    void CollisionEntered(const engine::Contact& contact) override;

private:
    engine::Task<> Burst();

    engine::Ref<engine::Figure> figure; // its "Out" is waited for
    engine::Ref<engine::ParticleSystem> idleFx;
    engine::Template<> outFx;
    std::string sound;
    bool handledCollision = false;
};

}
