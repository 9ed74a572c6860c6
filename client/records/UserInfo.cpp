#include "client/records/UserInfo.h"

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Levels.h"
#include "client/records/GuildInfo.h"
#include "engine/core/Class.h"

namespace game {

int UserInfo::maxExp() const { return GameDataTable::Instance().GetUserExpData(level)->NeedExp; }
int UserInfo::maxKey() const { return GameDataTable::Instance().GetUserExpData(level)->MaxKeyValue; }

int UserInfo::HERO_SLOTS() const { return Constants::HeroSlots(heroSlotBuyCount); }
int UserInfo::ITEM_SLOTS() const { return Constants::ItemSlots(itemSlotBuyCount); }
int UserInfo::STORE_SLOTS() const {
    return storeSlotBuyCount == 0 ? Constants::STORE_DEFAULT_UNLOCKED_PACKAGE_COUNT : storeSlotBuyCount + 1;
}

REWARD_GRADE UserInfo::MILEAGE_GRADE() const {
    auto& tables = GameDataTable::Instance();
    for (auto grade : {REWARD_GRADE::LEGEND, REWARD_GRADE::HERO, REWARD_GRADE::RARE})
        if (MileagePoint >= tables.GetMileageGradeCost(grade)) return grade;
    return REWARD_GRADE::NONE;
}

RECORD(BuffInfo) { FIELDS(buff_type, buff_val, expire_date); }
RECORD(UserInfo) {
    FIELDS(username, pzguid, leaderHeroID, kId, GuestMode, level, exp, gold, cash, friendshipScore, honor, soulcoin,
           adventCost, dungeonCost, arenaCost, goldenticket, soulDungeonCost, heroSlotBuyCount, itemSlotBuyCount,
           storeSlotBuyCount, grinderSlotBuyCount, runeSlotBuyCount, guerillaCost, guildId, guildName, guildEmblem,
           guildPoint, guildWarOpponent, myGuildWarTodayAttackCount, lastUpdatedGuildInfo, nidToken, dungeonUpdateTS,
           arenaUpdateTS, adventUpdateTS, exp_bonus_expire, world_buff, MileagePoint, currencies, currencyUpdateTS);
}
RECORD(StageInfo) {
    FIELDS(clear, clearTS, lastPlayTime, bestPlayTime, useRankMode, useUserForum, openDate, closeDate, bNewStage);
}
RECORD(LobbyNewInfo) {
    FIELDS(guildArena, guildRaid, guildAttendance, guildAttendanceReward, guildContributionReward, towerReset,
           culvertReset, arenaReward);
}
RECORD(ServerLockInfo) {
    FIELDS(bGrinder, bGuildRaid, bGuildWar, bOffNewForIOS, bTranscendence, bUserLevelUpReward, bCostumeShop, bURLLink);
}

} // namespace game
