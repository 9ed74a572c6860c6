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
    bool bNew = false;           // the player has not seen the quest in the list yet
    bool FirstClearView = false; // the player has seen the check mark of the finished quest
    // Gold reward in percent of the table's value. Without a server, daily quests pay more at higher player levels.
    int goldPercent = 100;

    Row<CQuestData> proto() const; // null if the table of quests lacks this quest
    // Returns the quest's three rewards. Unused rewards have the type NONE.
    std::vector<RewardInfo> Rewards() const;
};

} // namespace game
