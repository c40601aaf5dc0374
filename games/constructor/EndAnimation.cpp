#include "games/constructor/EndAnimation.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace constructor {

void EndAnimation::Settings(SettingList& list) {
    list("platform", platform)("flower", flower)("gravik", gravik)("hops", hops);
    list("particleMagnet", particleMagnet)("flowerParticles", flowerParticles);
}

Task<> EndAnimation::Play() {
    co_await Seconds(1);
    platform->Play("In");
    co_await Seconds(2);
    HopIn();
    co_await Seconds(4);
    particleMagnet->SetActive(true);
    co_await Seconds(3.5);
    flowerParticles->Play();
}

Task<> EndAnimation::HopIn() {
    shared::Sounds& sounds = shared::Sounds::Of(*this);
    gravik->object->SetActive(true);
    for (const Vector landing : hops) {
        sounds.Play("Hop");
        gravik->Play("Constructor_Jump");
        co_await gravik->object->JumpTo(landing, 1.1f, gravik->Length("Constructor_Jump"));
    }
    co_await gravik->Play("Constructor_Idle");
    gravik->Loop("Constructor_Happy-2");
    sounds.Play("gravik");
    sounds.Play("Applause");
    flower->PlayThenLoop("In", "Idle_2");
}

}
