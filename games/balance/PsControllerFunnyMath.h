// The hero's two errands on each screen. Its object holds the path: start, cliff, over the platforms, a jump, and on.
#pragma once
#include "games/shared/hero/PathSystem.h"

namespace balance {

class PsControllerFunnyMath : public shared::PsControllerBase {
public:
    void Settings(engine::SettingList& list) override;

    // To the cliff's edge, where he sniffs.
    engine::Task<> GoToStart();
    // He nods, and walks over the platforms.
    engine::Task<> GoToGap();
    engine::Task<> LeapOver();
    engine::Task<> GoToFinish();
    // Moves the whole path on. Its start is then where its finish was.
    void Shift(engine::Vector by);

private:
    engine::Task<> Go(shared::PsTransitionActionType how);

    engine::Template<> dust;
    float gravikAgreeDelay = 0.7f, gravikSniffTime = 1;
};

}
