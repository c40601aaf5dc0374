/*
 * Dresses an animal by id, with a matching skin and head picture, and plays its short animations,
 * each of which falls back to the idle loop.
 */
#include "games/tractor/vehicle/Animal.h"
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Scope.h"

using namespace engine;

namespace tractor {

void Animal::Become(const std::string& id) {
    Figure& body = object->Get<Figure>();
    body.SetSkins({id});
    // Slightly different speeds keep animals that stand together from moving in step.
    body.speed = Random(0.9f, 1.1f);
    object->FindBelow<SpriteRenderer>()->sprite = Sprite::Load(GetScope().resources, "animals/" + id);
}

void Animal::Board() {
    object->PunchScale({0.2f, 0.5f}, 0.2f);
    PlayOnce("3_trailer");
}

void Animal::PlayOnce(std::string_view animation) {
    object->Get<Figure>().PlayThenLoop(animation, "1_idle");
}

}
