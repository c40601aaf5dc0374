#include "games/island/Marker.h"
#include "engine/canvas/Button.h"
#include "engine/flow/FirstRaised.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace island {

void Marker::Settings(SettingList& list) {
    list("activeVisuals", activeVisuals)("inactiveVisual", inactiveVisual);
}

void Marker::Show(Vector at, bool active) {
    object->SetActive(true);
    object->SetWorldPosition(at);
    activeVisuals->SetActive(active);
    inactiveVisual->SetActive(!active);
    object->scale = {0.2f, 0.2f};
    object->ScaleTo({1, 1}, 0.5f, Ease::OutBack);
}

void Marker::Tap() {
    object->Get<Button>().clicked.Raise();
}

Task<> Marker::NextTap() {
    co_await FirstRaised(*this, {&object->Get<Button>().clicked});
    shared::Sounds::Of(*this).Play("click");
    object->StopTweens();
    object->scale = {1, 1};
    object->PunchScale({0.25f, 0.25f}, 0.5f);
}

}
