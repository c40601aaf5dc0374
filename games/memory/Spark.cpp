#include "games/memory/Spark.h"
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace memory {

static constexpr float lifetime = 0.8f;

void Spark::Settings(SettingList& list) {
    list("stars", stars);
}

Task<> Spark::Burst(Color color, float scale) {
    object->scale = Vector::Both(scale);
    object->rotation = Random(0, 360);
    stars->OwnMaterial().color = color;
    stars->object->ScaleTo(std::exchange(stars->object->scale, {}), lifetime, Ease::OutQuart);
    co_await stars->FadeTo(0, lifetime, Ease::InCubic);
    object->Destroy();
}

}
