// The age groups, which the app shares with the games.
#pragma once
#include "common/ages/AgeCategory.h"

namespace app {

using common::AgeCategoryV2_0;
namespace AgeCategoryUtils = common::AgeCategoryUtils;

}
