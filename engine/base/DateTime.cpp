#include "engine/base/DateTime.h"
#include "engine/base/Strings.h"
#include <algorithm>
#include <atomic>
#include <ctime>

using namespace std::chrono;

namespace engine {

namespace {

using Duration = DateTime::Duration;

constexpr sys_days firstDay = year(1) / 1 / 1;
constexpr Duration unixEpoch = sys_days() - firstDay;
constexpr Duration calendarLength = sys_days(year(10000) / 1 / 1) - firstDay;
constexpr std::size_t fractionDigits = 7;

constexpr std::int64_t running = -1;
std::atomic<std::int64_t> standingAt = running;

minutes OffsetAt(Duration utc) {
    const std::time_t moment = floor<seconds>(utc - unixEpoch).count();
    std::tm local{};
    tzset();
    localtime_r(&moment, &local);
    return duration_cast<minutes>(seconds(local.tm_gmtoff));
}

std::string Padded(std::int64_t number, std::size_t digits) {
    return NumberText(double(number), std::string(digits, '0'));
}

// Takes an ISO 8601 text apart from the front.
struct IsoReader {
    std::string_view rest;
    bool failed = false;

    bool Take(std::string_view oneOf) {
        if (rest.empty() || oneOf.find(rest.front()) == oneOf.npos) return false;
        rest.remove_prefix(1);
        return true;
    }

    std::string_view Digits(std::size_t most) {
        const std::string_view digits = rest.substr(0, std::min(most, rest.find_first_not_of("0123456789")));
        rest.remove_prefix(digits.size());
        return digits;
    }

    int Number(std::size_t length) {
        const std::string_view digits = Digits(length);
        if (digits.size() != length) failed = true;
        return ParseInt(digits).value_or(0);
    }

    int NumberAfter(std::string_view separator) {
        if (!Take(separator)) failed = true;
        return Number(2);
    }

    Duration Fraction() {
        if (!Take(".,")) return {};
        std::string digits(Digits(rest.size()));
        if (digits.empty()) failed = true;
        digits.resize(fractionDigits, '0');
        return Duration(*ParseInt(digits));
    }

    std::optional<minutes> Offset() {
        const bool behind = rest.starts_with('-');
        if (!Take("+-")) return std::nullopt;
        minutes offset = hours(Number(2));
        if (Take(":") || !rest.empty()) offset += minutes(Number(2));
        return behind ? -offset : offset;
    }
};

std::string Field(const DateTime& time, std::string_view letters) {
    const std::size_t digits = letters.size();
    switch (letters.front()) {
    case 'y': return Padded(digits == 2 ? time.Year() % 100 : time.Year(), digits);
    case 'M': return Padded(time.Month(), digits);
    case 'd': return Padded(time.Day(), digits);
    case 'H': return Padded(time.Hour(), digits);
    case 'm': return Padded(time.Minute(), digits);
    case 's': return Padded(time.Second(), digits);
    case 'f': return Padded(time.Ticks() % Duration::period::den, fractionDigits).substr(0, digits);
    default: return std::string(letters);
    }
}

}

std::optional<DateTime> DateTime::From(int year, int month, int day, int hour, int minute, int second, Zone zone) {
    const auto within = [](int value, int least, int most) { return value >= least && value <= most; };
    const year_month_day date = std::chrono::year(year) / month / day;
    if (!within(year, 1, 9999) || !within(month, 1, 12) || !within(day, 1, 31) || !date.ok()) return std::nullopt;
    if (!within(hour, 0, 23) || !within(minute, 0, 59) || !within(second, 0, 59)) return std::nullopt;
    return DateTime(sys_days(date) - firstDay + hours(hour) + minutes(minute) + seconds(second), zone);
}

std::optional<DateTime> DateTime::FromTicks(std::int64_t ticks, Zone zone) {
    if (ticks < 0 || ticks >= calendarLength.count()) return std::nullopt;
    return DateTime(Duration(ticks), zone);
}

std::optional<DateTime> DateTime::FromUnixSeconds(std::int64_t count) {
    const seconds longest = floor<seconds>(calendarLength);
    return FromTicks((unixEpoch + std::clamp(seconds(count), -longest, longest)).count(), Zone::Utc);
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    IsoReader reader{text};
    const int year = reader.Number(4);
    const int month = reader.NumberAfter("-");
    const int day = reader.NumberAfter("-");
    const bool hasTime = reader.Take("Tt ");
    const int hour = hasTime ? reader.Number(2) : 0;
    const int minute = hasTime ? reader.NumberAfter(":") : 0;
    const int second = hasTime && reader.Take(":") ? reader.Number(2) : 0;
    const Duration fraction = reader.Fraction();
    const bool isUtc = reader.Take("Zz");
    const std::optional<minutes> offset = isUtc ? std::nullopt : reader.Offset();

    const auto time = From(year, month, day, hour, minute, second, isUtc || offset ? Zone::Utc : Zone::Unspecified);
    if (!time || reader.failed || !reader.rest.empty()) return std::nullopt;
    return offset ? (*time + fraction - *offset).ToLocal() : *time + fraction;
}

DateTime DateTime::UtcNow() {
    if (const std::int64_t ticks = standingAt; ticks != running) return {Duration(ticks), Zone::Utc};
    return {unixEpoch + floor<Duration>(system_clock::now().time_since_epoch()), Zone::Utc};
}

DateTime DateTime::Now() {
    return UtcNow().ToLocal();
}

void DateTime::SetNow(std::optional<DateTime> moment) {
    standingAt = moment ? moment->ToUtc().Ticks() : running;
}

year_month_day DateTime::Calendar() const {
    return firstDay + floor<days>(sinceYearOne);
}

Duration DateTime::TimeOfDay() const {
    return sinceYearOne % days(1);
}

int DateTime::Year() const {
    return int(Calendar().year());
}

int DateTime::Month() const {
    return unsigned(Calendar().month());
}

int DateTime::Day() const {
    return unsigned(Calendar().day());
}

int DateTime::Hour() const {
    return TimeOfDay() / 1h;
}

int DateTime::Minute() const {
    return TimeOfDay() % 1h / 1min;
}

int DateTime::Second() const {
    return TimeOfDay() % 1min / 1s;
}

int DateTime::DayOfWeek() const {
    return weekday(Calendar()).c_encoding();
}

DateTime DateTime::Date() const {
    return *this - TimeOfDay();
}

std::int64_t DateTime::UnixSeconds() const {
    return floor<seconds>(ToUtc().sinceYearOne - unixEpoch).count();
}

DateTime DateTime::ToUtc() const {
    return zone == Zone::Utc ? *this : (*this - LocalOffset()).WithKind(Zone::Utc);
}

DateTime DateTime::ToLocal() const {
    return (zone == Zone::Utc ? *this + LocalOffset() : *this).WithKind(Zone::Local);
}

minutes DateTime::LocalOffset() const {
    const minutes guess = OffsetAt(sinceYearOne);
    return zone == Zone::Utc ? guess : OffsetAt(sinceYearOne - guess);
}

DateTime DateTime::operator+(Duration duration) const {
    return {sinceYearOne + std::clamp(duration, -sinceYearOne, calendarLength - Duration(1) - sinceYearOne), zone};
}

DateTime DateTime::AddSeconds(double count) const {
    const double longest = calendarLength / 1s;
    return *this + round<Duration>(duration<double>(std::clamp(count, -longest, longest)));
}

DateTime DateTime::AddDays(double count) const {
    return AddSeconds(count * (days(1) / 1s));
}

DateTime DateTime::AddMonths(int count) const {
    const int monthNumber = std::clamp<std::int64_t>(Year() * 12LL + Month() - 1 + count, 12, 9999 * 12 + 11);
    const year_month month = year(monthNumber / 12) / (monthNumber % 12 + 1);
    const year_month_day date = month / std::min(Calendar().day(), (month / last).day());
    return {sys_days(date) - firstDay + TimeOfDay(), zone};
}

DateTime DateTime::AddYears(int count) const {
    return AddMonths(12 * std::clamp(count, -10000, 10000));
}

Duration DateTime::operator-(const DateTime& other) const {
    if ((zone == Zone::Utc) == (other.zone == Zone::Utc)) return sinceYearOne - other.sinceYearOne;
    return ToUtc() - other.ToUtc();
}

std::string DateTime::ToIso() const {
    const std::string text = ToString("yyyy-MM-ddTHH:mm:ss") + TrimEnd(ToString(".fffffff"), ".0");
    if (zone != Zone::Local) return zone == Zone::Utc ? text + "Z" : text;
    const minutes offset = LocalOffset();
    return Format("{0}{1}{2:00}:{3:00}", text, offset < 0min ? '-' : '+', abs(offset) / 1h, abs(offset) % 1h / 1min);
}

std::string DateTime::ToString(std::string_view pattern) const {
    std::string text;
    for (bool quoted = false; !pattern.empty();) {
        const bool isQuote = pattern.starts_with('\'');
        const std::string_view run = pattern.substr(0, isQuote ? 1 : pattern.find_first_not_of(pattern.front()));
        if (isQuote) quoted = !quoted;
        else text += quoted ? std::string(run) : Field(*this, run);
        pattern.remove_prefix(run.size());
    }
    return text;
}

}
