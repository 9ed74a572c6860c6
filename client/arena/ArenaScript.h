#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "client/model/DayWatch.h"
#include "engine/base/DateTime.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class ScrollView;
class Sprite;
class TextureWidget;
class Toggle;
class Widget;
} // namespace engine

namespace game {

class ArenaDefenceScript;
class ArenaOpponentDefenceDeckInfo;
class ArenaOpponentUserSlot;
class ArenaRewardsInfoScript;
class BattleReportScript;
class CSUIElementViewGrid;
class PlacePicture;
class Party;
struct ArenaInfomation;
struct CArenaVictoryReward;

// The screen of the arena league: the player's standing, his opponents, the rankings, the rewards of all tiers, and the
// attacks on his party. It opens in the lobby, and over the result of an arena battle to choose the next opponent. Each
// section below names its source file.
class ArenaScript : public Component {
public:
    // Widgets for the player's own standing. All are optional.
    struct CMyInfoContainers {
        Ref<Object> MyInfoContainer; // hidden until the standing is loaded
        std::vector<Ref<Object>> LeagueICONTex; // one for each tier, from LINEN on
        Ref<Label> LeagueLabel, ScoreLabel, League_RankingLabel, All_RankingLabel, Prev_RankingLabel, HornorScore,
            LevelLavel, NameLabel;
        Ref<Object> DefenceBtn, RefreshBtn;
        Ref<TextureWidget> FaceTex;
        Ref<Label> GuildName;
        Ref<TextureWidget> GuildMark;
        Ref<Object> NoGuildObj;
        Ref<Label> victoriesLabel;
    };

    CMyInfoContainers MyInfoContainer;
    Ref<PlacePicture> guests; // shows the player's leader and another hero of his party
    Ref<Object> receiveRewardBtn;
    Ref<Toggle> battleListToggle, RankingToggle, RewardToggle, DefenceToggle;
    Ref<Object> renewal; // contains refreshTime; hidden if that time is unknown
    Ref<Label> refreshTime, helpLabel;
    Ref<Widget> slotBG; // the frame around each tab's list
    Ref<Object> LeagueTopInfo;
    std::vector<Ref<ArenaOpponentUserSlot>> LeagueTopInfoSlots;
    Ref<Object> nobodyLeads; // shown if the league has no leaders yet
    Ref<CSUIElementViewGrid> elementViewScript;
    Ref<ArenaOpponentUserSlot> baseOpponentInfo; // copied for each opponent
    Ref<Object> arenaRankScript; // receives the message "Initialize" with the player's tier
    Ref<ArenaDefenceScript> arenaDefenceScript;
    Ref<ArenaRewardsInfoScript> arenaRewardsInfoScript;
    Ref<BattleReportScript> battleReportScript;
    Ref<Object> AutoEventObject; // not used: always hidden

    // ---- Opening and the player's standing (ArenaScript.cpp) ----

    void Initialize(bool inBattle);
    void OnRefresh(); // lets the player pay crystals for new opponents
    void OnReward();
    void OnDefenceDeck();
    void OnHallOfHonor();
    void ToLobby();
    void OnTopAgain() { ShowLevelAndHonour(); }
    void onFrame() override;

    Shared<ArenaInfomation> arenaInfo;
    bool bInGame = false; // true if this screen was opened from the result screen of a battle
    bool bRefresh = false; // true while Load runs

private:
    void ShowNothing();
    void ShowLevelAndHonour();
    Task<> Load(bool isAutomatic);
    void ShowLeaders();
    void ShowOwnInfo();
    void ShowGuild();
    void ShowFace();
    Task<> ShowFigures();
    void ShowRenewal();
    void ShowVictories();
    Task<> Refresh();
    Task<> Reward();

    int64_t faceLeaderHeroID = 0;
    int last_victories = -1;
    Row<CArenaVictoryReward> last_victory_data; // the bonus for the next victory in a row
    Running<> loading;
    // The earliest time of the next automatic reload, in seconds of real time.
    double nextReload = 0;
    DayWatch day;
    bool isPaying = false;

public:
    // ---- The tabs (ArenaTabs.cpp) ----

    void OnBattleList(Toggle* tab);
    void OnRanking(Toggle* tab);
    void OnRewardInfo(Toggle* tab);
    void OnDefence(Toggle* tab);
    void OnCloseRanking();
    void OnCloseRewardInfo();
    void OnCloseDefence();
    void BattleListHide(bool show);
    void OnMyInfoBtnHide(bool show);

    std::vector<Ref<Object>> OpponentList; // copies of baseOpponentInfo

    // These values outlast the screen, so that it opens again as the player left it. They are reset when he logs out.
    static inline int toggleIndex = 1; // 1: opponents, 2: rankings, 3: rewards, 4: attacks
    static inline int scrollChildCount = 0;
    static inline std::ptrdiff_t lastOpponent = 0; // index of the opponent whom the player has chosen last
    static inline float curScrollPosY = 0; // how far the player had scrolled the list when he chose an opponent

private:
    void OpenTab();
    bool Choose(int index, const Toggle& tab);
    void ShowPanels(const Component* chosen, const char* help, int height);
    void BuildOpponents();
    Task<> ShowAttacks();
    void ScrollBack(CSUIElementViewGrid& list, int count, int next = -1);
    void NoteScroll();

    int nextOpponent = 0; // index in OpponentList; the list's size if all opponents are beaten
    bool bInit = false; // a tab has been shown
    bool bScrollReset = false;
    bool bFristShow = true; // true: the tab of the opponents opens without a click sound

public:
    // ---- Fights (ArenaFights.cpp) ----

    void OnBattle(ArenaOpponentUserSlot* entry);
    void OnBattle_DefenceInfo(ArenaOpponentDefenceDeckInfo& deck);
    void OnOpponentBattleDeckInfo(ArenaOpponentUserSlot* entry);
    void OnOpponentBattleDeckInfoRanker(int64_t player);
    void OpenOpponentBattleDeckInfo(); // shows the party of the chosen opponent
    void OnBattleStats(ArenaOpponentUserSlot* entry);
    void OnBattleDefenseStats(ArenaOpponentUserSlot* entry);

    // The opponent whom the player has chosen. For revenge, battleID is the attack that the player avenges.
    struct Attack {
        int64_t targetBattlePZGUID = 0;
        std::string targetName;
        int64_t battleID = 0;
        bool bRevenge = false;
    };
    Attack attack;
    bool bReplayReporting = false; // true while the statistics of a past fight are loading

private:
    Task<> ChooseParty(Ref<ArenaOpponentUserSlot> entry);
    static Task<> EnterDelegate(ARENA_TIER tier, Attack attack, Shared<Party> party);
    Task<> ShowStatistics(int64_t battle, bool isDefence);
    bool isChoosing = false;
};

} // namespace game
