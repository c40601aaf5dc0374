// The first level of an age begins with an introduction, during which mistakes are let pass.
#pragma once
#include "games/balance/hints/LevelHints.h"

namespace balance {

class LevelHintsNewStage : public LevelHints {
public:
    // Empty for an age that has none.
    static Phrase IntroductionFor(common::AgeCategoryV2_0 age);

private:
    void OnLevelStarted() override { introduction = Introduce(); }
    void ProcessError(ErrorType error, Slot& slot) override;
    engine::Task<> Introduce();

    engine::Task<> introduction;
};

}
