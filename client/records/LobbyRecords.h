#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "client/records/QuestInformation.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformationFriend;
struct FriendInformation;
class NewItemInformation;
struct RewardInformation;
class RuneInformation;
struct StageInfo;

// The player's progress in one act. The keys are the numbers of its stages, as text.
struct ActInfo {
    OrderedMap<std::string, Shared<StageInfo>> stageInfos;
};

// An entry in the ranking of the fastest victories on a stage.
struct DungeonRankInfo {
    int rank = 0;
    int oldRank = 0;
    int64_t timespan = 0; // seconds
    int64_t pzguid = 0;
    int score = 0;
    Shared<FriendInformation> friendInfo;
    std::vector<Shared<CharacterInformationFriend>> heroInfo;
    std::vector<Shared<NewItemInformation>> itemInfo;
    std::optional<std::vector<Shared<RuneInformation>>> runeInfo;
};

// What the server answers when a battle in a stage has ended.
struct DungeonFinishInfo {
    Shared<RewardInformation> reward;
    bool bFirstDefeat = false;
    int prevBestPlayTime = 0;
    Shared<DungeonRankInfo> rankInfo;
    int keysBack = 0; // keys that the player gets back after a defeat; always 0 if the game runs with a server
};

// A victory of another player in a stage or on a floor of the tower.
struct FriendStageInfo {
    int dungeon_id = 0;
    DateTime clearTS;
    Shared<FriendInformation> friendInfo;

    virtual ~FriendStageInfo() = default;
};

struct TowerInfo {
    int no = 0;
    DateTime resetDate;
    std::optional<std::vector<Shared<FriendStageInfo>>> friendStageInfos;
};

struct TowerRankInfo : FriendStageInfo {
    int rank = 0;
    int worldRank = 0;
    int64_t timespan = 0;
};

struct TowerMyInfo {
    int clearRank = 0;
    int clearStage = 0;
    int clearTimespan = 0;
    int highestRank = 0;
    int highestStage = 0;
    int highestTimespan = 0;
};

struct TowerHistoryInfo {
    int no = 0;
    int rank = 0;
    int stage = 0;
    int64_t timespan = 0;
};

struct CulvertInfo {
    DateTime resetDate;
    int openWeek = 0;
    bool IsReset = false;
};

struct ChapterMissionInformation {
    int64_t id = 0;
    int proto_id = 0;
    int count = 0;
    QUEST_STATUS status = QUEST_STATUS::IN_PROGRESS;
};

} // namespace game
