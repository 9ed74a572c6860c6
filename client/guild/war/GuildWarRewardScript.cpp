/*
 * Shows one list of rewards at a time, chosen by tab. Each tab's name carries its reward type,
 * which OnToggleReward parses and hands to InitReward; that method swaps the containers and fills
 * the matching list.
 */
#include "client/guild/war/GuildWarRewardScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/guild/GuildPopupInfoSlot.h"
#include "client/model/UserDataManager.h"
#include "engine/base/Text.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void GuildWarRewardScript::Initialize() {
    // If the first tab is already on, setting it would change nothing, so the daily list is filled
    // directly.
    if (firstToggle && !firstToggle->isOn()) firstToggle->set(true);
    else InitReward(GuildWarRewardType::DAILY);
    const auto& player = user();
    setShown(weeklyToggle, player.guildArenaWeeklyReward);
    setShown(seasonToggle, player.guildArenaSeasonReward);
    // Without weekly rewards the season tab moves into the weekly tab's place, which leaves no
    // gap.
    if (!player.guildArenaWeeklyReward && weeklyToggle && seasonToggle)
        seasonToggle->transform().setLocalPosition(weeklyToggle->transform().localPosition());
}

void GuildWarRewardScript::OnToggleReward(Toggle* toggle) {
    // "Tab_WEEKLY" splits into "Tab" and "WEEKLY". A name without a second part is ignored, as is
    // a tab being switched off.
    const auto name = split(toggle->object().name(), '_');
    if (toggle->isOn() && name.size() > 1) InitReward(toEnum<GuildWarRewardType>(upper(name[1])));
}

void GuildWarRewardScript::InitReward(GuildWarRewardType type) {
    const bool isDaily = type == GuildWarRewardType::DAILY;
    setShown(dayRewardObj, isDaily);
    setShown(weekSeasonRewardObj, !isDaily);
    // Weekly and season rewards share elementViewGrid.
    if (const Ref<RowList>& list = isDaily ? dayRewards : elementViewGrid)
        list->show<GuildPopupInfoSlot>(GameDataTable::Instance().GetGuildWarRewards(type));
}

void GuildWarRewardScript::OnClose() { object().hide(); }

REGISTER(GuildWarRewardScript, Component) {
    FIELDS(firstToggle, weeklyToggle, seasonToggle, dayRewardObj, weekSeasonRewardObj, dayRewards, elementViewGrid);
    OPERATIONS(OnToggleReward, OnClose);
}

} // namespace game
