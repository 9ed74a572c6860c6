#include "client/model/BattleBonus.h"

#include <algorithm>

#include "client/model/UserDataManager.h"
#include "client/records/EventRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Number.h"

namespace game {

// Returns the factor by which the present happy hour multiplies gold or experience; 1 outside of happy hours.
static double happyHour(const UserDataManager& player, double HotTimeInfo::* rate) {
    const auto& windows = player.hotTimeInfos;
    const auto present = std::ranges::find_if(windows, [](auto& window) { return window->IsHotTime(); });
    return present == windows.end() ? 1 : 1 + (**present).*rate;
}

static double blessing(const UserDataManager& player, WORLD_BUFF_TYPE type) {
    const auto& buffs = player.userinfo->world_buff;
    const auto* buff = buffs ? buffs->find(type) : nullptr;
    return !buff || (*buff)->EXPIRED() ? 1 : 1 + (*buff)->buff_val / 10000.0;
}

int raisedGold(const UserDataManager& player, int gold) {
    return roundToInt(gold * happyHour(player, &HotTimeInfo::GoldRate) * blessing(player, WORLD_BUFF_TYPE::GUILD_GOLD));
}

int raisedExp(const UserDataManager& player, int exp) {
    const int times = player.userinfo->EXP_BONUS_EXPIRED() ? 1 : 2;
    return roundToInt(exp * times * happyHour(player, &HotTimeInfo::ExpRate) *
                      blessing(player, WORLD_BUFF_TYPE::GUILD_EXP));
}

} // namespace game
