// The same address on another host.
// Only its test uses it today.
#pragma once
#include "engine/base/Result.h"
#include <string_view>

namespace common {

// In its normal form. Fails if the text is no address, or the name no host.
engine::Result<std::string> ReplaceHost(std::string_view address, std::string_view newHostName);

}
