#include "client/model/PlayerData.h"

#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/FriendInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/core/Class.h"

namespace game {

PlayerData::PlayerData()
    : userGemInfo(make<UserGemInformation>()),
      userSummonResourceInformation(make<SummonResourceInformation>()),
      newItemInfo(make<OrderedMap<int64_t, Shared<NewItemInformation>>>()),
      runeInfo(make<OrderedMap<int64_t, Shared<RuneInformation>>>()),
      charInfo(make<OrderedMap<int64_t, Shared<CharacterInformation>>>()),
      mailInfos(make<OrderedMap<int64_t, Shared<MailInformation>>>()),
      questInfos(make<OrderedMap<int64_t, Shared<QuestInformation>>>()),
      chapterRewardInfos(make<std::vector<Shared<ChapterMissionInformation>>>()),
      GrinderInfos(make<OrderedMap<int64_t, Shared<GrinderInformation>>>()),
      costumeInfos(make<std::vector<Shared<CostumeInformation>>>()) {}

PlayerData PlayerData::LoggedOut() {
    PlayerData nobody;
    nobody.userinfo = make<UserInfo>();
    return nobody;
}

RECORD(PlayerData) {
    FIELDS(userinfo, userGemInfo, userSummonResourceInformation, userSummonEventInformation, arenaInfomation,
           attendanceInfomation, comboAttendanceInformation, newbieAttendanceInformation, limitedGoodsInformation,
           dailyBonusInformation, attendanceProductsInformation, attendancePackageInformation, dungeonCloseTimes,
           worldInfos, propDungeonInfos, guerillaDungeonInfos, goldencatDungeonInfos, soulDungeonInfos,
           towerOfExamInfos, heroAdventInfos, culvertInfos, completedQuestInfos, newItemInfo, runeInfo, nRewardedHeroes,
           charInfo, friendInfos, mailInfos, questInfos, chapterRewardInfos, GrinderInfos, costumeInfos,
           guildContribInspectionStartDate, guildContribInspectionEndDate, guildRaidInspectionStartDate,
           guildRaidInspectionEndDate, guildRaidInspectionDay, worldBossInspectionStartDate, worldBossInspectionEndDate,
           worldBossInspectionDay, guildArenaInspectionStartDate, guildArenaInspectionEndDate,
           guildArenaSetPartyStartDate, guildArenaSetPartyEndDate, guildArenaBattleStartDate, guildArenaBattleEndDate,
           guildArenaBattleWeek, guildArenaSeasonStartDate, guildArenaSeasonEndDate, guildArenaWeeklyReward,
           guildArenaSeasonReward, soulStoneShopInfo, heroFavorites, lobbyNewInfo, worldbossInfo, event_server_url,
           notice_server_url, cafe_serve_url, event_server_url2, event_server_url2_str, event_server_url2_start_date,
           event_server_url2_end_date, festivalInfo, bTutorialEnd, hotTimeInfos, heroSoulStoneInfos, partyInfo,
           battleRewards, ExploreOpenCost, ExploreImmediatelyCompleteCost, hasNewExploreEvent, myRaidCost,
           myRaidCloseDate, myWorldBossCostCnt, questNewList, qusetFirstview, bHasNewMailEvent, hasNewFriendEvent,
           hasUserLevelUpEvent, bLevelUpState, prev_Level, loot_battle_coins, refreshDate, bFirstConnection);
}

} // namespace game
