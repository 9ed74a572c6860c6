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

// The arena league: the player's standing, whom to fight, the rankings, what each tier pays, and who has attacked. It lies
// over the town, and in a battle over its result, to choose the next opponent. One source for each heading.
class ArenaScript : public Component {
public:
    // The player's own standing. All are optional.
    struct CMyInfoContainers {
        Ref<Object> MyInfoContainer; // the group of all others
        std::vector<Ref<Object>> LeagueICONTex; // by tier, from LINEN on
        Ref<Label> LeagueLabel, ScoreLabel, League_RankingLabel, All_RankingLabel, Prev_RankingLabel, HornorScore,
            LevelLavel, NameLabel;
        Ref<Object> DefenceBtn, RefreshBtn;
        Ref<TextureWidget> FaceTex;
        Ref<Label> GuildName;
        Ref<TextureWidget> GuildMark;
        Ref<Object> NoGuildObj;
        Ref<Label> victoriesLabel;
    };

    // Set by templates.
    CMyInfoContainers MyInfoContainer;
    Ref<PlacePicture> guests; // has a HeroFigure for the player's leader and one for a friend
    Ref<Object> receiveRewardBtn;
    Ref<Toggle> battleListToggle, RankingToggle, RewardToggle, DefenceToggle;
    Ref<Object> renewal; // says when new opponents come
    Ref<Label> refreshTime, helpLabel;
    Ref<Widget> slotBG; // the frame of all lists
    Ref<Object> LeagueTopInfo;
    std::vector<Ref<ArenaOpponentUserSlot>> LeagueTopInfoSlots;
    Ref<Object> nobodyLeads; // shown while the server names no leaders
    Ref<CSUIElementViewGrid> elementViewScript;
    Ref<ArenaOpponentUserSlot> baseOpponentInfo; // copied for each opponent
    Ref<Object> arenaRankScript; // gets "Initialize" with the player's tier
    Ref<ArenaDefenceScript> arenaDefenceScript;
    Ref<ArenaRewardsInfoScript> arenaRewardsInfoScript;
    Ref<BattleReportScript> battleReportScript;
    Ref<Object> AutoEventObject; // stays hidden

    // ---- Opening and the player's standing (ArenaScript.cpp) ----

    void Initialize(bool inBattle);
    void OnRefresh(); // new opponents for crystals
    void OnReward();
    void OnDefenceDeck();
    void OnHallOfHonor();
    void ToLobby();
    void OnTopAgain() { ShowLevelAndHonour(); }
    void onFrame() override;

    Shared<ArenaInfomation> arenaInfo;
    bool bInGame = false; // over the result of a battle
    bool bRefresh = false; // everything is being loaded

private:
    void ShowNothing();
    void ShowLevelAndHonour();
    Task<> Load(bool byItself);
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
    int last_victories = -1; // for which the next was looked up
    Row<CArenaVictoryReward> last_victory_data;
    Running<> loading;
    double nextReload = 0; // real time; a renewal that the server has not noticed must not be asked for all the time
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

    std::vector<Ref<Object>> OpponentList; // the copies

    // Kept for the whole run, so that the screen opens where the player has left it.
    static inline int toggleIndex = 1; // 1: opponents, 2: rankings, 3: rewards, 4: attacks
    static inline int scrollChildCount = 0;
    static inline std::ptrdiff_t lastPlace = 0; // of the opponent whom the player has chosen in it
    static inline float curScrollPosY = 0; // how far that list was scrolled

private:
    void OpenTab();
    bool Choose(int index, const Toggle& tab);
    void ShowPanels(const Component* chosen, const char* help, int height);
    void BuildOpponents();
    Task<> ShowAttacks();
    void ScrollBack(CSUIElementViewGrid& list, int count, int next = -1);
    void NoteScroll();

    int nextOpponent = 0; // his place in the list; behind the last one if all are beaten
    bool bInit = false; // has scrolled to the place of the last time
    bool bScrollReset = false;
    bool bFristShow = true; // the first tab appears without a sound

public:
    // ---- Fights (ArenaFights.cpp) ----

    void OnBattle(ArenaOpponentUserSlot* entry);
    void OnBattle_DefenceInfo(ArenaOpponentDefenceDeckInfo& deck);
    void OnOpponentBattleDeckInfo(ArenaOpponentUserSlot* entry);
    void OnOpponentBattleDeckInfoRanker(int64_t player);
    void OpenOpponentBattleDeckInfo(); // of the opponent whom the player has chosen
    void OnBattleStats(ArenaOpponentUserSlot* entry);
    void OnBattleDefenseStats(ArenaOpponentUserSlot* entry);

    // Whom the player attacks.
    struct Attack {
        int64_t targetBattlePZGUID = 0;
        std::string targetName;
        int64_t battleID = 0;
        bool bRevenge = false;
    };
    Attack attack;
    bool bReplayReporting = false; // statistics are being fetched

private:
    Task<> ChooseParty(Ref<ArenaOpponentUserSlot> entry);
    static Task<> EnterDelegate(ARENA_TIER tier, Attack attack, Shared<Party> party);
    Task<> ShowStatistics(int64_t battle, bool isDefence);
    bool isChoosing = false;
};

} // namespace game
