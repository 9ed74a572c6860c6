/*
 * Shows the table of world boss rewards as rows in a grid. The list script hands the whole table
 * to the grid, and the row script turns one table row into a medal, a text for the ranks and up to
 * three rewards. A RankMin of 0 marks a row whose range is given in percent.
 */
#include "client/arena/WorldBossRankRewardListScript.h"

#include "client/arena/RankRange.h"
#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/items/RewardSlot.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"

namespace game {

void WorldBossRankRewardListScript::Initialize() {
    object().show();
    // The rows are made once. Onclose merely hides the object, so a later opening finds them still
    // in the grid.
    if (ListGrid && ListGrid->count() == 0)
        ListGrid->show<WorldBossRankRewardSlotScript>(GameDataTable::Instance().GetWorldBossRewardArr());
}
void WorldBossRankRewardListScript::Onclose() { object().hide(); }

void WorldBossRankRewardSlotScript::Initialize(const Row<CWorldBossReward>& reward) {
    if (!reward) return log::warning("WorldBossRankRewardSlot Info is null");
    // RankMin 2 shows the second medal and a text for that rank alone, without RankMax; RankMin 4
    // with RankMax 10 shows no medal and a text with both numbers.
    const bool hasMedal = reward->RankMin != 0 && reward->RankMin < 4;
    RankingObjectEnable(hasMedal ? reward->RankMin : 0);
    // The percents are passed on as they stand, unlike in rankRange, which multiplies by 100
    // first.
    setText(RankLabel, reward->RankMin == 0 ? percentRange(static_cast<float>(reward->PercentMin),
                                                           static_cast<float>(reward->PercentMax))
                       : hasMedal           ? localized("Text_WorldBossRankRewardSlot_Rank00", reward->RankMin)
                                  : localized("Text_WorldBossRankRewardSlot_Rank01", reward->RankMin, reward->RankMax));
    // The rewards are placed by fixed index, so a template with another number of slots leaves
    // them untouched.
    if (RewardSlots.size() != 3) return;
    auto show = [&](size_t place, REWARD_TYPE type, const std::string& kind, const std::string& more,
                    const std::string& value) {
        // The amount is stored as text; one that is not a number counts as 0.
        setShown(RewardSlots[place], type != REWARD_TYPE::NONE);
        if (type != REWARD_TYPE::NONE && RewardSlots[place])
            RewardSlots[place]->Initialize(type, kind, more, static_cast<int>(tryInt64(value).value_or(0)));
    };
    show(0, reward->Reward_0_Type1, reward->Reward_0_Type2, reward->Reward_0_Type3, reward->Reward_0_Value);
    show(1, reward->Reward_1_Type1, reward->Reward_1_Type2, reward->Reward_1_Type3, reward->Reward_1_Value);
    show(2, reward->Reward_2_Type1, reward->Reward_2_Type2, reward->Reward_2_Type3, reward->Reward_2_Value);
}

void WorldBossRankRewardSlotScript::RankingObjectEnable(int rank) {
    // Rank 2 shows index 1 alone. Rank 0 is compared with -1, which no index equals, so the medals
    // are all hidden.
    for (int i = 0; i < static_cast<int>(RankingObjects.size()); i++)
        setShown(RankingObjects[static_cast<size_t>(i)], i == rank - 1);
}

REGISTER(WorldBossRankRewardListScript, Component) {
    FIELDS(ListGrid);
    OPERATIONS(Onclose);
}
REGISTER(WorldBossRankRewardSlotScript, Component) { FIELDS(RewardSlots, RankLabel, RankingObjects); }

} // namespace game
