#include "games/alphabet/parts/Wand.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace alphabet {

void Wand::Settings(SettingList& list) {
    list("element", element)("brushColor", brushColor)("brush", brush)("body", body);
}

// It looks where it flies.
void Wand::LateUpdate() {
    const Vector way = (object->position - std::exchange(lastPosition, object->position)).Direction();
    FigureJoint pupils = body->Joint("pupils");
    if (flight.Running()) pupils.SetWorldPosition(body->Joint("eyes").WorldPosition() + way * body->object->WorldScale() * 0.04f);
    else pupils.LetGo();
}

Tween Wand::AnimateTo(Vector target, float seconds, float direction) {
    flight.Stop();
    centre = target;
    body->Loop("Fly");
    const auto place = [this, direction, away = object->position - target](float share) {
        object->position = centre + away.Turned(direction * 180 * share) * (1 - share);
    };
    return flight = AnimateShare(*this, seconds, Ease::InOutQuad, place).OnComplete([this] { body->Loop("Idle"); });
}

void Wand::PositionAt(Vector at) {
    if (body->Playing() != "Drag") body->Loop("Drag");
    (flight.Running() ? centre : object->position) = at;
}

void Wand::AnimateAppear(float size) {
    object->SetActive(true);
    object->scale = {};
    object->ScaleTo(Vector::Both(size), 0.5f, Ease::InOutQuad);
    Gesture("forest_In_A");
}

Tween Wand::Hide(float seconds) {
    return object->ScaleTo({}, seconds, Ease::InQuad).OnComplete([this] { object->SetActive(false); });
}

void Wand::Gesture(std::string_view animation) {
    body->PlayThenLoop(animation, "Idle");
}

}
