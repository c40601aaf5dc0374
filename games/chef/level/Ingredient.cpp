#include "games/chef/level/Ingredient.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace chef {

Task<> Ingredient::GoAway(float seconds) {
    object->TurnTo(object->position.x < 0 ? 50 : -50, seconds, Ease::InQuad);
    co_await object->MoveTo({object->position.x, -10}, seconds, Ease::InOutQuad);
    object->Destroy();
}

void Spider::Settings(SettingList& list) {
    list("body", body)("aim", aim);
}

bool Spider::Pressed(Touch&) {
    Sounds::Of(*this).Play("spiderTap");
    if (!resolved) body->Play("Tap", {.track = 1});
    return true;
}

Task<> Spider::Attack(Ref<Ingredient> loot, float climbSeconds) {
    Sounds::Of(*this).Play("spiderSteal");
    body->Play("spook", {.speed = 1.5f});
    body->Queue("carry", {.loop = true});
    if (loot) {
        loot->object->SetParent(*aim);
        loot->object->MoveTo({}, 0.2f);
        co_await Seconds(1.6);
        co_await Climb(climbSeconds, Ease::Linear);
    } else co_await Climb(0.5f, Ease::OutExpo);
}

Task<> Spider::Climb(float seconds, Ease ease) {
    co_await object->MoveTo(webAnchor, seconds, ease);
    object->Destroy();
}

}
