#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/model/UserDataManager.h"
#include "client/records/EventRecords.h"
#include "client/records/FriendInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"

// Members of records and tables that compare their dates with the server's clock.
namespace game {

int DailyBonusInfo::BONUS_REMAIN_DAY() const { return (bonus_expire.date() - UserDataManager::Today()).days(); }
bool DailyBonusInfo::BONUS_RECIEVED() const { return last_receive_date.date() == UserDataManager::Today(); }

static bool isBetween(DateTime start, DateTime end) {
    DateTime now = UserDataManager::Now();
    return start <= now && now <= end;
}

bool SummonEventInformation::IsSummonEvent() const { return isBetween(summonEventStartDate, summonEventEndDate); }

bool SummonEventInformation::IsParticularSummonEvent() const {
    return isBetween(particularSummonEventStartDate, particularSummonEventEndDate);
}

bool FriendInformation::CAN_USE() const { return nextFriendUsableDate <= UserDataManager::Now(); }

bool MailInformation::EXPIRED() const { return ExpiredTS <= UserDataManager::Now(); }

bool BuffInfo::EXPIRED() const { return expire_date < UserDataManager::Now(); }

bool StageInfo::CLOSED() const { return UserDataManager::Now() > closeDate; }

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

bool FestivalInformation::HAS_INSPECTION() const {
    const DateTime now = UserDataManager::Now();
    return startDate <= now && now < endDate;
}

std::string FestivalInformation::RemainTime() const {
    const TimeSpan left = endDate - UserDataManager::Now();
    if (left.days() != 0) return localized("Text_Festival_LobbyRemain02", left.days(), left.hours(), left.minutes());
    if (left.hours() != 0) return localized("Text_Festival_LobbyRemain01", left.hours(), left.minutes());
    return localized("Text_Festival_LobbyRemain00", left.minutes());
}

bool AttendanceInformation::NEED_REFRESH() const { return last_login.date() != UserDataManager::Today(); }

} // namespace game
