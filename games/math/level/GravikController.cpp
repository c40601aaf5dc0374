/*
 * Plays the mascot's animations: nods and other reactions go on track 1, apart from the win
 * animation, which is followed by a looping idle.
 */
#include "games/math/level/GravikController.h"
#include "engine/figures/Figure.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "kit/GameUtils.h"

using namespace engine;

namespace math {

static constexpr float chanceOfWords = 0.4f;

// Four times in ten a spoken word is heard, otherwise the plain sound; the shake of the head comes
// either way.
void GravikController::SetNegativeReaction() {
    if (kit::GameUtils::Chance(chanceOfWords)) shared::Voice::Of(*this).Say("mistake");
    else shared::Sounds::Of(*this).Play("wrong");
    React("Track-no");
}

void GravikController::StartCelebrate() {
    object->Get<Figure>().Play("win");
    object->Get<Figure>().Queue("idle", {.loop = true});
}

void GravikController::React(const char* animation) {
    object->Get<Figure>().Play(animation, {.track = 1});
}

}
