#include "games/math/GameProgress.h"
#include "engine/storage/JsonRecord.h"
#include <algorithm>

namespace math {

void MiniGameProgress::Describe(engine::JsonMembers& members) {
    members("levelProgress", levelProgress);
    members("playedStageTutorialFlags", playedStageTutorialFlags);
}

bool MiniGameProgress::TakeTutorial(Tutorial which) {
    if (playedStageTutorialFlags[int(which)]) return false;
    playedStageTutorialFlags[int(which)] = true;
    return true;
}

void GameProgressData::Describe(engine::JsonMembers& members) {
    members("gameVersion", gameVersion);
    members("metaTutorialPlayed", metaTutorialPlayed);
    members("levelTutorialPlayed", levelTutorialPlayed);
    members("metaScreenIterations", metaScreenIterations);
    members("minigamesProgreses", minigamesProgreses);
    members("currentGameId", currentGameId);
    members("levels", levels);
}

void GameProgressData::SetGames(int count, int variant) {
    currentGameId = variant;
    if (int(minigamesProgreses.size()) < count) minigamesProgreses.resize(count);
    Current().levelProgress = std::max(Current().levelProgress, 0);
    Current().playedStageTutorialFlags.resize(MiniGameProgress{}.playedStageTutorialFlags.size());
}

int GameProgressData::OnLevelCompleted(int level) {
    return Current().levelProgress == level ? ++Current().levelProgress : level;
}

int GameProgressData::OnLevelCompletedIncorrectly(int level, int levelCount) {
    const int easier = std::clamp(level - 1, 0, levelCount - 1);
    if (Current().levelProgress == level) Current().levelProgress = easier;
    return easier;
}

}
