#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/battle_ui/result/ResultPendingInfo.h"
#include "client/model/InventoryMenu.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Grid;
class Label;
class Localized;
class ScrollView;
class Widget;
} // namespace engine

namespace game {

class BattleEnterInfoScript;
class BattleReportScript;
class CharacterInformation;
class HeroLevelupSlot;
class HeroSlot;
class InfoPopup;
class ItemSlot;
class NewItemInformation;
class RewardETCSlot;
class RuneSlot;
class PageDoorScript;
struct ChapterMissionInformation;
struct DungeonRankInfo;
struct NewLevels;
struct ReceivedReward;
struct RewardInfo;

// The result of a battle, over its last scene: the outcome, the heroes and what they gained, the rewards, and the ways to
// go on. The HUD makes it from the template "BattleResult" and calls Initialize. One source for each heading.
class ResultScript : public Component {
public:
    MEMBER_ENUM(eRESULT, LOSE, WIN, DRAW);
    MEMBER_ENUM(BUTTONTYPE, NONE, PREV_BUTTON, NEXT_BUTTON); // which button asks for another stage

    // What the panels for arena, guild war and world boss get as the argument of their operation "Initialize".
    struct Outcome {
        eRESULT eWin{};
        Shared<ResultPendingInfo> resultInfo;
        Shared<UserPlayData> playData; // null after a story
        int myPrevScore = 0, enemyPrevScore = 0;
        int64_t damage = 0; // to the world boss
    };

    static Ref<ResultScript> Current; // the last one that was opened

    // ---- Set by the template ----

    Ref<HeroSlot> heroBaseSlot; // copied for each hero that fought
    Ref<Grid> heroGrid;
    Ref<Widget> heroes_bg_widget;
    int heroes_4_width = 0, heroes_5_width = 0;
    Ref<Grid> rewardGrid, battleInfoGrid;
    Ref<ScrollView> rewardScrollView, battleInfoScrollView;
    Ref<Label> ExpLabel, PlayTimeLabel, Coin, guildScoreLabel;
    Ref<Object> PlayTimeBestScoreObj, guildScoreContainer;
    Ref<Object> goldContainer, experienceContainer, damageContainer; // the last one instead of them in the guild's raid
    Ref<Label> damageLabel;
    Ref<HeroSlot> rewardHeroSlot; // these four are copied for each reward
    Ref<ItemSlot> rewardItemSlot;
    Ref<RuneSlot> rewardRuneSlot;
    Ref<RewardETCSlot> rewardEtcSlot;
    Ref<Label> rewardsAmountLabel;
    Ref<Object> noItemLabel;
    Ref<Localized> battleSceneName;
    Ref<Object> heroPopupPanel, ItemPopupPanel, EtcPopupPanel;
    Ref<Object> foodPopupPanel; // for those who only feed heroes
    Ref<Object> levelPopupPanel; // for the player's new level
    Ref<Object> DefeatPanel;
    Ref<Object> chapterMissionPanel; // null: the screen "ChapterMission"; it gets "Initialize" with an ActKey
    float CoinLengthT = 1; // seconds for which the numbers count
    Ref<Button> prevStageButton, nextStageButton, replayButton, mapButton, EqupmentButton, battleReportButton,
        townButton;
    Ref<Button> repeatFirstButton, nextAfterwardsButton; // replace two of them where repeating is the better choice
    Ref<Button> leaveButton; // replaces the one to the map where nothing else goes on
    Ref<Object> nextStageNewObject, nextAreaRecommend;
    Ref<Object> ReplayLockIcon, PreviousLockIcon, NextLockIcon, EquipLockIcon;
    Ref<Object> waitingPanel; // a repeated battle waits for keys
    Ref<Object> TopMenuPanel, TopMenuMailNotify;
    std::vector<Ref<Button>> TopMenuButtons; // to the shop and the letters, above the result
    Ref<BattleReportScript> battleReportScript;
    Ref<Object> arenaResultScript, worldBossResultScript; // they get "Initialize" with an Outcome
    Ref<Object> BattleList; // the opponents in the arena
    Ref<Object> ResultWidgetObject;
    Ref<Object> BattleResultSceneObject, BattleResultSceneWin, BattleResultSceneLose;
    float ResultPanelTimingWin = 1.5f, ResultPanelTimingLose = 0.1f; // seconds until the panel follows
    Ref<Object> RankUpObj;
    std::vector<Ref<Object>> TutorialGuildMakers; // they get "Initialize"

    // ---- From the end of the battle to its result (ResultScript.cpp, ResultPendingInfo.cpp) ----

    void Initialize(eRESULT bWin);
    Task<> DoPrologueScenario();
    Task<> OpenResultProcess(eRESULT bWin);
    static Shared<UserPlayData> BuildPlayData();
    // The object of the new record belongs to the battle's scene.
    static ResultPendingInfoComp* BuildPendingResult(Shared<RewardInformation> rewardInfo, bool bFirstDefeat,
                                                     Shared<DungeonRankInfo> rankInfo, int prevBestPlayTime);
    void onCreated() override;

    Shared<ResultPendingInfo> currentResultInfo; // null until the result is shown
    bool bTransitionToWorld = false; // the player leaves for the lobby

private:
    Shared<UserPlayData> lastPlayData;
    int myPrevScore = 0, enemyPrevScore = 0; // in the arena

public:
    // ---- The sequence that shows it (ResultSequence.cpp) ----

    Task<> ResultProcess(eRESULT eWin, Shared<ResultPendingInfo> resultInfo, Shared<UserPlayData> playData);
    void SetResultButtons(eRESULT eWin);
    static std::string LessonDue(); // what the guide asks of the player before the next stage; empty: nothing
    void CheckTutorialLockIcons();
    void EnableButtons(bool on);
    // Runs a task of one of its panels. It goes on while another screen, such as the shop, hides the panel.
    static void StartFor(Component& panel, Task<> task);
    static Task<bool> TellCompletedQuest(); // the last one, until the player closes the notice; false: there is none
    void onFrame() override;

private:
    Task<> ShowOutcome(eRESULT eWin, Shared<ResultPendingInfo> info);
    bool ShowOwnPanel(eRESULT eWin, const Shared<ResultPendingInfo>& info, const Shared<UserPlayData>& playData);
    void ShowWaysHome();
    void ShowHeroes(const ResultPendingInfo& info, bool isWon);
    void RefreshHeroes(); // they may have been trained meanwhile
    void ShowStageName(const ResultPendingInfo& info);
    Task<> CountUp(Shared<ResultPendingInfo> info);
    Task<> GiveExperience(Shared<ResultPendingInfo> info);
    std::vector<Shared<CharacterInformation>> NewlyGrown(const ResultPendingInfo& info) const;
    Task<bool> TellHighestLevels(Shared<ResultPendingInfo> info);
    Task<> SingleProcess(eRESULT eWin, Shared<ResultPendingInfo> info);
    Task<> Advise(bool isFirstDefeat);
    std::vector<Ref<Button>> Buttons() const;
    void ChooseGoldenButton(eRESULT eWin, const ResultPendingInfo& info);
    void ChooseWayBack(WORLD_TYPE world);

    std::vector<Ref<HeroLevelupSlot>> levelBars; // by place in the row
    std::vector<int> levelsBefore;
    bool skipsWaits = false; // the player has touched the screen
    bool wasSeen = true; // ResultWidgetObject
    bool hasPaused = false; // between two touches, since the buttons can be pressed
    double touchedAt = 0; // real time

public:
    // ---- Rewards (ResultRewards.cpp) ----

    void InitializeRewardSlot(const ResultPendingInfo& info);
    static int GetGoldReward(int Gold, const ResultPendingInfo& resultInfo); // what exceeds the stage's usual gold
    Task<> PopupReward(Shared<RewardInformation> info, std::string title, Shared<ResultPendingInfo> resultInfo);
    Task<> OpenHeroPanel(Shared<CharacterInformation> heroInfo);
    Task<> OpenItemPanel(Shared<NewItemInformation> itemInfo);
    Task<> OpenEtcPanel(RewardInfo reward);

private:
    static std::vector<ReceivedReward> ListedRewards(const ResultPendingInfo& info);
    Task<> TellNewHeroes(Shared<ResultPendingInfo> info); // their cards wait for the player
    // Everything small passes by itself beside the buttons, until the player goes on.
    Task<> TellFinds(Shared<ResultPendingInfo> info);
    Task<> TellNewLevels(NewLevels levels);
    Task<> UntilPassed(Ref<InfoPopup> popup, double most); // seconds
    bool GoesOn() const;
    size_t panelsBefore = 0; // that were open before the player could touch anything
    bool hasWaited = false; // a new hero did, until the player had seen him

public:
    // ---- Rank, chapter and advice (ResultNotices.cpp) ----

    void SetRankupInfo(const ResultPendingInfo& resultInfo);
    Task<> ProcessChapterReward(bool isSecondBox = false); // true: this result has shown another one already
    Task<> ShowChapterMissions(Shared<ChapterMissionInformation> mission = nullptr); // null: that of the battle's act
    Task<> OpenDefeatPanel(bool bFirstDefeat); // ends when the player closes it

private:
    void PostponeChapterReward(); // to the next victory
    Task<> TellDoneTask(); // of this act, while others are left

public:
    // ---- Repeated battles (ResultSeries.cpp) ----

    Task<> RepeatProcess(eRESULT eWin, Shared<ResultPendingInfo> resultInfo);
    static void EndSeries();

private:
    static void AddToTotals(eRESULT eWin, const Shared<RewardInformation>& reward);
    // Each of these tells the player why the series ends, and returns false if it goes on.
    Task<bool> EndsSeries(eRESULT eWin, Shared<ResultPendingInfo> info);
    Task<bool> EndsByNotice();
    Task<bool> EndsByChapter();
    Task<bool> EndsByDefeat(eRESULT eWin, bool bFirstDefeat);
    Task<bool> EndsByCost(Shared<ResultPendingInfo> info);
    Task<> WaitForKeys(Shared<ResultPendingInfo> info, int cost);

public:
    // ---- Ways to go on (ResultNavigation.cpp) ----

    void OnRepeat(Object* Button); // null: the series goes on by itself
    Task<> RepeatFloor();
    void OpenPartyPanel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult, bool ignoreAutoBattle,
                        bool setsOut = false);
    void OpenlMissionViaPartyPane(WORLD_TYPE world, int Act, int Stage, DUNGEON_DIFFICULTY difficulty,
                                  bool setsOut = false);
    void OnPrevStage();
    void OnNextStage();
    Task<> OpenBattleEnterPanel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                bool missionShortcut, BUTTONTYPE btnType);
    void OnMap();
    void OnTown();
    void ToWorld();
    void ToTown();
    void OnEquipment(Object* Button); // null: another screen asks
    void OnRune(Object* Button);
    void OnBattleReport();
    void OnNextBattle(); // the opponents in the arena
    void OnCloseBattleWidget();
    void CloseWaitingPanel();
    void OpenInfo();
    Object* InstantiateToOthers(const Object& prefab); // a copy beside this screen

    Ref<Object> partyScript; // the party screen, once opened
    Ref<BattleEnterInfoScript> battleEnterScript;

private:
    void ShowStageEntry(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult, bool missionShortcut);
    bool MayOpenInventory(Object* button);
    void OpenInventory(Object& inventory, InventoryMenu::CurrentMenu menu, bool hidesStopButton);
};

// A result screen whose template has a game panel of its own.
class ResultFailScript : public ResultScript {
public:
    Ref<Object> GamePanel;
};

} // namespace game
