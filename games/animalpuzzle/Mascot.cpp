#include "games/animalpuzzle/Mascot.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "kit/GameUtils.h"

using namespace engine;

namespace animalpuzzle {

void Mascot::Settings(SettingList& list) {
    list("loopAnims", loopAnims)("jumpAnims", jumpAnims);
}

void Mascot::Started() {
    Figure& figure = object->Get<Figure>();
    figure.ended.Subscribe(*this, [this](const FigureNotice&) { switchIdleAnim(); });
    figure.Play(Random(loopAnims));
}

void Mascot::switchIdleAnim() {
    object->Get<Figure>().Play(kit::GameUtils::Chance(0.4f) ? Random(loopAnims) : loopAnims.front());
}

void Mascot::playJumpAnimation() {
    object->Get<Figure>().Play(Random(jumpAnims));
}

}
