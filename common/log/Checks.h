// Guards that log a problem with the caller's place and answer whether it is there: if (CheckWarning(key.empty(), "…")) return;
#pragma once
#include "common/log/DebugTag.h"
#include <source_location>
#include <string_view>

namespace common {

bool Check(bool condition, std::string_view message = "", std::string_view tag = DebugTag::Client, bool throwException = false,
           std::source_location where = std::source_location::current());
bool CheckWarning(bool condition, std::string_view message = "", std::string_view tag = DebugTag::Client,
                  bool throwException = false, std::source_location where = std::source_location::current());
bool CheckCritical(bool condition, std::string_view message = "", std::string_view tag = DebugTag::Client,
                   bool throwException = false, std::source_location where = std::source_location::current());

}
