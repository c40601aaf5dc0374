#include "games/shapes/level/RopeShape.h"
#include "engine/touch/TouchArea.h"
#include "games/shapes/GameConfig.h"
#include "games/shapes/level/ShapeKinds.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace shapes {

constexpr float outOfSight = 5;

void RopeShape::Settings(SettingList& list) {
    list("rope", rope)("shapeAnchor", shapeAnchor)("face", face)("restingY", restingY);
}

void RopeShape::Hang(const std::string& kind, const GameConfig& config) {
    Object& hanging = shapeAnchor->Add(kind);
    shape = hanging.Add<Shape>([&](Shape& made) { made.kind = kind; });
    shape->state = ShapeState::OnRope;
    shape->face = hanging.Add(face);
    hanging.Add<Group>().order = 20;
    shape->Resize(ShapeKinds::Of(*this).Named(kind).sizeOnRope * config.shapeSize);
    const Box bounds = shape->Bounds();
    hanging.position.y = -bounds.max.y;

    TouchArea& area = hanging.Add<TouchArea>();
    area.offset = bounds.Centre();
    area.size = {std::max(bounds.Size().x, config.minColliderSize), std::max(bounds.Size().y, config.minColliderSize)};
    object->position.y = outOfSight;
}

void RopeShape::Released(Touch& touch) {
    if (shape && !leaving && !touch.cancelled) tapped.Raise();
}

Task<> RopeShape::Lower(float delay, float seconds) {
    co_await Seconds(delay);
    Sounds::Of(*this).Play("figuredown");
    co_await Animate(*this, object->position.y, restingY, seconds, Ease::OutElastic);
    while (true) { // it sways while it waits
        co_await shapeAnchor->TurnTo(3, 1.2f + delay, Ease::InOutSine);
        co_await shapeAnchor->TurnTo(-3, 1.2f + delay, Ease::InOutSine);
    }
}

Task<> RopeShape::Raise(float delay, float seconds) {
    leaving = true;
    Sounds::Of(*this).Play("figureup");
    co_await Seconds(delay);
    StopTweens();
    co_await Animate(*this, object->position.y, restingY - 1, 0.2f, Ease::InCubic);
    co_await Animate(*this, object->position.y, restingY + outOfSight, seconds, Ease::OutCubic);
}

Shape& RopeShape::LetGo(Object& parent, float seconds) {
    Shape& loose = *std::exchange(shape, nullptr);
    loose.object->Get<TouchArea>().Destroy();
    loose.object->SetParent(parent);
    loose.object->Get<Group>().order = 30;
    rope->MoveTo({0, outOfSight}, seconds, Ease::InCubic);
    return loose;
}

}
