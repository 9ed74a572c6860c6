#include "client/model/UtilTime.h"
#include "client/data/Shop.h"
#include "client/data/TableFaults.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/store/Json.h"
#include "engine/widgets/Localization.h"

namespace game {

struct DateTimeStorageInfo {
    DateTime Date;
};
RECORD(DateTimeStorageInfo) { FIELDS(Date); }

namespace UtilFunctions {

using enum TimeUnit;

static constexpr struct {
    const char *form, *name;
    int64_t length; // in milliseconds
} units[] = {{"Text_Days", "days", 86'400'000},
             {"Text_Hours", "hours", 3'600'000},
             {"Text_Minutes", "minutes", 60'000},
             {"Text_Seconds", "seconds", 1'000}};

std::string CountOfTime(TimeUnit unit, int64_t number) {
    const auto& texts = units[static_cast<size_t>(unit)];
    return localized(texts.form, number, localized(texts.name, number));
}

std::string ShortCountOfTime(TimeUnit unit, int64_t number) { return replaced(CountOfTime(unit, number), " ", ""); }

std::string JoinTimes(const std::string& first, const std::string& second) {
    return localized("Text_TimeParts", first, second); // Chinese has no blank between the parts
}

// Returns the largest unit only: "3 hours".
std::string MakeTimeSpanStringOnly(TimeSpan span) {
    if (span.days() >= 1) return CountOfTime(Days, span.days());
    if (span.hours() >= 1) return CountOfTime(Hours, span.hours());
    if (span.minutes() >= 1) return CountOfTime(Minutes, span.minutes());
    if (span.seconds() >= 1) return CountOfTime(Seconds, span.seconds());
    return {};
}

// Returns 0 for the minimum date, which stands for a date that the server has left out.
static TimeSpan ageOf(DateTime date) { return date == DateTime::min() ? TimeSpan() : UserDataManager::Now() - date; }

std::string MakeTimeSpanString(DateTime dateTime) {
    std::string text = MakeTimeSpanStringOnly(ageOf(dateTime));
    return text.empty() ? text : localized("Text_LastPlayTime", text);
}

static void append(std::string& text, const std::string& part) { text = text.empty() ? part : JoinTimes(text, part); }

// Returns the largest unit and the next smaller one.
std::string MakeBriefTimeSpanString(TimeSpan span) {
    const int64_t counts[] = {span.days(), span.hours(), span.minutes(), span.seconds()};
    std::string text;
    for (size_t i = 0; i < std::size(counts); i++) {
        const bool isSecond = !text.empty();
        if (counts[i] > 0) append(text, CountOfTime(static_cast<TimeUnit>(i), counts[i]));
        if (isSecond) break;
    }
    return text;
}

std::string MakeExactTimeSpanString(DateTime dateTime) {
    const TimeSpan span = ageOf(dateTime);
    std::string text;
    if (span.days() > 0) append(text, CountOfTime(Days, span.days()));
    if (span.hours() > 0) append(text, CountOfTime(Hours, span.hours()));
    if (span.minutes() > 0) append(text, CountOfTime(Minutes, span.minutes()));
    if (span.seconds() > 0 && span.days() == 0 && span.hours() == 0) append(text, CountOfTime(Seconds, span.seconds()));
    return text.empty() ? text : localized("Text_LastPlayTime", text);
}

std::string MakeRemainTimeStr(TimeSpan span) {
    std::string text;
    if (span.days() > 0) append(text, CountOfTime(Days, span.days()));
    if (span.hours() > 0) append(text, CountOfTime(Hours, span.hours()));
    else if (span.minutes() > 0) append(text, CountOfTime(Minutes, span.minutes()));
    return text.empty() ? text : localized("Text_GuildRaid_RemainTime", text);
}

std::string MakeRemainTimeStr(DateTime closeTime) { return MakeRemainTimeStr(closeTime - UserDataManager::Now()); }

std::string MakeRoughRemainTimeStr(TimeSpan span) {
    const std::string text = MakeTimeSpanStringOnly(span);
    return text.empty() ? text : localized("Text_GuildRaid_RemainTime", text);
}

std::string ConvertMsToHumanTime(int64_t time) {
    std::string text;
    for (auto& unit : units) {
        if (time >= unit.length) {
            const int64_t number = time / unit.length;
            text += std::to_string(number) + " " + localized(unit.name, number);
            if (unit.length > 1'000) text += " ";
        }
        time %= unit.length;
    }
    return text;
}

// ---- Stored dates, separate for each player ----

static std::string storageKey(const std::string& key) { return format("{0}_{1}", key, user().userinfo->pzguid); }

static std::optional<DateTime> storedDate(const std::string& key) {
    auto text = PlayerPrefsScript::GetString(storageKey(key));
    DateTimeStorageInfo stored;
    if (!text || !tryFromJson(*text, stored)) return std::nullopt;
    return stored.Date;
}

DateTime Endless() { return UserDataManager::Today().addDays(20 * 365); }
bool HasEnd(DateTime end) { return end.year() < UserDataManager::Now().year() + 10; }

bool IsNowBetween(DateTime start, DateTime end) {
    const DateTime now = UserDataManager::Now();
    return start <= now && now <= end;
}

void StoreNowDateTime(const std::string& key) {
    PlayerPrefsScript::SetString(storageKey(key), toJson(DateTimeStorageInfo{UserDataManager::Now()}));
}

void RemoveStoredDateTimeKey(const std::string& key) { PlayerPrefsScript::DeleteKey(storageKey(key)); }

bool CheckAnotherDay(const std::string& key) {
    auto date = storedDate(key);
    return !date || date->date() != UserDataManager::Today();
}

bool CheckAnotherMonth(const std::string& key) {
    auto date = storedDate(key);
    DateTime now = UserDataManager::Now();
    return !date || date->year() != now.year() || date->month() != now.month();
}

int DayOfWeek(DateTime date) { return (static_cast<int>(date.weekday()) + 6) % 7; }
DateTime WeekOf(DateTime date) { return date.date().addDays(-DayOfWeek(date)); }
int WeekNumber(DateTime date) { return (WeekOf(date) - DateTime(2001, 1, 1)).days() / 7; } // that day was a Monday

bool CheckAnotherWeek(const std::string& key) {
    auto date = storedDate(key);
    if (!date) return true;
    DateTime earlier = date->date(), later = UserDataManager::Now();
    if (later <= earlier) std::swap(earlier, later);
    return (later - earlier).days() >= 7 || DayOfWeek(later) < DayOfWeek(earlier);
}

// ---- When products are on sale: never if their dates are unreadable ----

bool CheckProductTime(const CProductData& product) {
    auto open = DateTime::tryParse(product.openDate), close = DateTime::tryParse(product.closeDate);
    if (!open || !close) {
        log::warning("Product {0} has no readable window of sale: \"{1}\" to \"{2}\"", product.id, product.openDate,
                     product.closeDate);
        return true;
    }
    return UserDataManager::Now() < *open || UserDataManager::Today() > *close;
}

static bool isOpenOn(const CProductData& product, DateTime date) {
    const int weekday = static_cast<int>(date.weekday());
    bool isOpen = false;
    for (auto& piece : split(product.openDay, '/')) {
        const int day = toIntOr(piece, -1);
        if (day < 0 || day > 6) TableFaults::tell(format("openday \"{0}\" is no list of weekdays such as 0/6", piece));
        isOpen |= day == weekday;
    }
    return isOpen;
}

bool CheckProductOpenDay(const CProductData& product) { return !isOpenOn(product, UserDataManager::Now()); }

std::string NextOpenDay(const CProductData& product) {
    DateTime day = UserDataManager::Today().addDays(1);
    if (isOpenOn(product, day)) return localized("Text_Tomorrow");
    for (int i = 0; i < 6 && !isOpenOn(product, day); i++) day = day.addDays(1);
    return localized(format("Text_OnWeekday_{0}", static_cast<int>(day.weekday())));
}

} // namespace UtilFunctions
} // namespace game
