/*
 * Represents dates and time spans as counts of ticks, with dates counted from 0001-01-01. Sums of
 * spans stop at the limits of int64_t instead of wrapping round. Calendar parts go through
 * std::chrono, whose days count from 1970, so DaysTo1970 is added or subtracted on the way. Both
 * ways to ask for the present time end in clockNow, which picks a stopped, a started or the
 * system's clock. Text is read by DateReader and written by replacing placeholders in a pattern.
 */
#include "engine/base/DateTime.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>

#include "engine/base/Error.h"
#include "engine/base/Text.h"

namespace engine {

// All in ticks of 100 nanoseconds.
constexpr int64_t Millisecond = 10'000, Second = 1000 * Millisecond, Minute = 60 * Second, Hour = 60 * Minute,
                  Day = 24 * Hour;
// 1969 years of 365 days and 477 leap days.
constexpr int64_t DaysTo1970 = 719162; // days from 0001-01-01 to 1970-01-01

// ---- TimeSpan ----

// Returns `n` times the unit. Whole units and the fraction are multiplied separately, since a double holds the ticks of
// at most 28 years exactly.
static TimeSpan spanOf(double n, int64_t unit) {
    if (std::isnan(n)) return TimeSpan();
    // Compared as doubles before the cast, because casting a double that does not fit into int64_t
    // is undefined. Infinities end here too.
    if (n * static_cast<double>(unit) >= 0x1p63) return TimeSpan(INT64_MAX);
    if (n * static_cast<double>(unit) <= -0x1p63) return TimeSpan::min();
    double whole = std::trunc(n);
    // For 1.5 seconds: 1 * 10,000,000 + 5,000,000 ticks.
    return TimeSpan(static_cast<int64_t>(whole) * unit + std::llround((n - whole) * static_cast<double>(unit)));
}

TimeSpan TimeSpan::seconds(double n) { return spanOf(n, Second); }
TimeSpan TimeSpan::minutes(double n) { return spanOf(n, Minute); }
TimeSpan TimeSpan::hours(double n) { return spanOf(n, Hour); }
TimeSpan TimeSpan::days(double n) { return spanOf(n, Day); }

// Division truncates towards zero, so the parts of a negative span are negative or 0: minus 90
// minutes has -1 hours and -30 minutes.
int TimeSpan::days() const { return static_cast<int>(ticks_ / Day); }
int TimeSpan::hours() const { return static_cast<int>(ticks_ / Hour % 24); }
int TimeSpan::minutes() const { return static_cast<int>(ticks_ / Minute % 60); }
int TimeSpan::seconds() const { return static_cast<int>(ticks_ / Second % 60); }
int TimeSpan::milliseconds() const { return static_cast<int>(ticks_ / Millisecond % 1000); }
double TimeSpan::totalSeconds() const { return static_cast<double>(ticks_) / Second; }
double TimeSpan::totalMinutes() const { return static_cast<double>(ticks_) / Minute; }
double TimeSpan::totalHours() const { return static_cast<double>(ticks_) / Hour; }
double TimeSpan::totalDays() const { return static_cast<double>(ticks_) / Day; }

TimeSpan TimeSpan::operator+(TimeSpan other) const {
    int64_t sum;
    // A sum overflows only if both numbers have the same sign, so the sign of one tells which
    // limit was passed.
    if (__builtin_add_overflow(ticks_, other.ticks_, &sum)) return TimeSpan(ticks_ < 0 ? INT64_MIN : INT64_MAX);
    return TimeSpan(sum);
}

TimeSpan TimeSpan::operator-(TimeSpan other) const {
    int64_t difference;
    // Here the signs differ, and the left one decides. 0 minus INT64_MIN also overflows, upwards.
    if (__builtin_sub_overflow(ticks_, other.ticks_, &difference)) return TimeSpan(ticks_ < 0 ? INT64_MIN : INT64_MAX);
    return TimeSpan(difference);
}

// INT64_MIN has no positive counterpart in int64_t.
TimeSpan TimeSpan::operator-() const { return TimeSpan(ticks_ == INT64_MIN ? INT64_MAX : -ticks_); }

// ---- The parts of a date ----

void DateTime::refuseTicks() { throw RangeError("A date must be between the years 1 and 9999"); }

static std::chrono::year_month_day calendarDay(int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days(ticks / Day - DaysTo1970));
}

static int64_t ticksOf(std::chrono::year_month_day day) {
    return (std::chrono::sys_days(day).time_since_epoch().count() + DaysTo1970) * Day;
}

static std::optional<DateTime> fromParts(int year, int month, int day, int hour, int minute, int second) {
    // Checked before std::chrono sees the numbers, since its month and day types hold only small
    // values and could turn a large number into a valid one.
    if (year < 1 || year > 9999 || month < 1 || month > 12 || day < 1 || day > 31) return std::nullopt;
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) return std::nullopt;
    auto date = std::chrono::year(year) / month / day;
    // Refuses days that the month lacks, such as 30 February.
    if (!date.ok()) return std::nullopt;
    return DateTime(ticksOf(date) + hour * Hour + minute * Minute + second * Second);
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    auto made = fromParts(year, month, day, hour, minute, second);
    if (!made) throw RangeError("There is no such date or time of day");
    *this = *made;
}

int DateTime::year() const { return static_cast<int>(calendarDay(ticks_).year()); }
int DateTime::month() const { return static_cast<int>(static_cast<unsigned>(calendarDay(ticks_).month())); }
int DateTime::day() const { return static_cast<int>(static_cast<unsigned>(calendarDay(ticks_).day())); }
int DateTime::hour() const { return timeOfDay().hours(); }
int DateTime::minute() const { return timeOfDay().minutes(); }
int DateTime::second() const { return timeOfDay().seconds(); }
int DateTime::dayOfYear() const { return (*this - DateTime(year(), 1, 1)).days() + 1; }
// 0001-01-01 was a Monday, so adding 1 gives Sunday the number 0. For 1970-01-01, 719163 % 7 is 4,
// a Thursday.
Weekday DateTime::weekday() const { return static_cast<Weekday>((ticks_ / Day + 1) % 7); }
DateTime DateTime::date() const { return DateTime(ticks_ - ticks_ % Day); }
TimeSpan DateTime::timeOfDay() const { return TimeSpan(ticks_ % Day); }

// ---- Date arithmetic ----

DateTime DateTime::addSeconds(double n) const { return *this + TimeSpan::seconds(n); }
DateTime DateTime::addMinutes(double n) const { return *this + TimeSpan::minutes(n); }
DateTime DateTime::addHours(double n) const { return *this + TimeSpan::hours(n); }
DateTime DateTime::addDays(double n) const { return *this + TimeSpan::days(n); }

DateTime DateTime::addMonths(int n) const {
    // Months since the start of year 0, so that a division by 12 gives the year back: January 2024
    // is 24288. The 64-bit type keeps a large n from overflowing.
    int64_t months = year() * int64_t{12} + month() - 1 + n;
    if (months < 12 || months >= 10000 * 12) refuseTicks();
    auto target = std::chrono::year(static_cast<int>(months / 12)) / static_cast<int>(months % 12 + 1);
    // A day that the target month lacks becomes its last day: 31 January plus one month is 28 or
    // 29 February.
    auto last = (target / std::chrono::last).day();
    return DateTime(ticksOf(target / std::min(last, calendarDay(ticks_).day()))) + timeOfDay();
}

// The sum is made as a TimeSpan, which stops at the limit, so a huge span cannot wrap round to a
// plausible date.
DateTime DateTime::operator+(TimeSpan span) const { return DateTime((TimeSpan(ticks_) + span).ticks()); }
DateTime DateTime::operator-(TimeSpan span) const { return DateTime((TimeSpan(ticks_) - span).ticks()); }

// ---- The clock. Any thread can read the time, so its variables are atomic ----

using Ticks = std::chrono::duration<int64_t, std::ratio<1, Second>>;
// Marks that no start date is set. A smaller mark such as -1 would not do, because a start date
// minus the steady clock can be negative.
constexpr int64_t SystemClock = INT64_MIN;
// After startClock: the date, in ticks, at which std::chrono::steady_clock was 0. Otherwise `SystemClock`.
static std::atomic<int64_t> steadyZero = SystemClock;
static std::atomic<int64_t> stoppedAt = -1; // ticks of the stopped clock; negative while the clock runs
// Ticks added to whichever clock is in use, until setClock or startClock sets them to 0.
static std::atomic<int64_t> ahead = 0;

static int64_t steadyTicks() {
    return std::chrono::duration_cast<Ticks>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// A stopped clock goes before a started one, and that before the system's. `local` matters only
// for the system's clock; the other two give the same date for local time and UTC.
static DateTime clockNow(bool local) {
    if (stoppedAt >= 0) return DateTime(stoppedAt) + TimeSpan(ahead);
    if (steadyZero != SystemClock) return DateTime(steadyZero + steadyTicks()) + TimeSpan(ahead);
    auto now = std::chrono::system_clock::now();
    int64_t ticks = std::chrono::duration_cast<Ticks>(now.time_since_epoch()).count();
    if (local) {
        std::time_t seconds = std::chrono::system_clock::to_time_t(now);
        std::tm parts{};
        // Writes to a variable of the caller, so threads do not share a buffer as with localtime.
        localtime_r(&seconds, &parts);
        // The offset is in seconds east of UTC and includes daylight saving time.
        ticks += parts.tm_gmtoff * Second;
    }
    return DateTime(DaysTo1970 * Day + ticks) + TimeSpan(ahead);
}

DateTime DateTime::localNow() { return clockNow(true); }
DateTime DateTime::utcNow() { return clockNow(false); }

void DateTime::startClock(std::optional<DateTime> at) {
    // Stores the difference, so that clockNow only has to add the steady clock: a start at 10,000
    // when that clock reads 500 stores 9,500, and at 700 the time is 10,200. Later changes to the
    // system's clock have no effect.
    steadyZero = at ? at->ticks() - steadyTicks() : SystemClock;
    // Also ends a stop and drops any advance.
    setClock({});
}

void DateTime::setClock(std::optional<DateTime> at) {
    stoppedAt = at ? at->ticks() : -1;
    ahead = 0;
}

void DateTime::advanceClock(TimeSpan by) { ahead += by.ticks(); }

// ---- Dates as text ----

class DateReader {
public:
    explicit DateReader(std::string_view text) : rest(text) {}

    // Reads from the front; each helper removes what it has used from `rest`. Takes year-month-day
    // or month/day/year, then optionally a time with seconds, fraction and zone. A missing number
    // only sets `failed`, which is checked at the end.
    std::optional<DateTime> read() {
        int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
        int64_t fraction = 0;
        size_t start = rest.size();
        // The year or the month; the separator after it decides. With neither separator, the month
        // stays 0 and fromParts refuses the date.
        int first = number(4);
        if (take('-')) {
            // Four digits and the dash just taken.
            if (start - rest.size() != 5) return std::nullopt; // the year must have four digits
            year = first;
            month = number(2);
            if (!take('-')) return std::nullopt;
            day = number(2);
        } else if (take('/')) {
            month = first;
            day = number(2);
            if (!take('/')) return std::nullopt;
            start = rest.size();
            year = number(4);
            if (start - rest.size() != 4) return std::nullopt;
        }
        if (!rest.empty()) {
            if (!take('T') && !take(' ')) return std::nullopt;
            while (take(' ')) {}
            hour = number(2);
            if (!take(':')) return std::nullopt;
            minute = number(2);
            if (take(':')) {
                second = number(2);
                if (take('.')) fraction = fractionOfSecond();
            }
            skipZone();
        }
        // Text left over after the date makes the whole input invalid.
        if (failed || !rest.empty()) return std::nullopt;
        auto made = fromParts(year, month, day, hour, minute, second);
        return made ? std::optional(*made + TimeSpan(fraction)) : std::nullopt;
    }

private:
    bool atDigit() const { return !rest.empty() && rest[0] >= '0' && rest[0] <= '9'; }
    // Needs a digit at the front, so callers ask atDigit first.
    int digit() {
        int value = rest[0] - '0';
        rest.remove_prefix(1);
        return value;
    }
    // Takes one to maxDigits digits. Further digits stay in `rest`, where the next expected
    // separator fails on them.
    int number(int maxDigits) {
        if (!atDigit()) failed = true;
        int value = 0;
        while (maxDigits-- > 0 && atDigit()) value = value * 10 + digit();
        return value;
    }
    int64_t fractionOfSecond() {
        if (!atDigit()) failed = true;
        int64_t ticks = 0;
        // ".25" gives 2 * 1,000,000 + 5 * 100,000 ticks. After seven digits `worth` is 0, so
        // further digits are read but add nothing.
        for (int64_t worth = Second / 10; atDigit(); worth /= 10) ticks += digit() * worth;
        return ticks;
    }
    // Checks the form of the zone but does not apply it: "12:00+09:00" is read as 12:00.
    void skipZone() {
        while (take(' ')) {}
        if (take('Z') || rest.empty()) return;
        if (!take('+') && !take('-')) failed = true;
        number(2);
        // Accepts "+09:00", "+0900" and "+09".
        if (take(':') || atDigit()) number(2);
    }
    bool take(char c) {
        if (!rest.starts_with(c)) return false;
        rest.remove_prefix(1);
        return true;
    }

    std::string_view rest;
    bool failed = false;
};

std::optional<DateTime> DateTime::tryParse(std::string_view text) { return DateReader(trimmed(text)).read(); }

DateTime DateTime::parse(std::string_view text) {
    if (auto date = tryParse(text)) return *date;
    throw FormatError("\"" + std::string(text) + "\" is not a date");
}

std::string DateTime::text() const { return text("MM/dd/yyyy HH:mm:ss"); }

std::string DateTime::text(std::string_view pattern) const {
    const auto date = calendarDay(ticks_);
    const int fullYear = static_cast<int>(date.year());
    const struct {
        std::string_view placeholder;
        int value;
    } parts[] = {
        {"yyyy", fullYear},
        {"yy", fullYear % 100},
        {"MM", static_cast<int>(static_cast<unsigned>(date.month()))},
        {"dd", static_cast<int>(static_cast<unsigned>(date.day()))},
        {"HH", hour()},
        {"mm", minute()},
        {"ss", second()},
    };
    std::string result;
    while (!pattern.empty()) {
        // The first match wins, so "yyyy" must stand before "yy" in the table. Case matters: "MM"
        // is the month, "mm" the minute.
        auto part = std::ranges::find_if(parts, [&](auto& each) { return pattern.starts_with(each.placeholder); });
        if (part == std::end(parts)) {
            result += pattern[0];
            pattern.remove_prefix(1);
            continue;
        }
        std::string digits = std::to_string(part->value);
        // Pads with zeros, as in "07" or "0033". The subtraction cannot go below 0, since years
        // have at most four digits and the other values at most two.
        result.append(part->placeholder.size() - digits.size(), '0');
        result += digits;
        pattern.remove_prefix(part->placeholder.size());
    }
    return result;
}

} // namespace engine
