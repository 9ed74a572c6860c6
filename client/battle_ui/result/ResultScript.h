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

// The result screen of a battle: the outcome, the heroes and what they gained, the rewards, and the buttons to go on.
// It covers the battle's last scene. The HUD makes it from the template "BattleResult" and calls Initialize.
class ResultScript : public Component {
public:
    MEMBER_ENUM(eRESULT, LOSE, WIN, DRAW);
    MEMBER_ENUM(BUTTONTYPE, NONE, PREV_BUTTON, NEXT_BUTTON); // the button by which the player chooses another stage

    // The argument of "Initialize" for arenaResultScript and worldBossResultScript.
    struct Outcome {
        eRESULT eWin{};
        Shared<ResultPendingInfo> resultInfo;
        Shared<UserPlayData> playData; // null if the result had to wait for a story scene
        int myPrevScore = 0, enemyPrevScore = 0;
        int64_t damage = 0; // done to the world boss
    };

    static Ref<ResultScript> Current; // the result screen that was created last; null after its destruction

    // ---- Set by the template ----

    Ref<HeroSlot> heroBaseSlot; // copied for each hero that fought
    Ref<Grid> heroGrid;
    Ref<Widget> heroes_bg_widget;
    int heroes_4_width = 0, heroes_5_width = 0;
    Ref<Grid> rewardGrid, battleInfoGrid;
    Ref<ScrollView> rewardScrollView, battleInfoScrollView;
    Ref<Label> ExpLabel, PlayTimeLabel, Coin, guildScoreLabel;
    Ref<Object> PlayTimeBestScoreObj, guildScoreContainer;
    Ref<Object> goldContainer, experienceContainer, damageContainer; // after a guild's raid, only the damage is shown
    Ref<Label> damageLabel;
    // Each reward gets a copy of one of these four slots.
    Ref<HeroSlot> rewardHeroSlot;
    Ref<ItemSlot> rewardItemSlot;
    Ref<RuneSlot> rewardRuneSlot;
    Ref<RewardETCSlot> rewardEtcSlot;
    Ref<Label> rewardsAmountLabel;
    Ref<Object> noItemLabel;
    Ref<Localized> battleSceneName;
    Ref<Object> heroPopupPanel, ItemPopupPanel, EtcPopupPanel;
    Ref<Object> foodPopupPanel; // for a found hero who can't fight, but is used up to improve others
    Ref<Object> levelPopupPanel; // tells the player his new level
    Ref<Object> DefeatPanel;
    Ref<Object> chapterMissionPanel; // null: the screen "ChapterMission" is used
    float CoinLengthT = 1; // seconds in which the numbers count up
    Ref<Button> prevStageButton, nextStageButton, replayButton, mapButton, EqupmentButton, battleReportButton,
        townButton;
    // These replace replayButton and nextStageButton after a defeat, and where no next stage is open.
    Ref<Button> repeatFirstButton, nextAfterwardsButton;
    Ref<Button> leaveButton; // replaces mapButton where the result offers no other battle
    Ref<Object> nextStageNewObject, nextAreaRecommend;
    Ref<Object> ReplayLockIcon, PreviousLockIcon, NextLockIcon, EquipLockIcon;
    Ref<Object> waitingPanel; // shown while a repeated battle waits for keys
    Ref<Object> TopMenuPanel, TopMenuMailNotify;
    std::vector<Ref<Button>> TopMenuButtons; // for keys, money and mail, above the result
    Ref<BattleReportScript> battleReportScript;
    Ref<Object> arenaResultScript, worldBossResultScript; // shown instead of ResultWidgetObject
    Ref<Object> BattleList; // the arena's list of opponents
    Ref<Object> ResultWidgetObject;
    Ref<Object> BattleResultSceneObject, BattleResultSceneWin, BattleResultSceneLose;
    float ResultPanelTimingWin = 1.5f, ResultPanelTimingLose = 0.1f; // seconds until heroes and rewards are shown
    Ref<Object> RankUpObj;
    std::vector<Ref<Object>> TutorialGuildMakers; // tutorial guides that start when the buttons appear

    // ---- From the end of the battle to its result (ResultScript.cpp, ResultPendingInfo.cpp) ----

    void Initialize(eRESULT bWin);
    Task<> DoPrologueScenario();
    Task<> OpenResultProcess(eRESULT bWin);
    static Shared<UserPlayData> BuildPlayData();
    // Returns a new record of all that the result shows. Its object is destroyed with the battle's scene, unless the
    // caller passes the object to KeepInSession.
    static ResultPendingInfoComp* BuildPendingResult(Shared<RewardInformation> rewardInfo, bool bFirstDefeat,
                                                     Shared<DungeonRankInfo> rankInfo, int prevBestPlayTime);
    void onCreated() override;

    Shared<ResultPendingInfo> currentResultInfo; // null until the result is shown
    bool bTransitionToWorld = false; // the player is leaving for the lobby

private:
    Shared<UserPlayData> lastPlayData;
    int myPrevScore = 0, enemyPrevScore = 0; // arena scores before this battle

public:
    // ---- The sequence that shows the result (ResultSequence.cpp) ----

    Task<> ResultProcess(eRESULT eWin, Shared<ResultPendingInfo> resultInfo, Shared<UserPlayData> playData);
    void SetResultButtons(eRESULT eWin);
    static std::string LessonDue(); // returns what the tutorial requires before the next stage; empty: nothing
    void CheckTutorialLockIcons();
    void EnableButtons(bool on);
    // Starts the task on the result screen, so that it goes on while `panel` is hidden, for example behind the shop.
    static void StartFor(Component& panel, Task<> task);
    // Announces the next completed quest and waits until the player closes the notice. Returns false if there is none.
    static Task<bool> TellCompletedQuest();
    void onFrame() override;

private:
    Task<> ShowOutcome(eRESULT eWin, Shared<ResultPendingInfo> info);
    bool ShowOwnPanel(eRESULT eWin, const Shared<ResultPendingInfo>& info, const Shared<UserPlayData>& playData);
    void ShowWaysHome();
    void ShowHeroes(const ResultPendingInfo& info, bool isWon);
    void RefreshHeroes(); // shows what has changed while the player was in the inventory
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

    std::vector<Ref<HeroLevelupSlot>> levelBars; // one for each hero; null if the hero's slot has no bar
    std::vector<int> levelsBefore;
    bool skipsWaits = false; // true after a touch: the final numbers appear at once
    bool wasResultSeen = true; // whether ResultWidgetObject was visible in the last frame
    bool isMenuReady = false; // true a second after menuBlockedAt
    double menuBlockedAt = 0; // real time of the last frame in which TopMenuButtons had to stay disabled

public:
    // ---- Rewards (ResultRewards.cpp) ----

    void InitializeRewardSlot(const ResultPendingInfo& info);
    // In a tower, returns the part of the gold that exceeds the stage's usual amount; elsewhere 0.
    static int GetGoldReward(int Gold, const ResultPendingInfo& resultInfo);
    Task<> PopupReward(Shared<RewardInformation> info, std::string title, Shared<ResultPendingInfo> resultInfo);
    Task<> OpenHeroPanel(Shared<CharacterInformation> heroInfo);
    Task<> OpenItemPanel(Shared<NewItemInformation> itemInfo);
    Task<> OpenEtcPanel(RewardInfo reward);

private:
    static std::vector<ReceivedReward> ListedRewards(const ResultPendingInfo& info);
    Task<> TellNewHeroes(Shared<ResultPendingInfo> info); // shows each of them in a pop-up until the player closes it
    // Shows all rewards except new heroes one by one, in pop-ups that close by themselves. Stops if the player opens
    // another screen.
    Task<> TellFinds(Shared<ResultPendingInfo> info);
    Task<> TellNewLevels(NewLevels levels);
    Task<> CloseAfter(Ref<InfoPopup> popup, double maxSeconds); // closes it earlier if another screen opens
    bool PlayerGoesOn() const;
    size_t openPanelsBefore = 0; // number of open screens when the buttons appeared
    bool hasShownNewHero = false; // the player had to close the pop-up of a new hero

public:
    // ---- Rank, chapter and advice (ResultNotices.cpp) ----

    void SetRankupInfo(const ResultPendingInfo& resultInfo);
    // Shows the panel of a complete chapter mission (the quests of one act). `isSecondBox`: the player has just closed
    // another pop-up, so the panel may wait for the next victory.
    Task<> ProcessChapterReward(bool isSecondBox = false);
    Task<> ShowChapterMissions(Shared<ChapterMissionInformation> mission = nullptr); // null: the mission of this act
    Task<> OpenDefeatPanel(bool bFirstDefeat); // the task ends when the player closes the panel

private:
    void MarkCompleteMissions();
    Task<> TellDoneTask(); // announces a completed quest of this act's mission while the mission is incomplete

public:
    // ---- Repeated battles (ResultSeries.cpp) ----

    Task<> RepeatProcess(eRESULT eWin, Shared<ResultPendingInfo> resultInfo);
    static void EndSeries();

private:
    static void AddToTotals(eRESULT eWin, const Shared<RewardInformation>& reward);
    // The functions named Ends... return whether the repeated battles end now, and tell the player why.
    Task<bool> EndsSeries(eRESULT eWin, Shared<ResultPendingInfo> info);
    Task<bool> EndsByNotice();
    Task<bool> EndsByChapter();
    Task<bool> EndsByDefeat(eRESULT eWin, bool bFirstDefeat);
    Task<bool> EndsByCost(Shared<ResultPendingInfo> info);
    Task<> WaitForKeys(Shared<ResultPendingInfo> info, int cost);

public:
    // ---- What the buttons do (ResultNavigation.cpp) ----

    void OnRepeat(Object* Button); // `Button` is null if battles repeat automatically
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
    void OnEquipment(Object* Button); // `Button` is null if another screen calls this
    void OnRune(Object* Button);
    void OnBattleReport();
    void OnNextBattle(); // shows the arena's list of opponents
    void OnCloseBattleWidget();
    void CloseWaitingPanel();
    void OpenInfo();
    Object* InstantiateToOthers(const Object& prefab); // returns a copy with the same parent as this screen

    Ref<Object> partyScript; // the party screen, once opened
    Ref<BattleEnterInfoScript> battleEnterScript;

private:
    void ShowStageEntry(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult, bool missionShortcut);
    bool MayOpenInventory(Object* button);
    void OpenInventory(Object& inventory, InventoryMenu::CurrentMenu menu, bool hidesStopButton);
};

// Exists only for templates that set GamePanel, which no code uses.
class ResultFailScript : public ResultScript {
public:
    Ref<Object> GamePanel;
};

} // namespace game
