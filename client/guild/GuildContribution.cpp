// What members contribute by playing, and what the guild gives them for it.
#include <algorithm>

#include "client/arena/RankRange.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/guild/GuildPopupInfoScript.h"
#include "client/guild/GuildScript.h"
#include "client/items/CommonRewardPopup.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/NameLabel.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

// Collects the guild points that the player has earned yesterday, and shows them. Called when the screen opens, and
// again when a new day begins.
Task<> GuildScript::GuildPointProcess() {
    const auto [refresh, point, contrib] = co_await user().guild().GetGuildPointInfo();
    co_await user().account().UpdateInfo();
    if (!refresh || !guildPointPopup) co_return;
    guildPointPopup->object().show();
    guildPointPopup->Initialize(std::max(0, point), contrib);
}

// ---- The tab ----

void GuildScript::OnGuildContributionMenu(Toggle* toggle) {
    if (toggle->isOn()) OnGuildContritubion();
}
void GuildScript::OnGuildContritubion() {
    chosenTab = Tab::Contribution;
    start(GuildContributionProcess());
}

Task<> GuildScript::GuildContributionProcess() {
    if (co_await GuildInspectionProcess()) co_return;
    Shared<GuildInfo> guild;
    {
        const BusySign busy;
        ShowLocks(1);
        guild = co_await user().guild().GetGuildInfo(user().userinfo->guildId);
        if (guild && !IsOn(Tab::Contribution)) co_return;
        ShowTab(Tab::Contribution);
        if (guild) ShowContribution(guild);
    }
    if (!guild) co_await InitializeProcess(Mode::Non);
}

void GuildScript::ShowContribution(const Shared<GuildInfo>& guild) {
    if (myGuildInfo) myGuildInfo->Data = guild;
    if (!myGuildContributionInfo) return;
    auto sorted = make<GuildInfo>(*guild); // a copy: `guild` itself keeps the server's order
    if (sorted->guild_members)
        std::ranges::stable_sort(*sorted->guild_members, std::greater(),
                                 [](auto& member) { return member->weekContribution; });
    myGuildContributionInfo->Initialize(sorted, false);
    if (group_manage)
        if (GuildInfoSlot* slot = group_manage->component<GuildInfoSlot>()) slot->Initialize(guild, false);
    ShowMasterParts(*guild);
    setShown(getContributionOn, guild->hasContributionReward);
    setShown(getContributionOff, !guild->hasContributionReward);
    setShown(getBuffOn, guild->hasBuff);
    setShown(getBuffOff, !guild->hasBuff);
    setName(guildNameLabel, guild->name);
}

// ---- Rewards ----

void GuildScript::OnRequestGuildContributionReward() {
    if (!bClickedGuildContributionReward) start(RequestGuildContributionRewardProcess());
}
void GuildScript::OnRequestGuildContributionRankReward() {
    if (!bClickedGuildContributionRankReward) start(RequestGuildContributionRankRewardProcess());
}
void GuildScript::OnRequestGuildContributionRewardOff(Object* button) {
    Hint(*button, "Text_GuildContributionReward_NotYet");
}
void GuildScript::OnRequestGuildContributionRankRewardOff(Object* button) {
    Hint(*button, "Text_GuildContributionReward_NotYet");
}

// Opens a pop-up with the rewards of a table row. The server has paid them already, but its answer doesn't list them.
template <class T>
static void showReward(Object& screen, const Row<T>& row, const char* title, const char* top,
                       const std::string& bottom) {
    Object* popup = UtilFunctions::CreateCommonRewardPopup(screen);
    CommonRewardPopup* rewards = popup ? popup->component<CommonRewardPopup>() : nullptr;
    if (!rewards) return;
    popup->show();
    rewards->Initialize(row ? row->REWARD_INFOS() : std::vector<RewardInfo>(), localized(title), localized(top),
                        bottom);
}

// Called when the player has collected a reward. Disables the buttons until GuildContributionProcess() knows whether
// another reward is left.
void GuildScript::CloseContributionReward() {
    setShown(getContributionOn, false);
    setShown(getContributionOff, true);
    ReloadLobby();
    start(GuildContributionProcess());
}

Task<> GuildScript::RequestGuildContributionRewardProcess() {
    const During opening(bClickedGuildContributionReward);
    if (co_await GuildInspectionProcess()) co_return;
    int total = -1;
    {
        const BusySign busy;
        total = co_await user().guild().RequestGuildContributionReward();
    }
    if (total == -1) co_return;
    showReward(object(), GameDataTable::Instance().GetCurrentContributionReward(total),
               "Text_GuildContributionReward_Title", "Text_GuildContributionReward",
               localized("Text_GuildContributionReward_Normal", total));
    setShown(GuildContributionNewMark, false);
    CloseContributionReward();
}

Task<> GuildScript::RequestGuildContributionRankRewardProcess() {
    const During opening(bClickedGuildContributionRankReward);
    if (co_await GuildInspectionProcess()) co_return;
    int rank = 0, percent = 0, total = 0;
    {
        const BusySign busy;
        std::tie(rank, percent, total) = co_await user().guild().RequestGuildContributionRankReward();
    }
    if (rank == 0) co_return;
    showReward(object(), GameDataTable::Instance().GetCurrentContributionRankReward(rank, percent),
               "Text_GuildContributionRankReward_Title", "Text_GuildContributionRankReward",
               localized("Text_GuildContributionReward_Ranking", total, rank, topPercent(percent)));
    CloseContributionReward();
}

// ---- Tables ----

void GuildScript::OpenContributionRewardInfo() {
    OpenTable(GuildPopupInfoScript::GUILD_POPUP_TYPE::ContributionReward);
}
void GuildScript::OpenContributionRankRewardInfo() {
    OpenTable(GuildPopupInfoScript::GUILD_POPUP_TYPE::ContributionRankReward);
}
void GuildScript::OpenContributionRankInfo() {
    if (!bClickedContributionRankInfo) start(ContributionRankInfoProcess());
}

Task<> GuildScript::ContributionRankInfoProcess() {
    const During opening(bClickedContributionRankInfo);
    if (co_await GuildInspectionProcess()) co_return;
    const BusySign busy;
    const auto guilds = co_await user().guild().RequestGuildRankInfo();
    if (!guilds || !guildPopupInfoScript) co_return;
    guildPopupInfoScript->object().show();
    guildPopupInfoScript->Initialize(*guilds);
}

} // namespace game
