/*
 * Runs what the loading scene shows: a monster of random look and motion, images that fade, and
 * the mini-game. The loading task awaits StartMiniGame and later TerminateMiniGame, each of which
 * lasts as long as the slower of its two parts.
 */
#include "app/loading/LoadingSceneController.h"
#include "app/loading/PoppingBubblesManager.h"
#include "app/ui/controls/Faders.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Components.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void LoadingSceneController::Settings(SettingList& list) {
    list("_gravikImagesFader", _gravikImagesFader)("_miniGameObject", _loadingMiniGame);
    list("_monsterAnimator", _monsterAnimator)("_minLoadingTime", _minLoadingTime);
}

void LoadingSceneController::Created() {
    // The monster is optional, while the fader and the mini-game must be set.
    if (!_monsterAnimator) return;
    _monsterAnimator->Loop(Random(std::array{"1flying", "2flying_spook", "3stand_spook"}));
    _monsterAnimator->SetSkins({Random(std::array{"green", "violet", "yellow"})});
}

Task<> LoadingSceneController::StartMiniGame() {
    _gravikImagesFader->Show();
    // Both run side by side: a start of 1 second with a least time of 3 takes 3, not 4.
    co_await AllOf(*this, _loadingMiniGame->StartMiniGame(), Seconds(_minLoadingTime));
}

Task<> LoadingSceneController::TerminateMiniGame() {
    _gravikImagesFader->Hide();
    co_await AllOf(*this, _loadingMiniGame->Terminate(), Seconds(_gravikImagesFader->FadeTime()));
}

void AddLoadingComponents(Components& components) {
    components.Add<Bubble, LoadingSceneController, PoppingBubblesManager>();
}

}
