/*
 * Moves a figure along spirals, under a finger, and in and out of sight. AnimateTo and PositionAt
 * work together through `flight` and `centre`: while a flight runs, a new place shifts the centre
 * that the spiral closes on, and otherwise it shifts the object itself. LateUpdate turns the
 * pupils along the way covered since the last frame.
 */
#include "games/alphabet/parts/Wand.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace alphabet {

// Where it is, seen from its centre, after this share of the way from `away`.
static Vector Spiral(Vector away, float direction, float share) {
    // Share 0 gives `away` itself and share 1 gives zero. For `away` (4, 0), direction 1 and share
    // 0.5 it is turned by 90 degrees and halved, to (0, 2).
    return away.Turned(direction * 180 * share) * (1 - share);
}

void Wand::Settings(SettingList& list) {
    list("element", element)("brushColor", brushColor)("brush", brush)("body", body);
}

// It looks where it flies.
void Wand::LateUpdate() {
    // The last position is renewed even when no flight runs, so that the next flight's first
    // direction is not measured from an old place.
    const Vector way = (object->position - std::exchange(lastPosition, object->position)).Direction();
    FigureJoint pupils = body->Joint("pupils");
    if (flight.Running()) pupils.SetWorldPosition(body->Joint("eyes").WorldPosition() + way * body->object->WorldScale() * 0.04f);
    else pupils.LetGo();
}

Tween Wand::AnimateTo(Vector target, float seconds, float direction) {
    // The old flight must end before `centre` changes, since its own step reads that field and
    // writes the position.
    flight.Stop();
    centre = target;
    body->Loop("Fly");
    // It reads the field `centre`, not the captured target, so PositionAt can bend it midway.
    // `away` is taken from where the wand is now, so it starts without a jump.
    const auto place = [this, direction, away = object->position - target](float share) {
        object->position = centre + Spiral(away, direction, share);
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

Task<> Wand::AnimateFadeOut(float seconds) {
    co_await body->FadeTo(0, seconds, Ease::Linear);
    for (const Ref<ParticleSystem>& sparks : object->FindAllBelow<ParticleSystem>()) sparks->Stop();
    co_await Seconds(1);
    object->SetActive(false);
}

Tween Wand::AnimateBrushInstanceTo(Vector target, int order, int endOrder, float seconds, float direction) {
    Object& copy = object->Parent()->Add(brush, object->position);
    copy.scale = copy.scale * 0.3f;
    const auto place = [=, &copy, away = object->position - target](float share) {
        copy.position = target + Spiral(away, direction, share);
        // At share 0.9 the copy is a tenth of its first distance from the target.
        copy.Get<ParticleSystem>().order = share > 0.9f ? endOrder : order;
    };
    return AnimateShare(copy, seconds, Ease::InOutQuad, place).OnComplete([&copy] { copy.Destroy(); });
}

void Wand::Gesture(std::string_view animation) {
    body->PlayThenLoop(animation, "Idle");
}

}
