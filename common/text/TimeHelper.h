// Times as texts, and dates as time stamps.
#pragma once
#include "engine/base/DateTime.h"

namespace common {

namespace TimeHelper {

inline constexpr int DefaultTimerLengthInSeconds = 1200;

// "01:05"; hours are not shown.
std::string TimeToString(std::int64_t milliseconds);
// Local time, "13:05:09:042".
std::string TimeNow();

}

namespace DateTimeUtils {

// From seconds since 1970, in UTC. None beyond the calendar.
std::optional<engine::DateTime> TimeStampToDateTime(std::int64_t seconds);
// Takes the clock reading for UTC, whatever its zone.
std::int64_t DateToTimeStamp(const engine::DateTime& date);
// The same reading, marked as UTC or local if its offset is theirs, else without a zone.
engine::DateTime ConvertFromDateTimeOffset(const engine::DateTime& reading, std::chrono::minutes offset);

}

}
