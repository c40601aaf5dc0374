// Whether the app can reach its back end; None until the first probe is over.
#pragma once
#include "engine/base/Names.h"

namespace app {

NAMED_ENUM(GameConnectionStatus, None, Online, Offline);

}
