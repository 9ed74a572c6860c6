#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A length of time in steps of 100 nanoseconds. The parts are cut toward zero, also of negative spans.
class TimeSpan {
public:
    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : ticks_(ticks) {}
    static TimeSpan seconds(double n);
    static TimeSpan minutes(double n);
    static TimeSpan hours(double n);
    static TimeSpan days(double n);
    static constexpr TimeSpan min() { return TimeSpan(INT64_MIN); }

    constexpr int64_t ticks() const { return ticks_; }
    int days() const;    // whole days
    int hours() const;   // what is left of them: -23 to 23
    int minutes() const; // -59 to 59
    int seconds() const;
    int milliseconds() const;
    double totalSeconds() const;
    double totalMinutes() const;
    double totalHours() const;
    double totalDays() const;

    constexpr auto operator<=>(const TimeSpan&) const = default;
    TimeSpan operator+(TimeSpan other) const; // sums hold at the limits
    TimeSpan operator-(TimeSpan other) const;
    TimeSpan operator-() const;

private:
    int64_t ticks_ = 0;
};

enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A calendar date and time of day without a zone, from the start of year 1 to the end of year 9999.
// The earliest value also means "absent". Results beyond the range raise a RangeError.
class DateTime {
public:
    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks) : ticks_(ticks) {
        if (ticks < 0 || ticks > LastTick) refuseTicks();
    }
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static constexpr DateTime min() { return DateTime(0); }
    static constexpr DateTime max() { return DateTime(LastTick); }
    static DateTime localNow(); // the device's wall clock, or what tests have set
    static DateTime utcNow();
    static void setClock(std::optional<DateTime> local); // for tests: both clocks stand still at this moment
    static void advanceClock(TimeSpan by);

    constexpr int64_t ticks() const { return ticks_; }
    int year() const;
    int month() const; // 1 to 12
    int day() const;   // 1 to 31
    int hour() const;
    int minute() const;
    int second() const;
    int dayOfYear() const;
    Weekday weekday() const;
    DateTime date() const; // midnight
    TimeSpan timeOfDay() const;

    DateTime addSeconds(double n) const;
    DateTime addMinutes(double n) const;
    DateTime addHours(double n) const;
    DateTime addDays(double n) const;
    DateTime addMonths(int n) const; // the 31st becomes the month's last day
    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const;
    constexpr TimeSpan operator-(DateTime other) const { return TimeSpan(ticks_ - other.ticks_); }
    constexpr auto operator<=>(const DateTime&) const = default;

    // Reads year-month-day and month/day/year, with a time of day or without, "T" or blank between, fractions of
    // a second, a trailing Z or zone offset; the zone is dropped. The same on every device.
    static DateTime parse(std::string_view text); // FormatError
    static std::optional<DateTime> tryParse(std::string_view text);
    std::string text() const; // "MM/dd/yyyy HH:mm:ss"
    std::string text(std::string_view form) const; // yyyy yy MM dd HH mm ss in any arrangement

private:
    static constexpr int64_t LastTick = 3155378975999999999;
    [[noreturn]] static void refuseTicks();

    int64_t ticks_ = 0;
};

} // namespace engine
