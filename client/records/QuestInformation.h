#pragma once

#include <vector>

#include "client/Game.h"
#include "client/data/Row.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct CQuestData;
struct RewardInfo;

ENUM(QUEST_STATUS, IN_PROGRESS, COMPLETED, FINISH);

struct QuestInformation {
    int64_t id = 0;
    int proto_id = 0; // id of its row in the quest table
    QUEST_STATUS status = QUEST_STATUS::IN_PROGRESS;
    int count = 0;
    bool bNew = false;           // not yet listed on this device
    bool FirstClearView = false; // its clear mark has been shown
    int goldPercent = 100; // of the gold in the table; daily quests of an account without a server pay more later

    Row<CQuestData> proto() const; // null if the table does not have it
    // What it pays, always three places. One without a reward has the type NONE.
    std::vector<RewardInfo> Rewards() const;
};

} // namespace game
