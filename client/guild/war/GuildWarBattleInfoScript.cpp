/*
 * Shows the state of the guild war and leads on to the battle, the defence party, the rewards and
 * the guild details. A load fetches the war, the banned heroes and the player's guild, fills the
 * panels from them and then starts a timer. The timer updates the countdown each second and, once
 * autoRefreshTime is reached, starts a new load, which starts the next timer. warInfo is shared by
 * nearly all methods and is null until the first load succeeds. If a load fails or finds the
 * inspection time, the whole lobby around this screen is closed.
 */
#include "client/guild/war/GuildWarBattleInfoScript.h"

#include <algorithm>

#include "client/battle/entry/LobbyRoad.h"
#include "client/data/Constants.h"
#include "client/guild/war/GuildWarBannedHero.h"
#include "client/guild/war/GuildWarGuildScore.h"
#include "client/guild/war/GuildWarLobbyScript.h"
#include "client/guild/war/GuildWarMemberOffenceInfoSlot.h"
#include "client/guild/war/GuildWarRewardScript.h"
#include "client/guild/war/GuildWarScript.h"
#include "client/guild/war/GuildWarSelectJoinInPopUp.h"
#include "client/lobby/MyInfoScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/PartyScreen.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"

namespace game {

bool GuildWarBattleInfoScript::HasOpponent() const { return warInfo && warInfo->opponentGuildInfo; }
// True if the player isn't among those who joined the war, and also while nothing is known about
// the guild's part in it, which keeps the enter button off. join_members holds IDs as text, so the
// player's number is converted before the search.
bool GuildWarBattleInfoScript::IsNewbie() const {
    if (!warInfo || !warInfo->myGuildWarInfo) return true;
    const auto& joined = warInfo->myGuildWarInfo->join_members;
    return std::ranges::find(joined, std::to_string(user().userinfo->pzguid)) == joined.end();
}

// ---- Loading ----

void GuildWarBattleInfoScript::Initialize() {
    object().show();
    // Refresh returns at once while this flag is set, so it is cleared here to let opening the
    // screen always begin a new load.
    onInitializing = false;
    Refresh(true);
}

void GuildWarBattleInfoScript::Refresh(bool fromInit) {
    if (onInitializing) return;
    // The old countdown is stopped first, so that it can't start a load of its own beside the new
    // one.
    timer.stop();
    loading.stop();
    loading = start(Initializing(fromInit));
}

Task<> GuildWarBattleInfoScript::Initializing(bool fromInit) {
    const During initializing(onInitializing);
    setShown(MyGuildScoreInfo, false);
    setShown(OpponentGuildScoreInfo, false);
    setShown(BannedHero, false);
    setText(EnterInfoLabel, "");
    Shared<WarInfo> war;
    Shared<std::vector<int>> banned;
    Shared<GuildInfo> guild;
    {
        // The busy sign lasts until the end of this block, so it is gone before a message is shown
        // or the lobby closes. Without a war, the other two requests are skipped.
        const BusySign busy;
        war = co_await user().guild().GetGuildWarInfo();
        if (war) banned = co_await user().guild().GetGuildWarBannedHeroesInfo();
        if (war) guild = co_await user().guild().GetGuildInfo(user().userinfo->guildId);
    }
    // A missing list of banned heroes doesn't end the load: ShowWar treats it as empty. The war
    // and the guild are both needed, and the fields are set only once both are there.
    if (!war || !guild) co_return CloseParent();
    warInfo = war;
    MyGuildInfo = guild;
    if (user().GuildWarOpenState() == GuildWarOpenState::InspectionTime) {
        MessageBox::Tell("Text_GuildWar_CannotEnterGuildWarLobbyInClosingTime");
        co_return CloseParent();
    }
    TellState(fromInit);
    ShowWar(banned);
    SetOpenState();
    timer = start(AutoRefreshTimer());
}

void GuildWarBattleInfoScript::TellState(bool fromInit) const {
    // After opening the screen without an opponent, the text explains why there is none; in the
    // other cases only a player who hasn't joined is told something.
    if (!fromInit || HasOpponent()) {
        if (IsNewbie()) MessageBox::Tell("Text_GuildWar_GuildNewbieCannotEnterGuildWarMenu");
    } else if (user().IsGuildWarBattleDay()) {
        // With no opponent's data to show, a nonzero opponent_guild_id selects the text about no
        // matching guild; 0, or no record of the guild's war, selects the one about not taking
        // part.
        const bool takesPart = warInfo->myGuildWarInfo && warInfo->myGuildWarInfo->opponent_guild_id != 0;
        MessageBox::Tell(takesPart ? "Text_GuildWar_NoMatchingGuild" : "Text_GuildWar_NotJoinInGuildWar");
    }
}

void GuildWarBattleInfoScript::ShowWar(const Shared<std::vector<int>>& banned) {
    setShown(MyGuildScoreInfo, true);
    setShown(OpponentGuildScoreInfo, true);
    setShown(BannedHero, true);
    ShowMembers();
    if (MyGuildScoreInfo) MyGuildScoreInfo->Initialize(warInfo->myGuildInfo, warInfo->myGuildWarInfo);
    if (OpponentGuildScoreInfo)
        OpponentGuildScoreInfo->Initialize(warInfo->opponentGuildInfo, warInfo->opponentGuildWarInfo);
    setShown(OpponentGuildInfoButton, HasOpponent());
    if (BannedHero) BannedHero->Initialize(banned ? *banned : std::vector<int>());
    // Only the guild's owner gets the button for joining the war.
    setShown(JoinInGuildWarButton, MyGuildInfo->owner == user().userinfo->pzguid);
    ShowAttacksLeft();
}

void GuildWarBattleInfoScript::ShowMembers() {
    if (!OffenceInfoListContainer) return;
    struct Ranked {
        int rank;
        Shared<MemberOffenceInfo> member;
    };
    std::vector<Ranked> members;
    // The rank is the place among the members kept, in the order of warInfo->members: if the
    // second of three has no playerInfo, the others get 1 and 2, without a gap.
    for (auto& member : warInfo->members)
        if (member && member->playerInfo && member->memberWarInfo)
            members.push_back({static_cast<int>(members.size()) + 1, member});
    // Must come before the list is moved away below, as members can't be relied on afterwards.
    setShown(nobody, members.empty());
    OffenceInfoListContainer->show<GuildWarMemberOffenceInfoSlot>(std::move(members),
                                                                  [](GuildWarMemberOffenceInfoSlot& slot,
                                                                     const Ranked& entry) {
                                                                      slot.Initialize(*entry.member, entry.rank);
                                                                  });
}

void GuildWarBattleInfoScript::ShowAttacksLeft() {
    // If the label isn't set, the one in the lobby's top bar is used and remembered for later
    // calls.
    if (!GuildWarBattleCostLabel)
        if (const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript())
            if (const MyInfoScript* top = lobby->GetMyInfo()) GuildWarBattleCostLabel = top->guildWarCostLabel;
    int made = Constants::MAX_GUILDWAR_COST; // a player who doesn't take part has no attacks left
    for (auto& member : warInfo->members)
        if (member && member->playerInfo && member->memberWarInfo &&
            member->playerInfo->pzguid == user().userinfo->pzguid)
            made = member->memberWarInfo->attack_cnt_today;
    setText(GuildWarBattleCostLabel, GuildWarLobbyScript::AttacksLeft(made));
}

void GuildWarBattleInfoScript::CloseParent() {
    if (auto* lobby = object().above<GuildWarLobbyScript>()) lobby->OnClose();
}

// ---- The countdown ----

std::string GuildWarBattleInfoScript::GetRemainingTimeString(TimeSpan span) {
    // Shows at least one second, so a span of zero or less never appears in the countdown.
    return UtilFunctions::MakeBriefTimeSpanString(std::max(span, TimeSpan::seconds(1)));
}

void GuildWarBattleInfoScript::SetOpenState() {
    if (!user().IsGuildWarBattleDay()) {
        autoRefreshTime = user().NextBattleDay();
        setShown(EnterButtonOn, false);
        setShown(EnterButtonOff, true);
        return setText(EnterInfoLabel, localized("Text_GuildWar_NoBattleDay"));
    }
    auto countDown = [this](const char* text, TimeSpan left) {
        setText(EnterInfoLabel, localized(text, GetRemainingTimeString(left)));
        // Moves with the clock: with 90 seconds left it is 90 seconds from now, and a second
        // later, with 89 left, it is still the same moment.
        autoRefreshTime = UserDataManager::Now() + left;
    };
    switch (user().GuildWarOpenState()) {
        case GuildWarOpenState::OffenceTime:
            countDown("Text_GuildWar_RemainingTimeToEndWar", user().RemainingTimeForGuildArenaOffence());
            break;
        case GuildWarOpenState::DefenceSettingTime:
            countDown("Text_GuildWar_RemainingTimeToBeginWar", user().RemainingTimeForGuildArenaDefence());
            break;
        // Makes the timer reload at its next tick; that load then finds the inspection time, tells
        // the player and closes the lobby.
        case GuildWarOpenState::InspectionTime: autoRefreshTime = UserDataManager::Now(); break;
    }
    const bool canEnter = user().IsGuildWarOffenceTime() && HasOpponent() && !IsNewbie();
    setShown(EnterButtonOn, canEnter);
    setShown(EnterButtonOff, !canEnter);
}

Task<> GuildWarBattleInfoScript::AutoRefreshTimer() {
    while (true) {
        co_await realSeconds(1);
        // Checked before SetOpenState, which sets autoRefreshTime anew. The other way round, the
        // end of one phase would be replaced by the end of the next before it was noticed, and no
        // load would follow.
        if (autoRefreshTime && UserDataManager::Now() >= *autoRefreshTime) break;
        SetOpenState();
    }
    // Starts the load directly because Refresh would stop the timer, which is the task running
    // this line.
    loading = start(Initializing(false));
}

// ---- Opening other screens ----

void GuildWarBattleInfoScript::ShowRewardListPopUp() {
    if (!GuildWarRewardPopUp) return;
    GuildWarRewardPopUp->object().show();
    GuildWarRewardPopUp->Initialize();
}
void GuildWarBattleInfoScript::ShowJoinInGuildWarSettingPopUp() {
    if (SelectJoinInPopUp) SelectJoinInPopUp->Initialize();
}

void GuildWarBattleInfoScript::ShowDefenceDeckSettingPopUp() {
    // A second press is ignored while the first is still fetching the party.
    if (!isOpeningParty) start(GetGuildArenaDefenceParty());
}
Task<> GuildWarBattleInfoScript::GetGuildArenaDefenceParty() {
    const During openingParty(isOpeningParty);
    Shared<std::vector<int>> banned;
    {
        const BusySign busy;
        // The panel is prepared while the requests run, to shorten the wait; it is awaited below,
        // so the party opens only when panel and data are both ready.
        const auto screen = start(WorldMapScript::PreparePanel(PartyScreen::panel));
        banned = co_await user().guild().GetGuildWarBannedHeroesInfo();
        co_await user().guild().GetGuildWarDefenceParty(1);
        co_await screen;
    }
    LobbyRoad::OpenBattleParty({.world = WORLD_TYPE::GUILDARENA_DEFENCE_DECK,
                                .act = 1,
                                .stage = 1,
                                .difficulty = DUNGEON_DIFFICULTY::EASY,
                                .banned_vnums = banned ? *banned : std::vector<int>()});
}

void GuildWarBattleInfoScript::EnterBattle() {
    // Checked again at the press, because the buttons are updated only once a second and the
    // attack phase may have ended since.
    if (!user().IsGuildWarBattleDay() || user().GuildWarOpenState() != GuildWarOpenState::OffenceTime) {
        MessageBox::Tell("Text_GuildWar_NotAvailableTimeToAttack");
        return;
    }
    if (!GuildWar) return;
    UILoadManager::Instance().Open(GuildWar->object());
    GuildWar->Initialize(true);
}

void GuildWarBattleInfoScript::ShowMyGuildInfoPopUp() {
    // Does nothing until a load has brought the guild's data.
    if (warInfo && warInfo->myGuildInfo) OpenPopup("GuildDetail", warInfo->myGuildInfo->id);
}
void GuildWarBattleInfoScript::ShowOpponentGuildInfoPopUp() {
    if (HasOpponent()) OpenPopup("GuildDetail", warInfo->opponentGuildInfo->id);
}

REGISTER(GuildWarBattleInfoScript, Component) {
    FIELDS(OffenceInfoListContainer, nobody, MyGuildScoreInfo, OpponentGuildScoreInfo, BannedHero, JoinInGuildWarButton,
           SelectJoinInPopUp, EnterInfoLabel, EnterButtonOn, EnterButtonOff, GuildWarBattleCostLabel,
           OpponentGuildInfoButton, GuildWar, GuildWarRewardPopUp);
    OPERATIONS(ShowRewardListPopUp, ShowJoinInGuildWarSettingPopUp, ShowDefenceDeckSettingPopUp, EnterBattle,
               ShowMyGuildInfoPopUp, ShowOpponentGuildInfoPopUp);
}

} // namespace game
