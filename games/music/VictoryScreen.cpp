#include "games/music/VictoryScreen.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace music {

void VictoryScreen::Settings(SettingList& list) {
    list("fade", fade)("stage", stage)("victory", victory)("animIn", animIn)("animLoop", animLoop);
}

void VictoryScreen::animateWin() {
    object->SetActive(true);
    fade->FadeTo(0.6f, 1, Ease::InOutQuad);
    stage->ScaleTo(std::exchange(stage->scale, {}), 0.7f, Ease::OutBack);
    victory->PlayThenLoop(animIn, animLoop);
    shared::Sounds::Of(*this).Play("cheer");
    shared::Sounds::Of(*this).Play("finale");
}

}
