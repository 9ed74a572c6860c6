// Members of UserDataManager for times: refilling currencies, maintenance, guild wars, and opening hours of dungeons.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"

namespace game {

DateTime UserDataManager::LAST_DUNGEON_COST_NEXT_UPDATE_TIME() const { return purseOf(*this, "KEY").next(); }
DateTime UserDataManager::LAST_ARENA_COST_NEXT_UPDATE_TIME() const { return purseOf(*this, "ARENA_KEY").next(); }
DateTime UserDataManager::LAST_ADVENT_COST_NEXT_UPDATE_TIME() const { return purseOf(*this, "ADVENT_KEY").next(); }

// Adds at most one unit to each currency in a call: the server's next answer brings the true count.
void UserDataManager::SimultedUpdateCosts() {
    for (const Purse& purse : allPurses(*this)) {
        // A full purse is left alone, and so is its time stamp.
        if (purse.isFull() || Now() < purse.next()) continue;
        purse.amount()++;
        // The stamp becomes the present and not the moment the unit was due, so a late call
        // carries no surplus time over.
        purse.since() = Now();
    }
}

// ---- Maintenance, guild war and world boss ----

static TimeSpan secondsOfDay(DateTime date) { // whole seconds since midnight
    return TimeSpan::hours(date.hour()) + TimeSpan::minutes(date.minute()) + TimeSpan::seconds(date.second());
}

static bool includesToday(const UserDataManager::Weekdays& days) {
    // Without a list of days the answer is no.
    return days &&
           std::find(days->begin(), days->end(), static_cast<int>(UserDataManager::Now().weekday())) != days->end();
}

// Returns the time until today's phase ends. The phase begins daily at the time of `start`, and lasts `end - start`.
static TimeSpan restOfPhase(DateTime start, DateTime end) {
    // For a start at 9:00, an end at 21:00 the same day and a present time of 20:00 this gives 9 +
    // 12 - 20 = 1 hour. After the end the result is negative, which isInPhase relies on.
    return secondsOfDay(start) + (end - start) - secondsOfDay(UserDataManager::Now());
}
static bool isInPhase(DateTime start, DateTime end) {
    // The first second belongs to the phase, the moment of its end does not.
    return secondsOfDay(start) <= secondsOfDay(UserDataManager::Now()) && restOfPhase(start, end) > TimeSpan();
}

bool UserDataManager::IS_GUILD_CONTRIB_INSPECTION() const {
    return UtilFunctions::IsNowBetween(guildContribInspectionStartDate, guildContribInspectionEndDate);
}
// Takes only the time of day from both dates, since the list of weekdays chooses the day. Both
// ends count as inspection.
bool UserDataManager::IS_GUILD_RAID_INSPECTION() const {
    TimeSpan now = secondsOfDay(Now());
    return includesToday(guildRaidInspectionDay) && secondsOfDay(guildRaidInspectionStartDate) <= now &&
           now <= secondsOfDay(guildRaidInspectionEndDate);
}
bool UserDataManager::IS_WORLD_BOSS_INSPECTION() const {
    return includesToday(worldBossInspectionDay) &&
           UtilFunctions::IsNowBetween(worldBossInspectionStartDate, worldBossInspectionEndDate);
}

bool UserDataManager::IsGuildWarDefenceTime() const {
    return isInPhase(guildArenaSetPartyStartDate, guildArenaSetPartyEndDate);
}
bool UserDataManager::IsGuildWarOffenceTime() const {
    return isInPhase(guildArenaBattleStartDate, guildArenaBattleEndDate);
}
// Inspection is whatever lies outside the other two phases. The inspection dates play no part
// here; they serve only RemainingTimeForGuildArenaInspection.
bool UserDataManager::IS_GUILD_WAR_INSPECTION() const { return !IsGuildWarDefenceTime() && !IsGuildWarOffenceTime(); }
GuildWarOpenState UserDataManager::GuildWarOpenState() const {
    // Offence is asked first, so it wins should the two phases overlap.
    if (IsGuildWarOffenceTime()) return GuildWarOpenState::OffenceTime;
    return IsGuildWarDefenceTime() ? GuildWarOpenState::DefenceSettingTime : GuildWarOpenState::InspectionTime;
}
bool UserDataManager::IsGuildWarBattleDay() const { return includesToday(guildArenaBattleWeek); }

// Meaningful only during the phase, as for the two methods below: before the start it also
// includes the wait, and after the end it is negative.
TimeSpan UserDataManager::RemainingTimeForGuildArenaDefence() const {
    return restOfPhase(guildArenaSetPartyStartDate, guildArenaSetPartyEndDate);
}
TimeSpan UserDataManager::RemainingTimeForGuildArenaOffence() const {
    return restOfPhase(guildArenaBattleStartDate, guildArenaBattleEndDate);
}
TimeSpan UserDataManager::RemainingTimeForGuildArenaInspection() const {
    return restOfPhase(guildArenaInspectionStartDate, guildArenaInspectionEndDate);
}

static std::optional<DateTime> nextDayIn(const UserDataManager::Weekdays& days) {
    if (!days) return std::nullopt;
    // Starts with tomorrow and goes up to 7, so that a list holding only today's weekday gives the
    // same day next week. No list, or one without a matching day, gives none.
    for (int ahead = 1; ahead <= 7; ahead++) {
        DateTime day = UserDataManager::Today().addDays(ahead);
        if (std::find(days->begin(), days->end(), static_cast<int>(day.weekday())) != days->end()) return day;
    }
    return std::nullopt;
}
std::optional<DateTime> UserDataManager::NextBattleDay() const { return nextDayIn(guildArenaBattleWeek); }
std::optional<DateTime> UserDataManager::NextWorldBossDay() const { return nextDayIn(worldBossInspectionDay); }
TimeSpan UserDataManager::WORLD_BOOS_REMAIN() const {
    auto day = NextWorldBossDay();
    // Zero means that no day was found, so callers cannot tell it from a countdown that has just
    // run out.
    return day ? *day - Now() : TimeSpan();
}
bool UserDataManager::IS_WORLDBOSS() const {
    // The user's info must be loaded before this is asked.
    return userinfo->level >= Constants::WORLDBOSS_LIMITLEVEL && !IS_WORLD_BOSS_INSPECTION();
}

// ---- Timed dungeons, store and shop ----

static bool isOpen(const OrderedMap<WORLD_TYPE, DateTime>& closeTimes, WORLD_TYPE world) {
    auto* close = closeTimes.find(world);
    // A world without a closing time counts as closed, and so does one whose closing time is right
    // now.
    return close && UserDataManager::Now() < *close;
}
bool UserDataManager::IS_GUERILLA() const { return isOpen(dungeonCloseTimes, WORLD_TYPE::GUERILLA); }
bool UserDataManager::IS_HEROADVENT() const { return isOpen(dungeonCloseTimes, WORLD_TYPE::ADVENT); }

bool UserDataManager::IS_STOREREFRESH() {
    auto stored = PlayerPrefsScript::GetString("StoreRefreshDate");
    // Each call reads the stored text again and replaces refreshDate. A missing or unreadable date
    // leaves it empty, which the next line takes as due for a refresh.
    refreshDate = stored ? DateTime::tryParse(*stored) : std::nullopt;
    return !refreshDate || *refreshDate <= Now();
}

// Gives a number from 1 to 5 that moves on by one with each new calendar week since the login, and
// 1 while there is no shop info.
int UserDataManager::SoulStoneShopProperty() const {
    if (!soulStoneShopInfo) return 1;
    DateTime login = soulStoneShopInfo->loginTime;
    // Whole weeks alone would miss a week's turn that lies fewer than seven days back. From a
    // Friday to the Monday ten days later, 10 / 7 gives 1, and Monday coming before Friday in the
    // week adds 1, so 2 weeks have begun.
    int weeks = (Today() - login.date()).days() / 7 +
                (UtilFunctions::DayOfWeek(Now()) < UtilFunctions::DayOfWeek(login) ? 1 : 0);
    // The remainder 0 stands for 5: with propertyWeek 4, one week gives 5 % 5 = 0 and so 5, and
    // two weeks give 6 % 5 = 1.
    int property = (weeks + soulStoneShopInfo->propertyWeek) % 5;
    return property == 0 ? 5 : property;
}

} // namespace game
