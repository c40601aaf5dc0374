// The game map reads no configuration itself: its chain of games travels in its launch parameters, as ready launch messages.
#pragma once
#include "engine/storage/Json.h"

namespace app::catalog::GameMapHelper {

// Replaces "params" by the one entry "gameMapConfig". If `cfg` is of no use, that is logged and the parameters stay as they are.
engine::Json AddParamsFromConfig(const std::string& cfg, const std::string& configUrl, engine::Json gameParams);

}
