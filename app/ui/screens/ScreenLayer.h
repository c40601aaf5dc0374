// Where a screen lies. On Standart any number stack; on the others a new screen replaces the open one.
#pragma once
#include "engine/base/Names.h"

namespace app {

NAMED_ENUM(ScreenLayer, Main, Standart, Overlay, AutoAspect);

}
