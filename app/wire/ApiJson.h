// How the account and content API writes and reads its records: engine::ToJsonText(request, JsonSerializerSettings).
// Nothing that the app runs uses it today.
#pragma once
#include "engine/storage/JsonRecord.h"

namespace app {

inline constexpr engine::JsonRules JsonSerializerSettings{.ignoreNulls = true, .omitDefaults = true, .populateDefaults = true};

}
