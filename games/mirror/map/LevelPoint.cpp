/*
 * Draws a level on the map from its status and plays its padlock's reactions. Show sets the whole
 * look anew and can be called again at any time; Unlock and RattleLock touch the padlock alone and
 * leave the status as it is.
 */
#include "games/mirror/map/LevelPoint.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::LevelStatus;

namespace mirror {

void LevelPoint::Settings(SettingList& list) {
    list("view", view)("frame", frame)("padlock", padlock)("dust", dust)("lockedTint", lockedTint);
}

void LevelPoint::Started() {
    // Different delays keep frames that hang side by side from moving in step.
    constexpr float delays[] = {0.5f, 0.1f, 0.7f, 0};
    frame->Play("1-idle", {.loop = true, .delay = Random(delays)});
}

void LevelPoint::Show(LevelStatus now) {
    status = now;
    const bool waits = status == LevelStatus::NotPassed; // then it hangs in the dark
    view->sprite = painting;
    // Dust also stands in for a painting that could not be found, whatever the status.
    dust->shown = status == LevelStatus::Current || !painting;
    view->color = waits ? lockedTint : Color{};
    padlock->shown = status != LevelStatus::Passed;
    padlock->Loop("1-idle-close");
}

Task<> LevelPoint::Unlock() {
    shared::Sounds::Of(*this).Play("unlockLockedLevel");
    if (co_await padlock->Play("3-open-lock")) padlock->shown = false;
}

void LevelPoint::RattleLock() {
    shared::Sounds::Of(*this).Play("lockedLevelClick");
    padlock->PlayThenLoop("4-tap-react", "1-idle-close");
}

}
