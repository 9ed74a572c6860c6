#include "client/arena/ArenaRewardsInfoScript.h"

#include <algorithm>

#include "client/arena/ArenaRewardInfoSlot.h"
#include "client/data/Arena.h"
#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/model/UserDataManager.h"
#include "client/records/ArenaRecords.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UISoundManager.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void ArenaRewardsInfoScript::Initialize(bool inGame) {
    bInGame = inGame;
    const auto& info = user().arenaInfomation;
    const size_t tab = info ? static_cast<size_t>(std::max(0, static_cast<int>(info->grade) - 1)) : 0;
    if (tab >= arenaKindToggles.size() || !arenaKindToggles[tab]) return;
    Toggle& toggle = *arenaKindToggles[tab];
    if (!toggle.isOn()) toggle.set(true); // calls OnToggleTier
}

void ArenaRewardsInfoScript::OnToggleTier(Toggle* tab) {
    const auto parts = split(tab->object().name(), '_');
    if (parts.size() != 2 || !tab->isOn()) return;
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    InitializeTierInfo(tryEnum<ARENA_TIER>(parts[0]).value_or(ARENA_TIER::LINEN));
}

void ArenaRewardsInfoScript::InitializeTierInfo(ARENA_TIER tier) {
    if (!bInGame) ShowLimits(tier);
    fillGrid(arenaRewardGrid, baseSlot, GameDataTable::Instance().GetArenaRewards(tier),
             [position = 1](ArenaRewardInfoSlot& slot, auto& reward) mutable { slot.Initialize(reward, position++); });
    with(arenaRewardGrid, [](Grid& grid) { grid.Reposition(); });
    with(arenaRewardScrollView, [](ScrollView& view) { view.ResetPosition(); });
}

void ArenaRewardsInfoScript::ShowLimits(ARENA_TIER tier) {
    const auto limits = GameDataTable::Instance().GetArenaInfo(tier);
    if (!limits) return;
    setText(TierLabel, localized("Text_League_Rank_Tier", memberText<"Text_League_Tier_">(tier)));
    setText(RankUpLabel, limits->UpPoint == 0 ? localized("Text_League_Rank_Best")
                                              : localized("Text_League_Rank_LeagueUp", limits->UpPoint));
    setText(ResidualLabel, localized("Text_League_Rank_Residual", limits->StayPoint));
    setText(DemotingLabel, tier == ARENA_TIER::LINEN ? localized("Text_League_Rank_Worst")
                                                     : localized("Text_League_Rank_Demoting", limits->StayPoint - 1));
}

REGISTER(ArenaRewardsInfoScript, Component) {
    FIELDS(arenaRewardScrollView, arenaRewardGrid, baseSlot, arenaKindToggles, TierLabel, RankUpLabel, ResidualLabel,
           DemotingLabel);
    OPERATIONS(OnToggleTier);
}

} // namespace game
