#include "games/balance/hints/LevelHintsNewStage.h"

using namespace engine;
using common::AgeCategoryV2_0;

namespace balance {

Phrase LevelHintsNewStage::IntroductionFor(AgeCategoryV2_0 age) {
    switch (age) {
    case AgeCategoryV2_0::Age_0_3: return {"tutorial_platforms_tutorial_platforms_6", "tutorial_platforms_tutorial_platforms_7"};
    case AgeCategoryV2_0::Age_3_4: return {"tutorial_platforms_tutorial_platforms_8", "tutorial_platforms_tutorial_platforms_7"};
    case AgeCategoryV2_0::Age_4_5: return {"tutorial_platforms_tutorial_platforms_10"};
    case AgeCategoryV2_0::Age_5_6: return {"tutorial_platforms_tutorial_platforms_12"};
    default: return {};
    }
}

Task<> LevelHintsNewStage::Introduce() {
    level->SetInactivityCheck(false);
    // A level that shows itself solved has its signs and its free bubbles only afterwards.
    co_await Until([this] { return level->FirstEmptySlot() || !level->IsPlaying(); });
    const std::optional<Level::Move> move = level->SuitableMove();
    if (!move) co_return;
    const Ref<Platform> platform = move->slot->OwnerPlatform;
    Highlight(platform->sign->highlight);
    if (platform->info.Sorts()) Highlight(move->bubble->highlight);

    co_await Say(IntroductionFor(age)); // one that is cut off has ended too
    if (!platform) co_return;
    level->SetInactivityCheck(true);
    platform->sign->highlight->DestroyHint();
    move->bubble->highlight->DestroyHint();
}

void LevelHintsNewStage::ProcessError(ErrorType error, Slot& slot) {
    if (introduction.Done()) LevelHints::ProcessError(error, slot);
}

}
