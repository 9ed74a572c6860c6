#include "client/emulation/PackagePromises.h"

#include <algorithm>
#include <iterator>

#include "client/data/GameDataTable.h"
#include "client/data/GrowthPackages.h"
#include "client/data/Levels.h"
#include "client/data/Quests.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/EventRecords.h"
#include "client/records/RewardInfo.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"

namespace game {

using enum PRODUCT_TYPE;

void sendMail(UserDataManagerStandalone& player, std::string title, std::vector<RewardInfo> rewards) {
    std::vector<Shared<RewardInfo>> list;
    for (auto& reward : rewards)
        if (reward.reward != REWARD_TYPE::NONE) list.push_back(make<RewardInfo>(reward));
    player.Receive(UserDataManagerStandalone::CreateMail(std::move(title), "", list));
}

int grownCrystals(PRODUCT_TYPE type, int level) {
    return GetGrowthPackageRewardAmount(GetConvertAchieveLevel(level, type), type);
}

void sendLevelGift(UserDataManagerStandalone& player) {
    const int level = player.userinfo->level;
    const auto row = GameDataTable::Instance().GetUserExpData(level);
    if (!row->HasGift()) return;
    sendMail(player, localized("Text_Mail_Level", level),
             {{row->reward_0_type, row->reward_0_value_0, row->reward_0_value_1}});
}

void sendGrowthGifts(UserDataManagerStandalone& player, int before) {
    for (PRODUCT_TYPE type : {PACKAGE_GROWTH, PACKAGE_GROWTH2, PACKAGE_GROWTH3, PACKAGE_GROWTH4}) {
        const auto* bought = player.limitedGoodsInformation.find(type);
        const int crystals = grownCrystals(type, player.userinfo->level) - grownCrystals(type, before);
        if (bought && (*bought)->buy_count >= 1 && crystals > 0)
            sendMail(player, "Text_Mail_Purchase", {{REWARD_TYPE::CASH, std::to_string(crystals)}});
    }
}

// Returns the gift that belongs to a text key, since the table of attendance packages has only these keys.
static const RewardInfo& attendanceGift(const std::string& text) {
    using enum REWARD_TYPE;
    static const std::pair<const char*, RewardInfo> gifts[] = {{"Text_AttendancePackage_Key", {KEY, "30"}},
                                                               {"Text_AttendancePackage_Gold", {GOLD, "10000"}},
                                                               {"Text_AttendancePackage_Dumpling",
                                                                {HERO, "801500", "3"}},
                                                               {"Text_AttendancePackage_Crystal", {CASH, "100"}},
                                                               {"Text_AttendancePackage_Invitation",
                                                                {NORMAL_SCROLL, "10"}},
                                                               {"Text_AttendancePackage_Scroll", {RARE_SCROLL, "3"}}};
    for (auto& [name, gift] : gifts)
        if (name == text) return gift;
    throw MissingKeyError(format("There is no gift \"{0}\"", text));
}

void sendAttendanceGifts(UserDataManagerStandalone& player) {
    for (auto& [type, status] : player.attendanceProductsInformation) {
        const auto gifts = GameDataTable::Instance().GetAttendancePackageDatas(type);
        // After the clock was set back, the next gift comes today.
        if (UserDataManagerStandalone::WasSetBack(status->last_receive_date))
            status->bonus_expire =
                UserDataManager::Today().addDays(static_cast<double>(std::ssize(gifts) - status->last_receive_level));
        const int daysLeft = (status->bonus_expire - UserDataManager::Today()).days(); // today included
        for (auto& next = status->last_receive_level; next < std::ssize(gifts) - std::max(daysLeft - 1, 0); next++) {
            sendMail(player, "Text_Mail_Attendance", {attendanceGift(gifts[static_cast<size_t>(next)]->TextKey)});
            status->last_receive_date = UserDataManager::Now();
        }
    }
}

const DailyBonus* dailyBonusOf(PRODUCT_TYPE type) {
    static constexpr DailyBonus bonuses[] = {{MONTHLY, 30, REWARD_TYPE::CASH, 25},
                                             {MONTHLY_2, 30, REWARD_TYPE::CASH, 55},
                                             {MONTHLYKEY, 15, REWARD_TYPE::KEY, 60}};
    const auto* bonus = std::ranges::find(bonuses, type, &DailyBonus::type);
    return bonus == std::end(bonuses) ? nullptr : bonus;
}

void sendMissedBonuses(UserDataManagerStandalone& player) {
    for (auto& [type, state] : player.dailyBonusInformation) {
        const DailyBonus& bonus = *dailyBonusOf(type);
        int& received = state->last_receive_level;
        // Today counts as left, even if the player has already received the bonus of today.
        const int daysLeft = bonus.days - received + state->BONUS_RECIEVED();
        if (state->BONUS_REMAIN_DAY() > daysLeft) // the clock was set back
            state->bonus_expire = UserDataManager::Today().addDays(daysLeft);
        for (const int over = bonus.days - std::max(state->BONUS_REMAIN_DAY(), 0); received < over; received++)
            sendMail(player, "Text_Mail_Attendance", {{bonus.kind, std::to_string(bonus.amount)}});
    }
}

} // namespace game
