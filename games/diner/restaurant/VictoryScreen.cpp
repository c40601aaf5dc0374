#include "games/diner/restaurant/VictoryScreen.h"
#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/diner/MoneyPig.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace diner {

void VictoryScreen::Settings(SettingList& list) {
    list("fade", fade)("pig", pig)("coin", coin);
}

Task<> VictoryScreen::Show(int savingsBefore, int coins) {
    object->SetActive(true);
    Sounds::Of(*this).Play("cheer");
    pig->SetAmount(savingsBefore);
    pig->object->ScaleTo(std::exchange(pig->object->scale, {}), 2, Ease::OutElastic);
    fade->FadeTo(0.6f, 1, Ease::InOutQuad);
    for (int k = 0; k < coins; ++k) FlyCoin(float(k) * 0.2f, k == coins - 1);
    co_await Seconds(2);
    pig->anim->Loop("CoinWin");
    co_await Seconds(1.4);
    pig->anim->Loop("IdleWin");
}

Task<> VictoryScreen::FlyCoin(float delay, bool last) {
    co_await Seconds(delay);
    Sounds::Of(*this).Play("coinToBagLow");
    Object& one = object->Add(coin);
    one.scale = {};
    const float top = Camera::Main()->WorldBounds().max.y;
    // One turn inwards along the screen's rim, then a dive into the middle.
    AnimateShare(one, 3, Ease::OutQuad, [&one, top](float share) {
        const float dive = std::max(0.f, (share - 0.9f) / 0.1f);
        one.scale = Vector::Both(std::min(2 * share, 1.f) + dive);
        one.position = Vector::Towards(90 + 360 * share) * Between(top + 4, (top - 0.5f) * (1 - dive), share);
    }).OnComplete([&one] { one.Destroy(); });

    co_await Seconds(2.2);
    Sounds::Of(*this).Play("coinTap");
    pig->SetAmount(pig->Amount() + 1);
    if (!last) co_return;
    const Vector size = pig->object->scale;
    co_await pig->object->ScaleTo(size * 1.3f, 0.4f, Ease::InQuad).After(0.7f);
    pig->object->ScaleTo(size, 2.2f, Ease::OutElastic);
}

}
