#include <algorithm>
#include <utility>

#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/records/ArenaRecords.h"
#include "client/records/EventRecords.h"
#include "client/records/FriendInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

// Members of records and tables that compare their dates with the server's clock.
namespace game {

int DailyBonusInfo::BONUS_REMAIN_DAY() const { return (bonus_expire.date() - UserDataManager::Today()).days(); }
bool DailyBonusInfo::BONUS_RECIEVED() const { return last_receive_date.date() == UserDataManager::Today(); }

bool SummonEventInformation::IsSummonEvent() const {
    return UtilFunctions::IsNowBetween(summonEventStartDate, summonEventEndDate);
}

bool SummonEventInformation::IsParticularSummonEvent() const {
    return UtilFunctions::IsNowBetween(particularSummonEventStartDate, particularSummonEventEndDate);
}

bool FriendInformation::CAN_USE() const { return nextFriendUsableDate <= UserDataManager::Now(); }

std::string FriendInformation::LastPlayTimeSpan() const { return UtilFunctions::MakeExactTimeSpanString(lastPlayTime); }

TimeSpan ArenaInfomation::RemainTime() const { return nextRefreshTime - UserDataManager::Now(); }
bool ArenaInfomation::IsRanker() const { return GameDataTable::Instance().IsInRank(grade, rank); }

bool MailInformation::EXPIRED() const { return ExpiredTS <= UserDataManager::Now(); }

bool BuffInfo::EXPIRED() const { return expire_date < UserDataManager::Now(); }

bool StageInfo::CLOSED() const { return closeDate != DateTime::min() && UserDataManager::Now() > closeDate; }

bool UserInfo::EXP_BONUS_EXPIRED() const { return exp_bonus_expire <= UserDataManager::Now(); }

TimeSpan UserInfo::EXP_REMAIN_TIME() const {
    return EXP_BONUS_EXPIRED() ? TimeSpan() : exp_bonus_expire - UserDataManager::Now();
}

bool GameDataTable::IsSellTime(const Row<CShopCostumeData>& data) const {
    if (!data) return true;
    auto open = DateTime::tryParse(data->openDate), close = DateTime::tryParse(data->closeDate);
    if (open && close) return *open <= UserDataManager::Today() && UserDataManager::Today() <= *close;
    log::warning("Costume {0} has no readable window of sale: \"{1}\" to \"{2}\"", data->id, data->openDate,
                 data->closeDate);
    return false;
}

bool GameDataTable::IsSellTime(int Id) const { return IsSellTime(GetShopCostumeData(Id)); }

int FestivalInformation::CurrnetDay() const { return (UserDataManager::Today() - myDate.date()).days() + 1; }

bool FestivalInformation::HAS_INSPECTION() const {
    const DateTime now = UserDataManager::Now();
    return startDate <= now && now < endDate;
}

std::string FestivalInformation::RemainTime() const {
    const TimeSpan left = std::max(endDate - UserDataManager::Now(), TimeSpan());
    const bool isRound = left.days() != 0 ? left.hours() == 0 : left.hours() != 0 && left.minutes() == 0;
    if (isRound) return UtilFunctions::MakeRoughRemainTimeStr(left);
    if (left.days() != 0) return localized("Text_Festival_LobbyRemain02", left.days(), left.hours(), left.minutes());
    if (left.hours() != 0) return localized("Text_Festival_LobbyRemain01", left.hours(), left.minutes());
    return localized("Text_Festival_LobbyRemain00", left.minutes());
}

std::string FestivalInformation::RemainTime2() const {
    // The festival may end while its screen is open.
    const TimeSpan left = std::max(endDate - UserDataManager::Now(), TimeSpan());
    return format("{0:D2}:{1:D2}:{2:D2}", left.days(), left.hours(), left.minutes());
}

// Reads a time such as "12:00:00" or "12:00". Returns midnight for an invalid text.
static TimeSpan timeOfDay(const std::string& text) {
    std::vector<int> parts;
    for (auto& part : split(text, ':')) {
        const auto number = tryInt64(trimmed(part));
        if (!number || *number < 0 || *number > (parts.empty() ? 23 : 59)) return {};
        parts.push_back(static_cast<int>(*number));
    }
    if (parts.size() < 2 || parts.size() > 3) return {};
    parts.resize(3);
    return TimeSpan::seconds(parts[0] * 3600 + parts[1] * 60 + parts[2]);
}

bool HotTimeInfo::IsHotTime() {
    if (!std::exchange(bSetTimeSpan, true)) {
        startTimeSpan = timeOfDay(startTime);
        endTimeSpan = timeOfDay(endTime);
    }
    const DateTime now = UserDataManager::Now();
    const TimeSpan time = TimeSpan::seconds(now.hour() * 3600 + now.minute() * 60 + now.second());
    return UtilFunctions::IsNowBetween(startDate, endDate) && startTimeSpan <= time && time <= endTimeSpan;
}

std::string HotTimeInfo::HotTimeStr() {
    const auto percent = [](double rate) { return roundToInt(static_cast<float>(rate) * 100); };
    if (hotTimeStr.empty())
        hotTimeStr = localized("Text_HotTime", percent(ExpRate), percent(GoldRate), startTimeSpan.hours(),
                               startTimeSpan.minutes(), endTimeSpan.hours(), endTimeSpan.minutes());
    return hotTimeStr;
}

bool AttendanceInformation::NEED_REFRESH() const { return last_login.date() != UserDataManager::Today(); }

} // namespace game
