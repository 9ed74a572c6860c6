/*
 * Works out what follows from the user's stored values: limits for the level, the reward grade
 * that the mileage reaches, and whether buffs, stages and the experience bonus have run out.
 * Limits and costs come from GameDataTable, and the present time from UserDataManager::Now(), so
 * the answers change without any change to the records. The RECORD blocks at the end list the
 * fields of each record.
 */
#include "client/model/UserInfo.h"

#include "client/data/GameDataTable.h"
#include "client/data/Levels.h"
#include "client/model/UserDataManager.h"

namespace game {

// Still valid at the exact moment of expire_date, unlike the experience bonus, which is over at
// its own.
bool BuffInfo::EXPIRED() const { return expire_date < UserDataManager::Now(); }
bool StageInfo::CLOSED() const { return UserDataManager::Now() > closeDate; }

// The table must have a row for the level, here and in maxKey.
int UserInfo::maxExp() const { return GameDataTable::Instance().GetUserExpData(level)->NeedExp; }
int UserInfo::maxKey() const { return GameDataTable::Instance().GetUserExpData(level)->MaxKeyValue; }

REWARD_GRADE UserInfo::MILEAGE_GRADE() const {
    auto& tables = GameDataTable::Instance();
    // Goes from the highest grade down and stops at the first one the points can pay for. In the
    // opposite order a rich user would get RARE.
    for (auto grade : {REWARD_GRADE::LEGEND, REWARD_GRADE::HERO, REWARD_GRADE::RARE})
        if (MileagePoint >= tables.GetMileageGradeCost(grade)) return grade;
    return REWARD_GRADE::NONE;
}

bool UserInfo::EXP_BONUS_EXPIRED() const { return exp_bonus_expire <= UserDataManager::Now(); }
TimeSpan UserInfo::EXP_REMAIN_TIME() const {
    // Zero once the bonus is over, so that callers need not handle a negative time.
    return EXP_BONUS_EXPIRED() ? TimeSpan() : exp_bonus_expire - UserDataManager::Now();
}

RECORD(BuffInfo) { FIELDS(buff_type, buff_val, expire_date); }
RECORD(UserInfo) {
    FIELDS(username, pzguid, leaderHeroID, kId, GuestMode, level, exp, gold, cash, friendshipScore, honor, soulcoin,
           adventCost, dungeonCost, arenaCost, goldenticket, soulDungeonCost, heroSlotBuyCount, itemSlotBuyCount,
           storeSlotBuyCount, grinderSlotBuyCount, runeSlotBuyCount, guerillaCost, guildId, guildName, guildEmblem,
           guildPoint, guildWarOpponent, myGuildWarTodayAttackCount, lastUpdatedGuildInfo, nidToken, dungeonUpdateTS,
           arenaUpdateTS, adventUpdateTS, exp_bonus_expire, world_buff, MileagePoint);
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
