// Keeps the latest lines under each key of the crash report, so that a report tells what led up to it. Any thread may log.
#pragma once
#include <functional>
#include <string_view>

namespace app::CrashlyticsHelper {

inline constexpr std::size_t CHARACTER_LIMIT = 1024;

void LogCustomKey(std::string_view key, std::string_view msg);

// Where a key's text goes after each line. It is called under the lock, so it must not log a line itself.
using Reporter = std::function<void(std::string_view key, std::string_view text)>;
void SetReporter(Reporter setCustomKey);

}
