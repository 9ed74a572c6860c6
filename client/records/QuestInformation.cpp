/*
 * Finds a quest's table row by proto_id and derives its rewards from it.
 */
#include "client/records/QuestInformation.h"

#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/records/RewardInfo.h"
#include "engine/base/Text.h"
#include "engine/core/Class.h"

namespace game {

Row<CQuestData> QuestInformation::proto() const { return GameDataTable::Instance().GetQuestData(proto_id); }

std::vector<RewardInfo> QuestInformation::Rewards() const {
    const auto row = proto();
    // Default rewards have the type NONE, so callers get three entries even without a row.
    if (!row) return std::vector<RewardInfo>(3);
    std::vector<RewardInfo> rewards = row->AllRewards();
    // Multiplies in 64 bits to avoid overflow, then rounds down: 255 gold at 150 percent gives
    // 382.
    for (RewardInfo& reward : rewards)
        if (reward.reward == REWARD_TYPE::GOLD && goldPercent != 100)
            reward.value0 = std::to_string(int64_t{toIntOr(reward.value0, 0)} * goldPercent / 100);
    return rewards;
}

RECORD(QuestInformation) { FIELDS(id, proto_id, status, count, bNew, FirstClearView); }

} // namespace game
