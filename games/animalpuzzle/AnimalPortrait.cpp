#include "games/animalpuzzle/AnimalPortrait.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace animalpuzzle {

void AnimalPortrait::Settings(SettingList& list) {
    list("faceRenderer", faceRenderer)("unknownRenderer", unknownRenderer)("sparkles", sparkles);
}

bool AnimalPortrait::Locked() const {
    return !faceRenderer->sprite;
}

void AnimalPortrait::prepare() {
    unknownRenderer->FadeTo(0, 0.3f);
}

void AnimalPortrait::setFace(const Sprite& face) {
    faceRenderer->sprite = face;
    Object& head = *faceRenderer->object;
    head.ScaleTo(std::exchange(head.scale, head.scale * 0.1f), 0.5f, Ease::OutBack);
    head.rotation = -5;
    head.TurnTo(5, 1.3f, Ease::InOutSine).PingPong().Times(forEver);
    object->Add(sparkles);
    shared::Sounds::Of(*this).Play("portrait");
}

}
