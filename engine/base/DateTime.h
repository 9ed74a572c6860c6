#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A length of time in ticks of 100 nanoseconds. It can be negative: -90 minutes have hours() -1 and minutes() -30.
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
    int days() const; // whole days
    int hours() const; // hours that remain after the whole days, -23 to 23
    int minutes() const; // minutes that remain after the whole hours, -59 to 59
    int seconds() const;
    int milliseconds() const;
    double totalSeconds() const;
    double totalMinutes() const;
    double totalHours() const;
    double totalDays() const;

    constexpr auto operator<=>(const TimeSpan&) const = default;
    TimeSpan operator+(TimeSpan other) const; // a result out of range becomes the smallest or largest TimeSpan
    TimeSpan operator-(TimeSpan other) const;
    TimeSpan operator-() const;

private:
    int64_t ticks_ = 0;
};

enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A calendar date and time of day without a time zone, from the year 1 to the end of 9999. min() also means "no date".
// Results outside the range throw a RangeError.
class DateTime {
public:
    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks) : ticks_(ticks) {
        if (ticks < 0 || ticks > LastTick) refuseTicks();
    }
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static constexpr DateTime min() { return DateTime(0); }
    static constexpr DateTime max() { return DateTime(LastTick); }
    static DateTime localNow(); // in the system's time zone
    static DateTime utcNow();
    // Tests and tools can replace the system clock. localNow() and utcNow() then return the same time.
    static void startClock(std::optional<DateTime> at); // starts the clock at this time; null: uses the system clock
    // Stops the clock at this time. Null lets the clock run again.
    static void setClock(std::optional<DateTime> at);
    static void advanceClock(TimeSpan by);

    constexpr int64_t ticks() const { return ticks_; }
    int year() const;
    int month() const; // 1 to 12
    int day() const;
    int hour() const;
    int minute() const;
    int second() const;
    int dayOfYear() const;
    Weekday weekday() const;
    DateTime date() const; // this day at 0:00
    TimeSpan timeOfDay() const;

    DateTime addSeconds(double n) const;
    DateTime addMinutes(double n) const;
    DateTime addHours(double n) const;
    DateTime addDays(double n) const;
    DateTime addMonths(int n) const; // January 31 plus 1 month is the last day of February
    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const;
    constexpr TimeSpan operator-(DateTime other) const { return TimeSpan(ticks_ - other.ticks_); }
    constexpr auto operator<=>(const DateTime&) const = default;

    // Reads year-month-day or month/day/year, with or without a time of day after "T" or a blank. Fractions of a second
    // count, but a time zone is ignored. The result does not depend on the locale.
    static DateTime parse(std::string_view text); // throws FormatError
    static std::optional<DateTime> tryParse(std::string_view text);
    std::string text() const; // in the form "MM/dd/yyyy HH:mm:ss"
    std::string text(std::string_view pattern) const; // fills in yyyy, yy, MM, dd, HH, mm and ss

private:
    static constexpr int64_t LastTick = 3155378975999999999;
    [[noreturn]] static void refuseTicks();

    int64_t ticks_ = 0;
};

} // namespace engine
