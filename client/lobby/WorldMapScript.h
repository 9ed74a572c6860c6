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

// The lobby, a component of the UI root: the town with the player's heroes, the story's map, and the functions that
// open all other screens (see LobbyWay.h). `currentMenu` is the menu that is open. Its value outlives the scene, so
// that the lobby opens the same menu after a battle. Each section below names its source file.
//
// When the view changes, a black cover fades in and out again, in a tenth of a second each. References that the scene
// sets may be null.
class WorldMapScript : public Component {
public:
    using ECurrentMenu = game::ECurrentMenu;
    static inline ECurrentMenu& currentMenu = LobbyMenu::current;

    // ---- Panels and the cover of the screen (WorldMapScript.cpp) ----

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
    bool IsReady() const; // the lobby has started, and nothing loads or fades

    // Creates the panel if needed, and returns the panel or its component T. Null: there is no such panel or component.
    static Object* Panel(const std::string& name);
    template <class T>
    static T* Panel(const std::string& name) {
        Object* panel = Panel(name);
        return panel ? panel->component<T>() : nullptr;
    }
    static bool IsShown(const std::string& name);
    static Object* MadePanel(const std::string& name); // null if the panel has not been created yet
    static void ClearObjects(); // releases the lobby's panels that are hidden

    // Fades to black if `reverse` is true, otherwise from black. Returns the seconds needed. `enable` has no effect.
    float SetFadePanel(bool enable, bool reverse, float speed);
    void StartFading(bool bReverse, const std::string& invokeMethod = {}); // calls `invokeMethod` after the fade
    Task<> DarkenFor(Task<> loading); // dims the screen while `loading` runs, then makes the screen black
    bool IsFading() const;
    void TellTop(Name message); // sends a message to the bar at the top
    void TellTop(Name message, bool on);
    void RefreshMyInfo() { TellTop("RefreshInfo"); }
    static void PlayTweens(Object* below);
    static void PlayReverseTweens(Object* below);
    // If the feature is locked, shows the reason beside `anchor` and returns true. If `anchor` is null, returns false.
    bool ShowsLock(Tutorial::LOCK_CATEGORY category, const Object* anchor, bool TBreverse = false,
                   bool LRreverse = false);

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

    // ---- Start, scenery and heroes of the town (LobbyStart.cpp) ----

    Ref<Object> novisitContainer, returnMyWorldBtn;
    std::vector<Ref<Object>> hero_positions; // where the party's heroes stand in the town
    std::vector<Ref<Object>> prev_heroes; // the heroes in the town
    std::vector<int64_t> loadedParty; // `vnum` of the heroes in the town, by party slot; 0: empty slot
    Ref<Object> loadedTheme;
    bool bStarting = false; // the player's data or the town are still loading
    bool bStarted = false; // Initialize has ended
    bool InitializeThemeAndParty = false; // the town's scenery and heroes are loaded, or are loading now
    bool bLoadingTheme = false, bLoadingPaties = false;

    Task<> Initialize();
    // Requests all data of the player that the town shows. If bShowMsg is false, refused requests are only logged.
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

    bool bSavedMapMode = false; // true from HideMap() until ShowPrevMap() shows the town or the map again
    Ref<Object> currentSubMenus;
    // TownSkipToInventoryProcess() opens the inventory whose flag is true: heroes, items or runes.
    bool bHasHeroFullChecher = false, bHasItemFullChecker = false, bHasRuneFullChecker = false;

    void ShowTownMap();
    void SwitchTownToWorldMap();
    void SwitchWorldToTownMap();
    void ShowWorldMap();
    void HideMap();
    bool ShowPrevMap();
    void ReturnMap();
    void OnMap(Toggle* toggle);
    void SetMiddleMenu(bool bActive);
    void ShowTown(bool show); // shows or hides the town's scenery and heroes
    void OpenShopSubMenu(Button* button = nullptr);
    void OpenDungeonSubMenu(Button* button = nullptr);
    void ShowDungeonSubMenu();
    void CloseDungeonSubMenu();
    void SwitchDungeonSubMenuToMap();
    void CloseSubMenu();
    void CloseDungeonToolTip();
    void SwitchSubMenuToShowTownMap();

    Task<> ShowTownMapProcess(bool greets = true); // with `greets`, also runs CheckArrival() and waits for its end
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
    void OpenInventoryOf(SLOT_TYPE full); // opens the list where the player can make room for this type
    void ReopenInventory(); // opens the inventory at InventoryMenu::currentMenu
    Task<> StartOpenInventory(INVENTORY_TYPE type);
    void CloseInventory();
    void InvokeCloseInventory();
    Task<> ReturnToDungeon(); // reopens the dungeon screen from which the player opened the inventory
    void SetInvPreviewMode(bool bTurnOn);
    void OnGoCatalogue();
    Task<> GoToHeroCatalogue();

    // ---- Panels (LobbyPanels.cpp). Features declare the ways to their own panels, see LobbyWay.h ----

    static inline bool IsActivedFestivalObj = false; // the festival's screen is open, or opens when the town appears
    int FestivalQuestId = -1;
    Ref<Object> CrystalShopPanelScript, guildWarScriptObj;
    Ref<Object> GuildIcon, friendLockIcon;

    void ShowNotYet(); // shows the message that the game does not have this feature yet
    bool IsThere(const std::string& panel); // whether the game has this panel; if not, shows a message
    void ShowTownInstead(); // called if a menu can't open: shows the town if the lobby is still starting
    static Task<> PreparePanel(std::string name); // loads a panel over several frames, before it is opened
    static Object* OpenPanel(const std::string& name, bool popup = false); // the caller fills the panel
    static void ClosePanel(const std::string& name);
    static void ReleasePanel(const std::string& name); // destroys the panel; the next opening creates it again
    void HideMenus(); // bottomLeftMenu and middleMenu
    void ShowMenus();
    const Object* ShopEntry(std::string_view name) const; // finds an entry of ShopSubMenu; null: no such entry

    void OpenMyInfoPopup(Button* button = nullptr);
    void CloseMyInfoPopup();
    void OpenHelp(const HelpScript::HelpInfo& info);
    void OpenOptionMenu();

    // ---- The road into a battle (WorldMapRoad.cpp) ----

    Shared<EnterStageScript::CScenarioPartyInfo> currentScenarioPartyInfo; // kept for EnterScenario() during the fade

    void OpenBattleInfo(WORLD_TYPE world, int Act, int Stage, DUNGEON_DIFFICULTY difficulty,
                        const std::string& DungenNewDiffculty = {}); // if not empty, replaces the difficulty's name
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
    // The first three icons are shown while LOCK_CATEGORY::ETC is locked, the fourth while LOCK_CATEGORY::GUILD is
    // locked.
    std::vector<Ref<Object>> LockIcons;
    std::vector<Ref<Object>> TutorialGuideMakers;
    Ref<Object> summonCardPrefab, summonCard10Prefab, summonCardInstance;
    Ref<Object> currentQuestComplete;

    void UpdateNotifies();
    void LockIconInit();
    void TutorialGuildMakerInit();
    void UpdateDailyQuestClearStatus();
    void ShowCompletedQuest(); // called in each frame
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
    static void EndVisit(); // restores the player's own heroes and items
    void ShowOtherUser();
    Task<> GoOtherUser();
    void CloseOtherUser();
    void SwitchOtherUser();
    Task<> CloseOtherUserProcess();
    void ReloadLobby();

    // ---- What greets the player in the town (LobbyNotices.cpp) ----

    static inline std::vector<int64_t> AlreadyShowNotice; // ids of notices shown since the login
    static inline bool bOpendNotice = false;

    Task<> CheckArrival(); // runs the following checks one after the other
    Task<> CheckNotice(bool bForceOpen);
    Task<> CheckAttendance(bool bForce);
    Task<> CheckRefreshLimitedGoodsInfo();
    // These show an offer, and return true when the player has closed it. False: there is no offer for today.
    Task<bool> CheckLuckMallPackagePopUp();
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
