/*
 * Ties the progress to its stored names and sums it up for analytics.
 */
#include "games/chef/GameProgress.h"
#include "engine/storage/JsonRecord.h"

namespace chef {

using enum DishKind;

void GameProgress::Describe(engine::JsonMembers& members) {
    members("gameVersion", gameVersion);
    members("lastPlayedLevelIdx", lastPlayedLevelIdx);
    members("metaTutorialPlayed", metaTutorialPlayed);
    members("levelTutorialPlayed", levelTutorialPlayed);
    members("wafflesCompleted", Of(Waffle).completed);
    members("burgersCompleted", Of(Burger).completed);
    // The stored names are uneven, cakeCompleted but cakesTap; saved records are read by them, so
    // they must stay.
    members("cakeCompleted", Of(Cake).completed);
    members("wafflesTap", Of(Waffle).taps);
    members("burgersTap", Of(Burger).taps);
    members("cakesTap", Of(Cake).taps);
    members("metaScreenIterations", metaScreenIterations);
    members("levels", levels);
}

bool GameProgress::AllLevelsCompleted() {
    // Two burgers without a cake give false, one of each gives true.
    return (Of(Burger).completed > 0 && Of(Cake).completed > 0) || Of(Waffle).completed > 0;
}

}
