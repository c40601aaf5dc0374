// The platforms that the API tells apart, and the one that this build counts as.
#pragma once
#include "engine/base/Names.h"

namespace app {

NAMED_ENUM(OsType, Any = -1, Android = 1, Ios = 2, Editor = 3, Mirosk = 6);

namespace ApplicationHelper {

inline OsType GetOsType() {
    return OsType::Android;
}

}

}
