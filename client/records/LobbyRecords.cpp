#include "client/records/LobbyRecords.h"

#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"

namespace game {

RECORD(ActInfo) { FIELDS(stageInfos); }
RECORD(DungeonRankInfo) { FIELDS(rank, oldRank, timespan, pzguid, score, friendInfo, heroInfo, itemInfo, runeInfo); }
RECORD(DungeonFinishInfo) { FIELDS(reward, bFirstDefeat, prevBestPlayTime, rankInfo); }
RECORD(FriendStageInfo) { FIELDS(dungeon_id, clearTS, friendInfo); }
RECORD(TowerInfo) { FIELDS(no, resetDate, friendStageInfos); }
RECORD_FROM(TowerRankInfo, FriendStageInfo) { FIELDS(rank, worldRank, timespan); }
RECORD(TowerMyInfo) { FIELDS(clearRank, clearStage, clearTimespan, highestRank, highestStage, highestTimespan); }
RECORD(TowerHistoryInfo) { FIELDS(no, rank, stage, timespan); }
RECORD(CulvertInfo) { FIELDS(resetDate, openWeek, IsReset); }
RECORD(ChapterMissionInformation) { FIELDS(id, proto_id, count, status); }

} // namespace game
