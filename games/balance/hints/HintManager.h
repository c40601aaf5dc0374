// Picks the help for each level: the ordinary set on its object, or one of the two below it.
#pragma once
#include "games/balance/hints/LevelHintsNewStage.h"
#include "games/balance/hints/LevelHintsTutorialLevel.h"
#include "games/balance/rules/FunnyMathConfig.h"
#include "kit/content/MiniGameProgress.h"

namespace balance {

class HintManager : public engine::Component {
public:
    void OnLevelStarted(Level& level, const kit::FunnyMathProgress& at, const FunnyMathAgesConfig& ages);

    engine::Ref<LevelHints> current; // none before the first level

private:
    std::optional<LevelKind> lastKind;
    bool greets = true; // an ordinary level is greeted only as the first, or after the tutorial
};

}
