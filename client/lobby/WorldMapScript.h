#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/assets/PrefabLoadManager.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/data/Enumerations.h"
#include "client/model/CrystalShop.h"
#include "client/model/LobbyMenu.h"
#include "client/model/PartyScreen.h"
#include "client/model/Tutorial.h"
#include "client/ui/HelpScript.h"
#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Label;
class SoundClip;
class Toggle;
} // namespace engine

namespace game {

class MyInfoScript;
class StartFadeScript;
class WorldInfoScript;
class CharacterInformation;
struct GuildInfo;
struct FriendInformation;

// The lobby, on the root of its screen: the camp with the player's heroes, the story's map, and what the ways to all
// other screens share. `currentMenu` says what is open. It outlives the scene, so that the lobby opens the same menu after a battle.
// One source for each heading.
//
// A change of the view covers the screen for a tenth of a second. Objects that the scene sets may be null.
class WorldMapScript : public Component {
public:
    using ECurrentMenu = game::ECurrentMenu;
    static inline ECurrentMenu& currentMenu = LobbyMenu::current;

    // ---- The hub (WorldMapScript.cpp) ----

    Ref<MyInfoScript> myInfoScript; // the bar at the top
    Ref<Object> bottomLeftMenu, middleMenu, ShopSubMenu, DungeonSubMenus;
    Ref<Object> TownMap, mainCam, previewCamForInv, previewModelForInv;
    Ref<StartFadeScript> fadePanel;
    Ref<SoundClip> BGM;

    MyInfoScript* GetMyInfo() const;
    Object* GetMainCamera() const { return mainCam.get(); }
    Object* GetPreviewCamForInv() const { return previewCamForInv.get(); }
    Object* GetPreviewModelForInv() const { return previewModelForInv.get(); }
    bool IsLoadedWorldMap() const { return false; }
    bool IsReady() const; // the player can touch what he sees

    // A panel by its name, from PrefabLoadManager. Null while it is not there, or has no such component.
    static Object* Panel(const std::string& name);
    template <class T>
    static T* Panel(const std::string& name) {
        Object* panel = Panel(name);
        return panel ? panel->component<T>() : nullptr;
    }
    static bool IsShown(const std::string& name);
    static Object* MadePanel(const std::string& name); // null if it has not been asked for
    static void ClearObjects(); // releases hidden panels

    float SetFadePanel(bool enable, bool reverse, float speed); // reverse: covers. Returns how long it takes
    void StartFading(bool bReverse, const std::string& invokeMethod = {}); // calls that operation afterwards
    Task<> DarkenFor(Task<> loading); // when it has ended, it gets dark, and this ends, too
    bool IsFading() const;
    void TellTop(Name message); // the bar at the top
    void TellTop(Name message, bool on);
    void RefreshMyInfo() { TellTop("RefreshInfo"); }
    static void PlayTweens(Object* below);
    static void PlayReverseTweens(Object* below);
    // Shows why a feature is closed, beside the anchor. Without one nothing is closed.
    bool ShowsLock(Tutorial::LOCK_CATEGORY category, const Object* anchor, bool TBreverse = false,
                   bool LRreverse = false);

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

    // ---- Start-up, the town's place and heroes (LobbyStart.cpp) ----

    Ref<Object> novisitContainer, returnMyWorldBtn;
    std::vector<Ref<Object>> hero_positions; // where the party stands
    std::vector<Ref<Object>> prev_heroes; // who stands there
    std::vector<int64_t> loadedParty; // their numbers, by slot of the party
    Ref<Object> loadedTheme;
    bool bStarting = false; // the player's data or the place are still on their way
    bool bStarted = false; // Initialize has ended
    bool InitializeThemeAndParty = false; // both are loaded
    bool bLoadingTheme = false, bLoadingPaties = false;

    Task<> Initialize();
    // Asks for all that the town shows of the player. Refusals are shown to him, or only logged.
    Task<> RenewPlayer(bool bShowMsg = true);
    Task<> InitializeUserData();
    Task<> UpdateUserData(bool bShowMsg = true);
    Task<> InitializeDungeons(bool bShowMsg = true);
    Task<> InitializeGuildRaid();
    void StartInitializeUserData();
    Task<> LoadThemeProcess();
    Task<> LoadTown();
    Task<> LoadPaties(bool bForceLoad);
    void ReopenMenu(ECurrentMenu menu);
    void PlaceHero(Object& source, Object& place);

    // ---- Town, map and sub-menus (LobbyViews.cpp) ----

    bool bSavedMapMode = false; // HideMap has hidden a view
    Ref<Object> currentSubMenus;
    bool bHasHeroFullChecher = false, bHasItemFullChecker = false, bHasRuneFullChecker = false; // leads there

    void ShowTownMap();
    void SwitchTownToWorldMap();
    void SwitchWorldToTownMap();
    void ShowWorldMap();
    void HideMap();
    bool ShowPrevMap();
    void ReturnMap();
    void OnMap(Toggle* toggle);
    void SetMiddleMenu(bool bActive);
    void ShowTown(bool show); // the camp and its heroes
    void OpenShopSubMenu(Button* button = nullptr);
    void OpenDungeonSubMenu(Button* button = nullptr);
    void ShowDungeonSubMenu();
    void CloseDungeonSubMenu();
    void SwitchDungeonSubMenuToMap();
    void CloseSubMenu();
    void CloseDungeonToolTip();
    void SwitchSubMenuToShowTownMap();

    Task<> ShowTownMapProcess(bool greets = true); // with greetings, it ends when they are closed
    Task<> ShowWorldMapProcess();
    Task<> InitializeThemeAndPartyProcess();
    Task<> SwitchWorldToQuestProcess();
    void TownSkipToInventoryProcess();
    void DirectToInventory_Dungeon();
    void DirectToInventory_SubDungen();

    // ---- Heroes, items and the catalogue (LobbyInventory.cpp) ----

    MEMBER_ENUM(INVENTORY_TYPE, HERO, ITEM, RUNE, HERO_FUSION, HERO_AWAKE, HERO_TRANS, ITEM_GRINDER);
    bool bEnterCatalogue = false;

    void OnOpenHeroInventory(Button* button = nullptr);
    void ShowHeroInventory(bool bShow);
    void OpenHeroFusionInventory();
    void OpenHeroAwakeInventory();
    void OpenHeroTransInventory();
    void OnOpenItemInventory(Toggle* toggle);
    void OpenItemInventory();
    void OpenRuneInventory();
    void OpenItemGrinderInventory();
    void OpenInventory(INVENTORY_TYPE type);
    void OpenInventoryOf(SLOT_TYPE full); // where the player can make room
    void ReopenInventory(); // on the menu that InventoryMenu names
    Task<> StartOpenInventory(INVENTORY_TYPE type);
    void CloseInventory();
    void InvokeCloseInventory();
    Task<> ReturnToDungeon(); // from whose sheet the player has come
    void SetInvPreviewMode(bool bTurnOn);
    void OnGoCatalogue();
    Task<> GoToHeroCatalogue();

    // ---- Panels (LobbyPanels.cpp). Each feature declares the ways to its own, see LobbyWay.h. ----

    static inline bool IsActivedFestivalObj = false; // open, or opens with the town
    int FestivalQuestId = -1;
    Ref<Object> CrystalShopPanelScript, guildWarScriptObj;
    Ref<Object> GuildIcon, friendLockIcon;

    void ShowNotYet(); // what the game does not have yet
    bool IsThere(const std::string& panel); // otherwise says so
    void ShowTownInstead(); // if the lobby was to open with a menu that is closed
    static Task<> PreparePanel(std::string name); // over several frames, before it is opened
    static Object* OpenPanel(const std::string& name, bool popup = false); // does not fill it
    static void ClosePanel(const std::string& name);
    static void ReleasePanel(const std::string& name); // the next opening makes it anew
    void HideMenus(); // those at the bottom and in the middle
    void ShowMenus();
    const Object* ShopEntry(std::string_view name) const; // in the sub-menu of the shops

    void OpenMyInfoPopup(Button* button = nullptr);
    void CloseMyInfoPopup();
    void OpenHelp(const HelpScript::HelpInfo& info);
    void OpenOptionMenu();

    // ---- The road into a battle (WorldMapRoad.cpp) ----

    Shared<EnterStageScript::CScenarioPartyInfo> currentScenarioPartyInfo; // waits for the cover of the screen

    void OpenBattleInfo(WORLD_TYPE world, int Act, int Stage, DUNGEON_DIFFICULTY difficulty,
                        const std::string& DungenNewDiffculty = {}); // replaces the name of the difficulty
    void CloseBattleInfo();
    void OpenBattleParty(const PartyScreen::Request& request);
    void CloseBattleParty();
    static EnterStageScript* BuildEnterStageScript(); // a new loader for one battle
    void SwitchToScenario(Shared<EnterStageScript::CScenarioPartyInfo> scenarioPartyInfo);
    void EnterScenario();
    static void SetWorldMapForDungeon(WORLD_TYPE world) { LobbyMenu::SetWorldMapForDungeon(world); }

    // ---- The story's map (LobbyMap.cpp) ----

    static Object* GetWorldMap();
    static WorldInfoScript* GetWorldInfo();
    void OpenChapterReward(WORLD_TYPE world, int act, DUNGEON_DIFFICULTY difficult);
    void OpenWorldDropInfo();
    void CloseWorldDropInfo();

    // ---- Badges, locks and shortcuts (LobbyBadges.cpp) ----

    Ref<Object> HeroNotify, FriendNotify, MailNotify, QuestNotify, ShopNotify, GuildNotify, DungeonNotify,
        NewGuildMessageNotify;
    Ref<Label> NewGuildMessage, DailyQuestClearStatus;
    Ref<Object> InvLockIcon, CBTSurveyButton;
    std::vector<Ref<Object>> LockIcons; // three that open with the tutorial; guild
    std::vector<Ref<Object>> TutorialGuideMakers;
    Ref<Object> summonCardPrefab, summonCard10Prefab, summonCardInstance;
    Ref<Object> currentQuestComplete;

    void UpdateNotifies();
    void LockIconInit();
    void TutorialGuildMakerInit();
    void UpdateDailyQuestClearStatus();
    void ShowCompletedQuest(); // in each frame
    void CompleteQuestEnd();
    bool QuestShortCut(QUEST_CATEGORY category, QUEST_SHORTCUT shortcut, std::string& local_str);
    void GoQuestMenu(QUEST_CATEGORY desiredCate);
    void GoFestivalMenu(int questId);
    Task<> GoQuestMenuProcess(QUEST_CATEGORY desiredCate);
    Task<> GoFestivalMenuProcess(int questId);
    Task<> LeavePresentView();
    static std::string latestMessage(const GuildInfo& guild);
    void CheckUserLevelUpResult();
    void DoCheckUserLevelUpResult();
    void StartSummmonCard(std::vector<Shared<CharacterInformation>> newHeroes, SUMMON_TYPE summonType);
    std::string SurveyUrl;
    void OnCBTSurvey();

    // ---- Visits to other players (LobbyVisits.cpp) ----

    static inline bool& bVisitOtherUserMode = LobbyMenu::bVisitOtherUserMode;
    static inline int64_t visitOtherUserNID = 0;
    static inline Shared<FriendInformation> visitOtherUserFI;

    void OpenOtherUser(int64_t pzguid);
    static void EndVisit(); // gives the player the own belongings back. The next lobby is the own one
    void ShowOtherUser();
    Task<> GoOtherUser();
    void CloseOtherUser();
    void SwitchOtherUser();
    Task<> CloseOtherUserProcess();
    void ReloadLobby();

    // ---- What greets the player in the town (LobbyNotices.cpp) ----

    static inline std::vector<int64_t> AlreadyShowNotice; // since the login
    static inline bool bOpendNotice = false;

    Task<> CheckArrival(); // the following, one after the other
    Task<> CheckNotice(bool bForceOpen);
    Task<> CheckAttendance(bool bForce);
    Task<> CheckRefreshLimitedGoodsInfo();
    Task<bool> CheckLuckMallPackagePopUp(); // false, like the next ones: nothing is offered, or it was shown today
    Task<bool> CheckEventPackagePopUp();
    Task<bool> CheckSeason3PackagePopUp();
    Task<bool> CheckSequentialPackagePopUp();
    Task<bool> CheckStarterPackagePopUp();
    void OpenNotice();
    void OpenAttendance();
};

namespace UtilFunctions {
WorldMapScript* GetWorldMapScript(); // null outside the lobby
}

} // namespace game
