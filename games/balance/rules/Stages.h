// Where a child starts, and which level follows which.
#pragma once
#include "games/balance/rules/FunnyMathConfig.h"
#include "kit/content/MiniGameProgress.h"

namespace balance {

// Before the tutorial, at the stage for this age; if there is none, at the lowest.
kit::FunnyMathProgress NewProgress(const FunnyMathConfig& config, common::AgeCategoryV2_0 age);

// After a level. The tutorial does not count as one, and a level with too many errors is played again.
void Advance(kit::FunnyMathProgress& progress, const FunnyMathConfig& config, common::AgeCategoryV2_0 age, bool withErrors);

}
