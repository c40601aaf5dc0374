#include "games/animalpuzzle/TwistImage.h"
#include "engine/drawing/BoxClip.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "games/animalpuzzle/GameSettings.h"

using namespace engine;

namespace animalpuzzle {

static constexpr float darkest = 0.55f;

void TwistImage::Settings(SettingList& list) {
    list("whole", whole)("background", background)("figure", figure)("shade", shade);
}

void TwistImage::Show(const Animal& animal) {
    background->sprite = animal.picture;
    figure->SetSkins({animal.skin});
}

void TwistImage::CutTo(const Box& cell) {
    object->Add<BoxClip>().area = Box::Around({}, cell.Size());
    whole->position = -cell.Centre();
    shade->object->scale = cell.Size();
    height = cell.Size().y;
}

// Those out of sight are hidden but stay active, so that the pieces of an animal on all reels move as one.
void TwistImage::Place(float offset, float mist) {
    object->position.y = offset * height;
    background->shown = figure->shown = std::abs(offset) < 1;
    shade->shown = figure->shown && offset != 0;
    shade->color.a = offset * offset * darkest * (1 - mist);
}

}
