#include "client/model/WorldBossPrize.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/model/UserDataManager.h"
#include "client/records/ArenaRecords.h"
#include "client/records/RewardInfo.h"

namespace game {

std::vector<RewardInfo> worldBossPrize(int64_t rank, double percent) {
    const auto rows = GameDataTable::Instance().GetWorldBossRewardArr();
    const auto earned = std::ranges::find_if(rows, [&](auto& row) {
        return row->RankMin != 0 ? row->RankMin <= rank && rank <= row->RankMax : percent <= row->PercentMax;
    });
    std::vector<RewardInfo> prize;
    if (earned == rows.end()) return prize;
    auto add = [&](REWARD_TYPE type, const std::string& kind, const std::string& value) {
        if (type == REWARD_TYPE::NONE) return;
        const bool isAmount = kind.empty();
        prize.push_back({type, isAmount ? value : kind, isAmount ? "" : value});
    };
    const CWorldBossReward& row = **earned;
    add(row.Reward_0_Type1, row.Reward_0_Type2, row.Reward_0_Value);
    add(row.Reward_1_Type1, row.Reward_1_Type2, row.Reward_1_Value);
    add(row.Reward_2_Type1, row.Reward_2_Type2, row.Reward_2_Value);
    return prize;
}

std::vector<RewardInfo> worldBossPromise(const UserDataManager&) { return worldBossPrize(0, 100); }

} // namespace game
