// A date and a time of day, from the year 1 to 9999, with the device's calendar clock.
#pragma once
#include <chrono>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class DateTime {
public:
    // A time without a zone counts as local wherever a moment is needed.
    enum class Zone { Unspecified, Utc, Local };
    using Duration = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

    DateTime() = default; // 0001-01-01 00:00
    // None if there is no such date or time.
    static std::optional<DateTime> From(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                                        Zone zone = Zone::Unspecified);
    // Ticks are units of 100 nanoseconds since 0001-01-01.
    static std::optional<DateTime> FromTicks(std::int64_t ticks, Zone zone = Zone::Unspecified);
    static std::optional<DateTime> FromUnixSeconds(std::int64_t seconds);
    // ISO 8601: a date, with or without a time. "Z" gives UTC; a time with an offset becomes local time.
    static std::optional<DateTime> Parse(std::string_view text);

    static DateTime UtcNow();
    static DateTime Now();
    // For tests: the clock stands at this moment until it is set again; none lets it run.
    static void SetNow(std::optional<DateTime> moment);

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    int DayOfWeek() const; // Sunday is 0
    DateTime Date() const; // that day's midnight
    Zone Kind() const { return zone; }
    std::int64_t Ticks() const { return sinceYearOne.count(); }
    std::int64_t UnixSeconds() const;

    DateTime ToUtc() const;
    DateTime ToLocal() const;
    DateTime WithKind(Zone other) const { return {sinceYearOne, other}; } // the same clock reading
    // How far local time is ahead of UTC at this moment.
    std::chrono::minutes LocalOffset() const;

    // Results stop at the ends of the calendar. A day that the month lacks becomes its last.
    DateTime operator+(Duration duration) const;
    DateTime operator-(Duration duration) const { return *this + -duration; }
    DateTime AddSeconds(double seconds) const;
    DateTime AddDays(double days) const;
    DateTime AddMonths(int months) const;
    DateTime AddYears(int years) const;

    // UTC against local time compares moments; otherwise clock readings are compared.
    Duration operator-(const DateTime& other) const;
    bool operator==(const DateTime& other) const { return *this - other == Duration::zero(); }
    std::strong_ordering operator<=>(const DateTime& other) const { return (*this - other).count() <=> 0; }

    // "2024-05-01T13:00:00.25Z", with the local offset or nothing in place of "Z".
    std::string ToIso() const;
    // Runs of y, M, d, H, m, s and f are fields; what stands in single quotes is kept as it is.
    std::string ToString(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

private:
    DateTime(Duration sinceYearOne, Zone zone) : sinceYearOne(sinceYearOne), zone(zone) {}
    std::chrono::year_month_day Calendar() const;
    Duration TimeOfDay() const;

    Duration sinceYearOne{};
    Zone zone = Zone::Unspecified;
};

}
