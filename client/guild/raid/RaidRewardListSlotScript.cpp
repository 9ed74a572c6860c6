/*
 * Fills one row of the reward list: Initialize keeps the table row, from which the icon and the
 * title are then made.
 */
#include "client/guild/raid/RaidRewardListSlotScript.h"

#include "client/data/Guild.h"
#include "client/data/UtilRewards.h"
#include "client/items/RewardPicture.h"
#include "client/records/RewardInfo.h"
#include "engine/widgets/Set.h"

namespace game {

void RaidRewardListSlotScript::Initialize(const Row<CGuildRaidReward>& row) {
    // Has to come first, since SpriteInit and LabelUpdate take no arguments and read Info, which
    // must not be null.
    Info = row;
    SpriteInit();
    LabelUpdate();
}

void RaidRewardListSlotScript::SpriteInit() {
    showPicture(IconSprite, {Info->reward_0_type, Info->reward_0_value_0, Info->reward_0_value_1}, 62);
}

void RaidRewardListSlotScript::LabelUpdate() {
    setText(Title, UtilFunctions::GetRewardText(Info->reward_0_type, Info->reward_0_value_0, Info->reward_0_value_1,
                                                Info->reward_0_value_2));
}

REGISTER(RaidRewardListSlotScript, Component) { FIELDS(Title, IconSprite); }

} // namespace game
