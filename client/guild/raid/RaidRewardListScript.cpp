/*
 * Shows the rewards of one raid grade at a time. Initialize turns the raid's difficulty into three
 * grades and chooses the first tab; MenuClick looks up the rows for the tab that is on, and
 * GridRefresh thins them out and lists them. The grades stay set between presses, so Initialize
 * has to run before the tabs are used for another raid.
 */
#include "client/guild/raid/RaidRewardListScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/SpecialUnits.h"
#include "client/guild/raid/RaidRewardListSlotScript.h"
#include "client/ui/SlotCopies.h"
#include "engine/base/Text.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Toggle.h"

namespace game {

void RaidRewardListScript::Initialize(DUNGEON_DIFFICULTY difficulty) {
    using enum GUILD_RAID_GRADE;
    auto choose = [this](GUILD_RAID_GRADE bronze, GUILD_RAID_GRADE silver, GUILD_RAID_GRADE gold) {
        Grade_Bronze = bronze;
        Grade_Silver = silver;
        Grade_Gold = gold;
    };
    // HARD, for instance, sets HARD_BRONZE, HARD_SILVER and HARD_GOLD. A difficulty other than
    // these three leaves the previous grades in place.
    if (difficulty == DUNGEON_DIFFICULTY::EASY) choose(EASY_BRONZE, EASY_SILVER, EASY_GOLD);
    if (difficulty == DUNGEON_DIFFICULTY::HARD) choose(HARD_BRONZE, HARD_SILVER, HARD_GOLD);
    if (difficulty == DUNGEON_DIFFICULTY::HELL) choose(HELL_BRONZE, HELL_SILVER, HELL_GOLD);
    object().show();
    if (!FristToggle) return;
    FristToggle->choose();
}

void RaidRewardListScript::MenuClick(Toggle* toggle) {
    // A toggle that is off is ignored, so that only the tab now on fills the list.
    if (!toggle->isOn()) return;
    const GameDataTable& tables = GameDataTable::Instance();
    const std::string& name = toggle->object().name();
    GridRefresh(name == "BRONZE"   ? tables.GetGuildRaidRewardGrade(Grade_Bronze)
                : name == "SILVER" ? tables.GetGuildRaidRewardGrade(Grade_Silver)
                : name == "GOLD"   ? tables.GetGuildRaidRewardGrade(Grade_Gold)
                                   : Rows<CGuildRaidReward>());
}

void RaidRewardListScript::GridRefresh(const Rows<CGuildRaidReward>& rows) {
    // Keeps the first hero for which isPrincess holds and drops later ones: of rows A, B, C where
    // A and C are such heroes, A and B are left.
    Rows<CGuildRaidReward> shown;
    bool hasOne = false;
    for (auto& row : rows) {
        const bool isOne = row->reward_0_type == REWARD_TYPE::HERO && isPrincess(toIntOr(row->reward_0_value_0, 0));
        if (!isOne || !hasOne) shown.push_back(row);
        hasOne |= isOne;
    }
    fillGrid(elementGrid, ListBase, shown);
    if (ScrollView* scroll = elementGrid ? elementGrid->object().above<ScrollView>() : nullptr) scroll->ResetPosition();
}

void RaidRewardListScript::OnClose() { object().hide(); }

REGISTER(RaidRewardListScript, Component) {
    FIELDS(FristToggle, elementGrid, ListBase);
    OPERATIONS(MenuClick, OnClose);
}

} // namespace game
