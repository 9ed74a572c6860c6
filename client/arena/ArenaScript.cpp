#include "client/arena/ArenaScript.h"

#include <algorithm>

#include "client/arena/ArenaDefenceScript.h"
#include "client/arena/ArenaOpponentUserSlot.h"
#include "client/arena/ArenaRewardsInfoScript.h"
#include "client/arena/PlayerLooks.h"
#include "client/arena/RankRange.h"
#include "client/assets/LoadFaceIcons.h"
#include "client/battle_ui/statistics/BattleReportScript.h"
#include "client/data/Arena.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroFigure.h"
#include "client/items/CommonRewardPopup.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Belongings.h"
#include "client/model/PartyScreen.h"
#include "client/model/ReceivedRewards.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/presentation/PlacePicture.h"
#include "client/presentation/UtilScene.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/story/tutorial/TutorialScript.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Time.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static constexpr double reloadPause = 10; // seconds between two automatic reloads

// ---- Loading ----

void ArenaScript::Initialize(bool inBattle) {
    bInGame = inBattle;
    loading.stop(); // only the answer of the new request counts
    loading = start(Load(false));
}

void ArenaScript::ShowNothing() {
    setShown(baseOpponentInfo, false);
    clearSlots(OpponentList);
    with(elementViewScript, [](CSUIElementViewGrid& list) { list.Clear(); });
    for (auto& leader : LeagueTopInfoSlots) setShown(leader, false);
    setShown(MyInfoContainer.MyInfoContainer, false);
}

// Loads and shows the player's standing and the opponents. If the server refuses, the screen keeps its old content, or
// closes if it had none. An automatic reload then shows no message.
Task<> ArenaScript::Load(bool isAutomatic) {
    const During refreshing(bRefresh);
    nextReload = realTime() + reloadPause;
    setShown(AutoEventObject, false);
    bool hasBeatenAll = false;
    {
        BusySign busy;
        if (!arenaInfo) ShowNothing();
        hasBeatenAll = co_await user().arena().GetArenaInfo({}, isAutomatic);
        auto& answer = user().arenaInfomation; // null if the server has refused
        if (!answer && arenaInfo) {
            answer = arenaInfo;
            co_return;
        }
        arenaInfo = answer;
        if (!arenaInfo) {
            TutorialScript::ForceStopArenaTutorial();
            co_return ToLobby();
        }
        if (hasBeatenAll) lastOpponent = 0;
        ShowNothing();
        ShowVictories();
        setShown(MyInfoContainer.MyInfoContainer, true);
        ShowLevelAndHonour();
        if (!bInGame) {
            ShowLeaders();
            ShowOwnInfo();
            setShown(receiveRewardBtn, arenaInfo->bHasReward);
        }
        OpenTab();
    }
    Tutorial::SendTutorialMessage("EVENT_ARENA");
    if (hasBeatenAll) MessageBox::Tell("Text_Arena_PerfectRefresh");
}

void ArenaScript::ShowLevelAndHonour() {
    const UserInfo& self = *user().userinfo;
    setText(MyInfoContainer.LevelLavel, format("Lv.{0}", self.level));
    setText(MyInfoContainer.HornorScore, UtilFunctions::GetMoneyUnit(self.honor));
}

// Shows the medal for a rank: the child "Rank1", "Rank2" or "Rank3" of the entry's object "Rank".
static void showRank(Object& entry, int rank) {
    const Object* medals = UtilFunctions::FindChild(&entry, "Rank");
    if (!medals) return;
    for (Object& medal : medals->children()) medal.show(medal.name() == format("Rank{0}", rank));
}

void ArenaScript::ShowLeaders() {
    setShown(nobodyLeads, arenaInfo->topRankInfos.empty());
    for (size_t i = 0; i < std::min(LeagueTopInfoSlots.size(), arenaInfo->topRankInfos.size()); i++) {
        if (!LeagueTopInfoSlots[i]) continue;
        ArenaOpponentUserSlot& leader = *LeagueTopInfoSlots[i];
        leader.Initialize(arenaInfo->topRankInfos[i]);
        showRank(leader.object(), arenaInfo->topRankInfos[i]->rank);
        leader.object().show();
    }
}

// ---- The player's own standing ----

static std::string tierName(ARENA_TIER tier) { return memberText<"Text_League_Tier_">(tier); }

static std::string rankText(int64_t rank, std::optional<double> percent) {
    std::string text = localized("Text_League_Ranking", rank);
    if (percent) text += localized("Text_League_RankingRate", topPercent(*percent));
    return text;
}

void ArenaScript::ShowOwnInfo() {
    const ArenaInfomation& info = *arenaInfo;
    const UserInfo& self = *user().userinfo;
    const CMyInfoContainers& own = MyInfoContainer;
    ShowFace();
    start(ShowFigures());
    setText(own.ScoreLabel, UtilFunctions::GetMoneyUnit(info.score));
    const bool isRanked = info.win != 0 || info.lose != 0;
    const std::string record = localized("Text_League_WinLose", info.win, info.lose, info.draw);
    const std::optional<double> share = info.IsRanker() ? std::nullopt : std::optional(info.rank_pct);
    setText(own.League_RankingLabel,
            isRanked ? rankText(info.league_rank, share) + "\n" + record : localized("Text_League_NothingRanking"));
    setText(own.All_RankingLabel,
            isRanked ? rankText(info.rank, info.allrank_pct) : localized("Text_League_NothingRanking"));
    setText(own.Prev_RankingLabel,
            info.prev_grade == ARENA_TIER::UNRANK
                ? localized("Text_League_NothingRanking")
                : localized("Text_League_TierAndRank", tierName(info.prev_grade), info.prev_rank));
    setName(own.NameLabel, self.username);
    setText(own.LeagueLabel, tierName(info.grade));
    for (size_t i = 0; i < own.LeagueICONTex.size(); i++)
        setShown(own.LeagueICONTex[i], static_cast<int>(i) == static_cast<int>(info.grade) - 1);
    ShowGuild();
}

void ArenaScript::ShowGuild() {
    const UserInfo& self = *user().userinfo;
    const FriendGuidlInfo guild = {self.guildEmblem, self.guildName.value_or("")};
    showGuild(self.guildId, self.guildId != 0 ? &guild : nullptr, MyInfoContainer.NoGuildObj, MyInfoContainer.GuildName,
              MyInfoContainer.GuildMark);
}

void ArenaScript::ShowFace() {
    const auto& player = user();
    faceLeaderHeroID = player.userinfo->leaderHeroID;
    const auto leader = ownHero(faceLeaderHeroID);
    setTexture(MyInfoContainer.FaceTex, leader ? LoadFaceIcons().GetFace(faceOf(*leader)) : nullptr);
}

// Shows the player's leader and another hero of his party. The leader cheers once his figure has loaded.
Task<> ArenaScript::ShowFigures() {
    auto& player = user();
    Object* scenery = guests ? guests->shown() : nullptr;
    if (!scenery || !player.charInfo) co_return;
    auto show = [&](const char* spot, int64_t hero) {
        const Object* there = scenery->find(spot);
        const Ref<HeroFigure> figure = there ? there->component<HeroFigure>() : nullptr;
        const auto info = ownHero(hero);
        if (figure && info) figure->Show(modelOf(*info));
        return figure;
    };
    const int64_t leader = player.userinfo->leaderHeroID;
    for (int64_t other : player.GetParty(PARTY_TYPE::DUNGEON)->GetPartySlotArr())
        if (other != 0 && other != leader) {
            show("Friend", other);
            break;
        }
    const Ref<HeroFigure> figure = show("Leader", leader);
    co_await until([&] { return !figure || figure->figure(); });
    if (figure) figure->OnTouchAnim();
}

// ---- Each frame ----

void ArenaScript::onFrame() {
    const auto& self = user().userinfo;
    if (self && faceLeaderHeroID != self->leaderHeroID) ShowFace();
    ShowRenewal();
    ShowVictories();
    // Reloads the screen on a new day, which may begin a new week with a reward for the last week and a new ranking.
    if (!bInGame && !bRefresh && !UILoadManager::Instance().Above(object()) && day.HasChanged())
        loading = start(Load(true));
}

void ArenaScript::ShowRenewal() {
    if (!arenaInfo || !refreshTime) return;
    const TimeSpan left = std::max(arenaInfo->RemainTime(), TimeSpan());
    setText(refreshTime, localized("Text_League_RenewalTime", left.hours(), left.minutes()));
    const DateTime next = arenaInfo->nextRefreshTime;
    const bool isKnown = next > DateTime::min(); // some servers send no time
    const bool isDue = isKnown && next < UserDataManager::Now();
    setShown(renewal, isKnown);
    if (!isDue || bRefresh || !battleListToggle || !battleListToggle->isOn() || realTime() < nextReload) return;
    if (UILoadManager::Instance().Above(object())) return; // another screen is open: reload after it closes
    bScrollReset = true;
    lastOpponent = 0;
    loading = start(Load(true));
}

// Shows what the next victory in a row will bring. The bonus expires ARENA_BUFF_EXPIRATION_M minutes after the last
// victory.
void ArenaScript::ShowVictories() {
    const Ref<Label>& label = MyInfoContainer.victoriesLabel;
    if (!label) return;
    if (arenaInfo && last_victories != arenaInfo->victories + 1) {
        last_victories = arenaInfo->victories + 1;
        last_victory_data = GameDataTable::Instance().GetArenaVictoryReward(arenaInfo->grade, last_victories);
    }
    const TimeSpan left =
        arenaInfo ? arenaInfo->last_victory_date.addMinutes(Constants::ARENA_BUFF_EXPIRATION_M) - UserDataManager::Now()
                  : TimeSpan();
    const bool isFresh = last_victory_data && left > TimeSpan();
    label->setEnabled(isFresh);
    if (isFresh)
        setText(label, localized("Text_Arena_Victories", arenaInfo->victories, static_cast<int>(left.totalMinutes()),
                                 left.seconds(), last_victory_data->score, last_victory_data->honor));
}

// ---- New opponents for crystals ----

void ArenaScript::OnRefresh() { start(Refresh()); }

Task<> ArenaScript::Refresh() {
    if (isPaying || !arenaInfo) co_return;
    const During paying(isPaying);
    const auto tier = GameDataTable::Instance().GetArenaInfo(arenaInfo->grade);
    if (!tier) co_return;
    const TimeSpan left = std::max(arenaInfo->RemainTime(), TimeSpan::seconds(1));
    const std::string question =
        arenaInfo->nextRefreshTime > DateTime::min()
            ? localized("Text_League_Refresh", UtilFunctions::MakeBriefTimeSpanString(left), tier->ResetCash)
            : localized("Text_League_Refresh_NoDate", tier->ResetCash);
    const DateTime due = arenaInfo->nextRefreshTime;
    if (!co_await MessageBox::Confirm(BoxText{.text = question, .bNoLocalization = true})) co_return;
    if (bRefresh || arenaInfo->nextRefreshTime != due) co_return; // new opponents have come in the meantime
    if (user().userinfo->cash < tier->ResetCash) {
        co_await MessageBox::Tell("Text_NotEnoughGem");
        co_return;
    }
    {
        BusySign busy;
        co_await user().arena().RefreshArenaOpponents();
    }
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_Refresh);
    lastOpponent = 0;
    Initialize(bInGame);
}

// ---- The reward for the last week ----

void ArenaScript::OnReward() { start(Reward()); }

static std::string rankOf(const ArenaInfomation& season) {
    const auto row = GameDataTable::Instance().GetCurrentArenaReward(season.grade, season.rank,
                                                                     static_cast<float>(season.rank_pct / 100));
    return row ? rankRange(*row) : "";
}

Task<> ArenaScript::Reward() {
    if (isPaying || !arenaInfo) co_return;
    const During paying(isPaying);
    const ARENA_TIER present = arenaInfo->grade;
    const auto [season, reward] = co_await user().arena().GetArenaReward();
    if (!reward) co_return; // GetArenaReward has shown the reason already
    const auto& news = user().lobbyNewInfo;
    setShown(receiveRewardBtn, news && news->arenaReward); // the button stays if another week's reward is waiting
    if (rewardsIn(*reward).empty()) {
        co_await MessageBox::Tell("Text_League_NoReward");
        co_return;
    }
    ShowLevelAndHonour();
    Object* popup = UtilFunctions::CreateCommonRewardPopup(object());
    if (!popup) co_return;
    auto& shown = *popup->component<CommonRewardPopup>();
    if (!season) co_return shown.Initialize(*reward, localized("Text_League_ReceiveReward_Title"));
    const char* change = season->grade == present  ? "Text_League_WeekResult_Residual"
                         : season->grade < present ? "Text_League_WeekResult_Upgradability"
                                                   : "Text_League_WeekResult_Demoting";
    shown.Initialize(*reward, localized("Text_League_ReceiveReward_Title"),
                     localized("Text_League_ReceiveReward_TopMsg"),
                     localized("Text_League_ReceiveReward_BottomMsg", rankOf(*season), tierName(season->grade),
                               season->score, localized(change)));
}

// ---- Leaving the screen ----

void ArenaScript::OnDefenceDeck() {
    if (!UtilFunctions::GetWorldMapScript()) return;
    PartyScreen::Open(
        {.world = WORLD_TYPE::ARENA_DEFENCE_DECK, .act = 1, .stage = 1, .difficulty = DUNGEON_DIFFICULTY::EASY});
    Tutorial::SendTutorialMessage("EVENT_ARENA_DECK");
}

void ArenaScript::OnHallOfHonor() {
    UtilFunctions::GetLoadingProgress();
    PageDoorScript* door = PageDoorScript::Close();
    if (!door) return;
    door->Initialize(WORLD_TYPE::ARENA_OFFENSE, 0, 0, DUNGEON_DIFFICULTY::EASY);
    door->MoveToStage("HallOfHonor/ArenaGlory");
}

void ArenaScript::ToLobby() {
    bFristShow = true;
    if (TellLobby("CloseArena")) return;
    if (Object* result = object().parent()) result->send("OnCloseBattleWidget");
}

RECORD(ArenaScript::CMyInfoContainers) {
    FIELDS(MyInfoContainer, LeagueICONTex, LeagueLabel, ScoreLabel, League_RankingLabel, All_RankingLabel,
           Prev_RankingLabel, HornorScore, LevelLavel, NameLabel, DefenceBtn, RefreshBtn, FaceTex, GuildName, GuildMark,
           NoGuildObj, victoriesLabel);
}
REGISTER(ArenaScript, Component) {
    FIELDS(MyInfoContainer, guests, receiveRewardBtn, battleListToggle, RankingToggle, RewardToggle, DefenceToggle,
           renewal, refreshTime, helpLabel, slotBG, LeagueTopInfo, LeagueTopInfoSlots, nobodyLeads, elementViewScript,
           baseOpponentInfo, arenaRankScript, arenaDefenceScript, arenaRewardsInfoScript, battleReportScript,
           AutoEventObject);
    OPERATIONS(Initialize, OnRefresh, OnReward, OnDefenceDeck, OnHallOfHonor, ToLobby, OnTopAgain);
    OPERATIONS(OnBattleList, OnRanking, OnRewardInfo, OnDefence, OnCloseRanking, OnCloseRewardInfo, OnCloseDefence,
               BattleListHide, OnMyInfoBtnHide);
    OPERATIONS(OnBattle, OnOpponentBattleDeckInfo, OnOpponentBattleDeckInfoRanker, OpenOpponentBattleDeckInfo,
               OnBattleStats, OnBattleDefenseStats);
}

} // namespace game
