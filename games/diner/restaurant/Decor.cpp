#include "games/diner/restaurant/Decor.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace diner {

Tween CounterDoor::SetOpen(bool open) {
    if (std::exchange(isOpen, open) != open) shared::Sounds::Of(*this).Play(open ? "doorOpen" : "doorClose");
    sliding.Stop();
    return sliding = object->MoveTo(closedAt + Vector{0, open ? 1.55f : 0}, 1.3f, Ease::Linear);
}

void Seagull::Settings(SettingList& list) {
    list("poo", poo)("landed", landed);
}

// The drop outlives the bird, so it is its own tweens' owner.
static void Fall(Object& drop, Vector to, Sprite landed) {
    SpriteRenderer& picture = drop.Get<SpriteRenderer>();
    drop.MoveTo(to, 0.7f, Ease::InQuad).After(0.4f).OnComplete([&picture, landed] {
        picture.sprite = landed;
        picture.FadeTo(0, 1).After(3).OnComplete([&picture] { picture.object->Destroy(); });
    });
}

Task<> Seagull::FlyOver(Vector table) {
    constexpr float speed = 2.5f, height = 3;
    const auto flyTo = [this](float x) { return object->MoveTo({x, height}, (object->position.x - x) / speed, Ease::Linear); };
    const Box view = Camera::Main()->WorldBounds();
    object->position = {view.max.x + 2, height};
    co_await flyTo(table.x - 0.5f);
    Fall(object->Parent()->Add(poo, object->position), table + Vector{-0.9f, 0.1f}, landed);
    co_await flyTo(view.min.x - 2);
    object->Destroy();
}

void WetFloor::Settings(SettingList& list) {
    list("sprites", sprites);
}

void WetFloor::Started() {
    object->Get<SpriteRenderer>().sprite = Random(sprites);
}

}
