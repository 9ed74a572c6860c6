/*
 * Checks dates and time spans: their parts, reading and writing text, arithmetic and the clock.
 * Both types count ticks of 100 nanoseconds, and a date counts them from the first day of year 1.
 * They treat overflow differently: a date outside its range throws RangeError, while a span stops
 * at its smallest or largest value. The tables use the text of a case as the message on failure.
 */
#include "engine/base/DateTime.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <ctime>
#include <thread>

#include "engine/base/Error.h"

namespace engine {

TEST(DateTime, SplitsIntoParts) {
    // The dates probe the leap year rule. 1900 has no February 29, so March 1 is day 31 + 28 + 1 =
    // 60; in 2016 February 29 is day 60 itself; 2000 is a leap year, so its last day is 366. The
    // ticks of max() end one tick before the year 10000, though its text shows whole seconds.
    struct {
        DateTime date;
        int64_t ticks;
        Weekday weekday;
        int dayOfYear;
        const char* text;
    } cases[] = {
        {DateTime::min(), 0, Weekday::Monday, 1, "01/01/0001 00:00:00"},
        {DateTime(1900, 3, 1), 599317056000000000, Weekday::Thursday, 60, "03/01/1900 00:00:00"},
        {DateTime(1970, 1, 1), 621355968000000000, Weekday::Thursday, 1, "01/01/1970 00:00:00"},
        {DateTime(2016, 2, 29, 23, 59, 58), 635923871980000000, Weekday::Monday, 60, "02/29/2016 23:59:58"},
        {DateTime(2000, 12, 31), 631138176000000000, Weekday::Sunday, 366, "12/31/2000 00:00:00"},
        {DateTime::max(), 3155378975999999999, Weekday::Friday, 365, "12/31/9999 23:59:59"},
    };
    for (auto& c : cases) {
        EXPECT_EQ(c.date.ticks(), c.ticks) << c.text;
        EXPECT_EQ(c.date.weekday(), c.weekday) << c.text;
        EXPECT_EQ(c.date.dayOfYear(), c.dayOfYear) << c.text;
        EXPECT_EQ(c.date.text(), c.text);
        // Day and time of day together must give back the date to the last tick.
        EXPECT_EQ(c.date.date() + c.date.timeOfDay(), c.date);
    }
    EXPECT_EQ(DateTime(2016, 2, 3, 4, 5, 6).text("yyyy-MM-dd_HH.mm.ss yy"), "2016-02-03_04.05.06 16");
    EXPECT_THROW(DateTime(2015, 2, 29), RangeError);
    EXPECT_THROW(DateTime(2015, 13, 1), RangeError);
    // 257 is 1 when cut to a byte, so the range has to be checked on the full number.
    EXPECT_THROW(DateTime(2015, 1, 257), RangeError);
    EXPECT_THROW(DateTime(-1), RangeError);
}

TEST(DateTime, ReadsText) {
    const DateTime day(2016, 2, 9), moment(2016, 2, 9, 14, 5, 6);
    // A zone such as +09:00 or -0530 is accepted but not applied: the clock time stays as written.
    // Fractions keep seven digits, so .123456789 gives 1234567 ticks, and the rest is dropped.
    // One-digit months and days and surrounding blanks are allowed, but the year needs four
    // digits, and a time needs at least hours and minutes.
    struct {
        const char* text;
        std::optional<DateTime> expected;
    } cases[] = {
        {"2016-02-09", day},
        {"2016-2-9", day},
        {"02/09/2016", day},
        {" 2/9/2016 ", day},
        {"2016-02-09 14:05", moment.addSeconds(-6)},
        {"2016-02-09 14:05:06", moment},
        {"2016-02-09  4:05:06", moment.addHours(-10)},
        {"2016-02-09T14:05:06Z", moment},
        {"2016-02-09T14:05:06.5", moment.addSeconds(0.5)},
        {"2016-02-09T14:05:06.123456789+09:00", moment + TimeSpan(1234567)},
        {"2016-02-09 14:05:06 -0530", moment},
        {"2016-02-09 14:05:06+09", moment},
        {"02/09/2016 14:05:06", moment},
        {"0001-01-01T00:00:00", DateTime::min()},
        {"9999-12-31 23:59:59.9999999", DateTime::max()},
        {"", {}},
        {"0000-00-00 00:00:00", {}},
        {"2016-02-30", {}},
        {"2016-13-01", {}},
        {"16-02-09", {}},
        {"2/9/16", {}},
        {"2016/02", {}},
        {"2016-02-09x", {}},
        {"2016-02-09 ", day},
        {"2016-02-09T", {}},
        {"2016-02-09 14", {}},
        {"2016-02-09 24:00:00", {}},
        {"2016-02-09 14:05:60", {}},
        {"2016-02-09 14:05:06.", {}},
        {"2016-02-09 14:05:06 PM", {}},
        {"2016-02-091", {}},
        {"02/09/20161", {}},
        {"tomorrow", {}},
    };
    for (auto& c : cases) {
        EXPECT_EQ(DateTime::tryParse(c.text), c.expected) << c.text;
        // Both functions must refuse the same texts, one with an empty result and the other with
        // an exception.
        if (!c.expected) EXPECT_THROW(DateTime::parse(c.text), FormatError) << c.text;
    }
}

TEST(DateTime, AddsAndSubtracts) {
    const DateTime start(2016, 1, 31, 12);
    // addMonths() moves to the last day of a shorter month: January 31 plus one month is February
    // 29, and minus two months is November 30. The last row adds nearly the whole range as a
    // double and must still hit the exact second.
    struct {
        DateTime result, expected;
    } cases[] = {
        {start.addMonths(1), DateTime(2016, 2, 29, 12)},
        {start.addMonths(-2), DateTime(2015, 11, 30, 12)},
        {start.addMonths(12), DateTime(2017, 1, 31, 12)},
        {start.addDays(-31), DateTime(2015, 12, 31, 12)},
        {start.addHours(12.5), DateTime(2016, 2, 1, 0, 30)},
        {start.addMinutes(-1), DateTime(2016, 1, 31, 11, 59)},
        {start.addSeconds(1.0000001), start + TimeSpan(10000001)},
        {DateTime::min().addSeconds(315537897599.0), DateTime(9999, 12, 31, 23, 59, 59)},
    };
    for (auto& c : cases) EXPECT_EQ(c.result, c.expected) << c.result.text();
    EXPECT_THROW(DateTime::min().addSeconds(-1), RangeError);
    EXPECT_THROW(DateTime::max().addSeconds(1), RangeError);
    // The tick count for this would not fit into 64 bits, so the size has to be checked before the
    // conversion.
    EXPECT_THROW(start.addDays(1e300), RangeError);
    EXPECT_THROW(start.addMonths(INT_MAX), RangeError);
    // The smallest 64-bit number has no positive counterpart, so the subtraction must not simply
    // negate the span.
    EXPECT_THROW(start - TimeSpan::min(), RangeError);
}

TEST(TimeSpan, RoundsPartsTowardZero) {
    // The difference is minus 2 days, 5 hours, 6 minutes and 7 seconds, so every part is negative.
    // Rounding down would give -3 days.
    TimeSpan span = DateTime(2016, 1, 1) - DateTime(2016, 1, 3, 5, 6, 7);
    EXPECT_EQ(span.days(), -2);
    EXPECT_EQ(span.hours(), -5);
    EXPECT_EQ(span.minutes(), -6);
    EXPECT_EQ(span.seconds(), -7);
    // 2 * 24 + 5 = 53 hours, and 6 * 60 + 7 = 367 seconds.
    EXPECT_DOUBLE_EQ((-span).totalHours(), 53 + 367 / 3600.0);
    EXPECT_EQ(TimeSpan::seconds(1.25).milliseconds(), 250);
    EXPECT_EQ(TimeSpan::min() - TimeSpan(1), TimeSpan::min());
    // Negating the minimum gives the maximum, as the exact result would be one too large, and
    // adding a tick keeps it there.
    EXPECT_EQ(-TimeSpan::min() + TimeSpan(1), TimeSpan(INT64_MAX));
    EXPECT_EQ(TimeSpan::days(1e300), TimeSpan(INT64_MAX));
    EXPECT_EQ(TimeSpan::min().days(), -10675199);
}

TEST(DateTime, ReadsTheClock) {
    DateTime::startClock({});
    // In TZ the sign is reversed: -09:30 means nine and a half hours ahead of UTC. tzset() makes
    // the C library read the variable again.
    setenv("TZ", "Test-09:30", 1);
    tzset();
    TimeSpan difference = DateTime::localNow() - DateTime::utcNow();
    EXPECT_NEAR(difference.totalHours(), 9.5, 0.01);
    unsetenv("TZ");
    tzset();
    auto seconds = (DateTime::utcNow() - DateTime(1970, 1, 1)).totalSeconds();
    EXPECT_NEAR(seconds, static_cast<double>(std::time(nullptr)), 2);

    const DateTime held(2016, 5, 5);
    DateTime::setClock(held);
    // A clock that has been set stands still until it is advanced, and gives the same time as
    // local and as UTC.
    DateTime::advanceClock(TimeSpan::hours(1));
    EXPECT_EQ(DateTime::localNow(), held.addHours(1));
    EXPECT_EQ(DateTime::utcNow(), held.addHours(1));
    DateTime::setClock({});
    EXPECT_GT(DateTime::utcNow(), DateTime(2020, 1, 1));

    // This clock runs on from the given date. Setting another time covers it for a while, and the
    // empty value returns to the running clock at 2016, not to the time of the system.
    DateTime::startClock(held);
    DateTime::setClock(DateTime(2020, 1, 1));
    DateTime::setClock({});
    const DateTime before = DateTime::localNow();
    EXPECT_NEAR((before - held).totalSeconds(), 0, 5);
    // Gives the clock time to move on, so that the next reading must be later.
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    EXPECT_GT(DateTime::localNow(), before);
}

} // namespace engine
