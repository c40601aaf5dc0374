/*
 * Folds neighbouring age categories together by a fixed table; a value without a case becomes
 * Age_0_3, while None stays None.
 */
#include "kit/minigame/IProgressProvider.h"

using common::AgeCategoryV2_0;

namespace kit {

AgeCategoryV2_0 ReduceChildAgeCategory(AgeCategoryV2_0 category) {
    using enum AgeCategoryV2_0;
    switch (category) {
    case None: return None;
    case Age_0_3:
    case Age_3_4: return Age_3_4;
    case Age_4_5: return Age_4_5;
    case Age_5_6:
    case Age_6_7:
    case Age_7_100: return Age_5_6;
    }
    return Age_0_3;
}

}
