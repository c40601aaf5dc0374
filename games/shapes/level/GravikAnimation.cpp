#include "games/shapes/level/GravikAnimation.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace shapes {

void GravikAnimation::Settings(SettingList& list) {
    list("gravik", gravik)("magnet", magnet);
}

void GravikAnimation::PlayYes() {
    PlayOnce(RandomInteger(0, 2) ? "joy" : "wave");
}

void GravikAnimation::PlayOnce(std::string_view animation) {
    if (goingHome) return;
    gravik->PlayThenLoop(animation, "idle");
}

Task<> GravikAnimation::Attract(Ref<Object> thing) {
    PlayOnce("point");
    Sounds::Of(*this).Play("magnet");
    if (attracted++ == 0) magnet->SetActive(true);
    thing->MoveInWorldTo(magnet->ToWorld({-1.7f, 0}), 2, Ease::OutCubic);
    thing->TurnTo(180, 2);
    co_await thing->ScaleTo({}, 1, Ease::OutCubic).After(1);
    thing->Destroy();
    if (--attracted == 0) magnet->SetActive(false);
}

Task<> GravikAnimation::GoHome(Vector door) {
    goingHome = true;
    Sounds::Of(*this).Play("gravikgohome");
    gravik->Play("walk", {.loop = true, .speed = 2});
    object->ScaleTo(object->scale * 0.6f, 0.8f);
    co_await object->MoveInWorldTo(door, 0.8f, Ease::InOutSine);
    co_await object->ScaleTo({}, 0.2f, Ease::InBack);
}

}
