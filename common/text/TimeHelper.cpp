/*
 * Turns times into text, and converts dates by changing the zone a reading is marked with while
 * its digits stay.
 */
#include "common/text/TimeHelper.h"
#include "engine/base/Strings.h"

using namespace engine;
using Zone = DateTime::Zone;

namespace common {

std::string TimeHelper::TimeToString(std::int64_t milliseconds) {
    const std::int64_t seconds = milliseconds / 1000;
    // For 3,725,000 ms there are 3725 seconds: 62 minutes, shown as 02, and 5 seconds, so "02:05".
    return Format("{0:D2}:{1:D2}", seconds / 60 % 60, seconds % 60);
}

std::string TimeHelper::TimeNow() {
    return DateTime::Now().ToString("HH:mm:ss:fff");
}

std::optional<DateTime> DateTimeUtils::TimeStampToDateTime(std::int64_t seconds) {
    return DateTime::FromUnixSeconds(seconds);
}

std::int64_t DateTimeUtils::DateToTimeStamp(const DateTime& date) {
    return date.WithKind(Zone::Utc).UnixSeconds();
}

DateTime DateTimeUtils::ConvertFromDateTimeOffset(const DateTime& reading, std::chrono::minutes offset) {
    // Tested first, so on a device whose own offset is zero the result is UTC, not local.
    if (offset == offset.zero()) return reading.WithKind(Zone::Utc);
    // The offset is asked of this very reading, since a zone's offset may change with the date.
    const DateTime local = reading.WithKind(Zone::Local);
    return offset == local.LocalOffset() ? local : reading.WithKind(Zone::Unspecified);
}

}
