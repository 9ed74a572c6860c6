#include "client/emulation/RuneLuck.h"

#include "client/data/Constants.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/Belongings.h"
#include "client/model/Money.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "engine/base/Random.h"

namespace game {

RuneLuck RuneLuck::Of(const Party& party) {
    CharacterSpecialRuneStatInfo sum;
    for (const int64_t id : party.GetPartySlotArr()) {
        const auto hero = ownHero(id); // null for lent heroes, whose runes help only their owners
        if (!hero) continue;
        const CharacterSpecialRuneStatInfo runes = hero->SPECIAL_RUNE_STAT();
        sum.KeyDropRate += runes.KeyDropRate;
        sum.CashDropRate += runes.CashDropRate;
        sum.ItemUpgradeRate += runes.ItemUpgradeRate;
    }
    return {sum.KeyDropRate / 100, sum.CashDropRate / 100, sum.ItemUpgradeRate / 100};
}

void RuneLuck::Improve(UserDataManagerStandalone& player, RewardInformation& finds) const {
    // A chance of 0 draws no random number, so that the following ones stay the same in tests with a fixed seed.
    const auto isLucky = [](float share) { return share > 0 && gameRandom().chance(share); };
    if (isLucky(key)) {
        finds.DUNGEON_COST_BY_RUNE++;
        give(player, REWARD_TYPE::KEY, 1);
    }
    if (isLucky(crystal)) {
        finds.CASH++;
        give(player, REWARD_TYPE::CASH, 1);
    }
    if (!finds.ITEM) return;
    for (auto& item : *finds.ITEM) {
        if (item->star_rate >= Constants::MAX_STARS || !isLucky(betterItem)) continue;
        const auto better = UserDataManagerStandalone::CreateItemNew(item->set_type, item->itemType, item->grade,
                                                                     item->star_rate + 1, item->level);
        better->id = item->id;
        better->bNewItem = item->bNewItem;
        *item = *better;
        if (!finds.ITEM_UPGRADE_BY_RUNE) finds.ITEM_UPGRADE_BY_RUNE.emplace();
        finds.ITEM_UPGRADE_BY_RUNE->push_back(item->id);
    }
}

} // namespace game
