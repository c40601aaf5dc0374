#include "games/gamemap/scene/MapGravikNavigator.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace gamemap {

void MapGravikNavigator::Settings(SettingList& list) {
    list("gravik", gravik)("body", body)("present", present)("flipThreshold", flipThreshold);
}

void MapGravikNavigator::Update() {
    if (Voice::Of(*this).Speaking() == speaking) return;
    speaking = !speaking;
    gravik->Play(speaking ? "Lipsing_Loop" : "Lipsing_off", {.track = 1, .loop = speaking});
}

void MapGravikNavigator::MoveTo(Vector place) {
    object->position = place;
    if (std::abs(place.x - lastTurnAt) <= flipThreshold) return;
    body->scale.x = std::copysign(body->scale.x, place.x - lastTurnAt);
    lastTurnAt = place.x;
}

Task<> MapGravikNavigator::NavigatePathAnimated(Path path, float seconds) {
    object->position = path.At(0);
    lastTurnAt = object->position.x;
    Sounds::Of(*this).Play("ShipGoes");
    gravik->Loop(final ? "Loop_gift" : "Loop2");
    co_await path.Walk(*this, seconds, [this](Vector place) { MoveTo(place); }, Ease::InOutSine);
    Sounds::Of(*this).Stop("ShipGoes");
    gravik->Loop("Loop");
}

void MapGravikNavigator::NavigatePathInstantly(const Path& path) {
    lastTurnAt = path.At(0).x;
    for (const Vector place : path.Points()) MoveTo(place);
}

void MapGravikNavigator::AwaitGift() {
    final = true;
    gravik->PlayThenLoop("gift", "Loop_gift", {.speed = 0.8f});
}

void MapGravikNavigator::TakeGift() {
    present->SetActive(true);
    present->PunchScale(present->scale * 0.3f, 0.4f);
}

}
