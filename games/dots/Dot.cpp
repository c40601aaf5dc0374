#include "games/dots/Dot.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace dots {

static float SizeIn(DotState state) {
    switch (state) {
    case DotState::Invisible: return 0;
    case DotState::FullyConnected: return 0.45f;
    case DotState::Waiting: return 0.65f;
    case DotState::Selected: return 1.15f;
    default: return 1;
    }
}

void Dot::Settings(SettingList& list) {
    list("face", face)("halo", halo);
}

void Dot::Show(DotState now) {
    if (std::exchange(state, now) == now) return;
    halo->SetActive(state == DotState::AbleToConnect);
    object->StopTweens();
    if (state != DotState::AbleToConnect) return void(object->ScaleTo(Vector::Both(SizeIn(state)), 0.25f, Ease::OutBack));
    object->scale = {1, 1};
    object->ScaleTo({1.35f, 1.35f}, 0.35f, Ease::InOutSine).PingPong().Times(forEver);
}

}
