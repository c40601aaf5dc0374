#include "app/accounts/timer/Countdown.h"
#include "engine/base/DateTime.h"
#include "engine/storage/Preferences.h"
#include <algorithm>

using namespace engine;

namespace app {

static constexpr char minutesKey[] = "timer_record_minutes", timestampKey[] = "timer_record_timestamp",
                      activeKey[] = "timer_record_timer_is_active";

// The stamp has 32 bits. Differences are taken in those too, so that it may wrap.
static std::uint32_t Timestamp() {
    return std::uint32_t(DateTime::UtcNow().UnixSeconds());
}

void Countdown::Resume(double now) {
    if (!Preferences::HasKey(minutesKey)) return;
    length = 60.0 * std::max(Preferences::GetInt(minutesKey), 0);
    start = now - std::max(int(Timestamp() - std::uint32_t(Preferences::GetInt(timestampKey))), 0);
    active = true;
    Preferences::SetInt(activeKey, 1);
    Tick(now);
}

void Countdown::Start(int minutes, double now) {
    Preferences::SetInt(timestampKey, int(Timestamp()));
    Preferences::SetInt(minutesKey, minutes);
    Resume(now);
}

void Countdown::Cancel() {
    for (const char* key : {minutesKey, timestampKey, activeKey}) Preferences::DeleteKey(key);
    *this = {};
}

void Countdown::Tick(double now) {
    if (active) elapsed = std::clamp(now - start, 0.0, length);
}

}
