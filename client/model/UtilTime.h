#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/DateTime.h"

namespace game {
struct CProductData;
}

// Times as texts, and checks for things that happen once a day, a week or a month.
namespace game::UtilFunctions {

enum class TimeUnit { Days, Hours, Minutes, Seconds };
std::string CountOfTime(TimeUnit unit, int64_t number); // "3 hours"
std::string ShortCountOfTime(TimeUnit unit, int64_t number); // "3hours"
std::string JoinTimes(const std::string& first, const std::string& second); // "3 hours 5 minutes"

std::string MakeTimeSpanString(DateTime dateTime); // "3 hours ago"; empty for the minimum date
std::string MakeExactTimeSpanString(DateTime dateTime); // "2 days 3 hours 5 minutes ago"
std::string MakeTimeSpanStringOnly(TimeSpan timeSpan);
std::string MakeBriefTimeSpanString(TimeSpan timeSpan); // "2 days 3 hours", "3 hours 5 minutes"
std::string MakeRemainTimeStr(TimeSpan remainTimeSpan);
std::string MakeRemainTimeStr(DateTime closeTime);
std::string MakeRoughRemainTimeStr(TimeSpan remainTimeSpan); // "2 days left"
std::string ConvertMsToHumanTime(int64_t time);

DateTime Endless(); // end date for things that never end
bool HasEnd(DateTime end); // false for Endless(): screens then show no remaining time

bool IsNowBetween(DateTime start, DateTime end); // both included
int DayOfWeek(DateTime date); // 0: Monday
DateTime WeekOf(DateTime date); // midnight of the Monday on or before `date`
int WeekNumber(DateTime date);  // number of weeks since 2001

void StoreNowDateTime(const std::string& key); // stores the present time for `key`, separately for each player
bool CheckAnotherDay(const std::string& key);  // true: the stored date is not today, or there is none
bool CheckAnotherWeek(const std::string& key); // weeks begin on Monday
bool CheckAnotherMonth(const std::string& key);
void RemoveStoredDateTimeKey(const std::string& key);

bool CheckProductTime(const CProductData& productData);    // true if the product is NOT on sale now
bool CheckProductOpenDay(const CProductData& productData); // true if the product is NOT sold on today's weekday
std::string NextOpenDay(const CProductData& productData);  // next day of sale after today: "tomorrow", "on Saturday"

} // namespace game::UtilFunctions
