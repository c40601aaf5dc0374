/*
 * Lets the first ball that touches the object set off a single burst, which tells its subscribers
 * once the "Out" animation has ended.
 */
#include "games/dig/level/BonusTrigger.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/dig/level/Ball.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace dig {

void BonusTrigger::Settings(SettingList& list) {
    list("figure", figure)("idleFx", idleFx)("outFx", outFx)("sound", sound);
}

void BonusTrigger::CollisionEntered(const Contact& contact) {
    if (contact.Other<Ball>() && !std::exchange(handledCollision, true)) Burst();
}

// The event is a member of this component, so it is raised before the object is destroyed.
Task<> BonusTrigger::Burst() {
    if (idleFx) idleFx->Stop();
    if (!sound.empty()) shared::Sounds::Of(*this).Play(sound);
    object->Parent()->Add(outFx, object->position);
    co_await figure->Play("Out");
    burst.Raise();
    object->Destroy();
}

}
