// Switches between the town, the story's map and the sub-menus of dungeons and shops.
#include "client/assets/UtilAssets.h"
#include "client/data/Stages.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/MyInfoScript.h"
#include "client/lobby/SubmenuScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/StageProgress.h"
#include "client/story/WorldInfoScript.h"
#include "client/story/WorldMapGrid.h"
#include "client/ui/StartFadeScript.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Scene.h"
#include "engine/draw/WarmUp.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void WorldMapScript::ShowTown(bool on) {
    setShown(TownMap, on);
    if (!hero_positions.empty() && hero_positions[0]) hero_positions[0]->parent()->show(on);
}

static void hideMapPanels() {
    for (const char* name : {"World", "WorldUI"})
        if (Object* panel = WorldMapScript::MadePanel(name)) panel->hide();
}

void WorldMapScript::SetMiddleMenu(bool bActive) {
    setShown(middleMenu, bActive && !bVisitOtherUserMode && !Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC));
}

// ---- The town ----

void WorldMapScript::ShowTownMap() { start(ShowTownMapProcess()); }

// Whether the town stays open behind this menu. All other menus hide the town, and show it again when they close.
static bool keepsTownOpen(ECurrentMenu menu) {
    const LobbyWay* way = LobbyWay::To(menu);
    return menu == ECurrentMenu::Town || menu == ECurrentMenu::Shop || (way && way->isOverTown);
}

Task<> WorldMapScript::ShowTownMapProcess(bool greets) {
    currentMenu = ECurrentMenu::Town;
    TellTop("TogglePortrait", true);
    TellTop("SetBasePortrait");
    if (!InitializeThemeAndParty) co_await LoadThemeProcess();
    co_await LoadPaties(false);
    if (bLoadingTheme || bLoadingPaties) // another call is still loading the town
        co_await until([this] { return !bLoadingTheme && !bLoadingPaties; });
    InitializeThemeAndParty = true;
    co_await prepared(loadedTheme); // the ground's texture may have to be uploaded to the GPU again
    if (!keepsTownOpen(currentMenu)) co_return; // the player has opened another menu, which hides the town
    SetFadePanel(true, false, bStarted ? 10 : 1000); // 1000 skips the fade, which the loading screen would hide
    hideMapPanels();
    if (IsShown("CostumeShop")) UILoadManager::Instance().Close(*Panel("CostumeShop"));
    if (TownMap) {
        ShowTown(true);
        setShown(bottomLeftMenu, true);
        SetMiddleMenu(true);
    }
    if (IsActivedFestivalObj) object().send("OpenFestival");
    if (!greets) co_return;
    Tutorial::SendTutorialMessage("EVENT_LOBBY");
    co_await CheckArrival();
    if (currentMenu != ECurrentMenu::Town) co_return; // keeps the map, which the player may have opened again
    for (const char* name : {"World", "WorldUI"})
        if (MadePanel(name)) UtilFunctions::GetPrefabLoadManager()->Release(name);
}

void WorldMapScript::ReturnMap() {
    currentMenu = ECurrentMenu::Town;
    start(ShowTownMapProcess());
    UpdateNotifies();
}

void WorldMapScript::SwitchWorldToTownMap() {
    if (InitializeThemeAndParty) return callLater("ShowTownMap", SetFadePanel(true, true, 10));
    start(InitializeThemeAndPartyProcess());
}

Task<> WorldMapScript::InitializeThemeAndPartyProcess() {
    co_await realSeconds(SetFadePanel(true, true, 10));
    co_await LoadThemeProcess();
    co_await LoadPaties(false);
    InitializeThemeAndParty = true;
    ShowTownMap();
}

// ---- The map ----

// Opens the story's map at the next stage, since the button that calls this shows the name of that stage. Otherwise the
// map would open where the player has last looked.
void WorldMapScript::SwitchTownToWorldMap() {
    if (!IsThere("World")) return;
    if (const auto next = nextStoryStage(user())) rememberStage(next->world, next->act, next->stage, next->difficulty);
    start(ShowWorldMapProcess());
}

static Task<> prepareMap() {
    co_await nextFrame(); // lets DarkenFor() dim the screen first
    const Ref<Object> map = WorldMapScript::GetWorldMap();
    if (!map) co_return;
    std::vector<Ref<Object>> parts;
    for (Object& part : map->children()) parts.emplace_back(part);
    co_await warmUpAll(parts);
    co_await until([map] { return !map || prepare(*map); });
}

Task<> WorldMapScript::ShowWorldMapProcess() {
    currentMenu = ECurrentMenu::Adventure;
    Object* made = MadePanel("World");
    if (!made || !prepare(*made)) { // loads the map over several frames, so that the game doesn't freeze
        const BusySign busy; // blocks touches: panels opened now would lie below the map
        const Guard lightens([this] { StartFading(false); }); // undoes DarkenFor(), also after an early return
        co_await DarkenFor(prepareMap());
        if (currentMenu != ECurrentMenu::Adventure) co_return; // the player has gone elsewhere
        const Object* map = MadePanel("World");
        if (!map) co_return ShowTownMap(); // the map's file is damaged
        if (map->isShown()) co_return;
    }
    ShowWorldMap();
    co_await nextFrame();
}

void WorldMapScript::ShowWorldMap() {
    if (fadePanel) {
        fadePanel->setEnabled(true);
        fadePanel->Reverse = false;
        fadePanel->Play();
    }
    if (Object* map = GetWorldMap()) {
        map->show();
        setShown(bottomLeftMenu, false);
        SetMiddleMenu(false);
        if (WorldInfoScript* info = GetWorldInfo()) info->Initialize();
        if (WorldMapGrid* grid = map->below<WorldMapGrid>(Hidden::Include)) grid->Initialize(true);
    }
    ShowTown(false);
    currentMenu = ECurrentMenu::Adventure;
    TellTop("TogglePortrait", false);
    Tutorial::SendTutorialMessage("EVENT_ADVENTURE");
}

void WorldMapScript::HideMap() {
    bSavedMapMode = true;
    hideMapPanels();
    ShowTown(false);
    TellTop("TogglePortrait", true);
}

bool WorldMapScript::ShowPrevMap() {
    if (!bSavedMapMode) return false;
    if (currentMenu == ECurrentMenu::Adventure) {
        if (Object* map = GetWorldMap()) map->show();
    } else if (currentMenu == ECurrentMenu::Town) {
        start(ShowTownMapProcess());
    }
    bSavedMapMode = false;
    return true;
}

void WorldMapScript::OnMap(Toggle* toggle) {
    if (!toggle->isOn()) return;
    const bool restored = ShowPrevMap();
    if (currentMenu != ECurrentMenu::Town) return;
    if (restored) toggle->set(false);
    else ShowWorldMap();
}

// ---- Sub-menus ----

static void refreshSubMenu(const Ref<Object>& menu) {
    for (Object* above = menu.get(); above; above = above->parent())
        if (auto* script = above->component<SubmenuScript>()) return script->Initialize();
}

static void open(const Ref<Object>& panel) {
    if (panel && !panel->isShown()) UILoadManager::Instance().Open(*panel);
}

void WorldMapScript::OpenShopSubMenu(Button*) {
    currentMenu = ECurrentMenu::Shop;
    open(ShopSubMenu);
    currentSubMenus = ShopSubMenu;
    PlayTweens(ShopSubMenu.get());
    TellTop("TogglePortrait", false);
    Tutorial::SendTutorialMessage("EVENT_SHOP_SUBMENU_OPEN");
    refreshSubMenu(DungeonSubMenus);
    TutorialGuildMakerInit();
}

void WorldMapScript::OpenDungeonSubMenu(Button* button) {
    if (ShowsLock(Tutorial::LOCK_CATEGORY::ETC, button ? &button->object() : nullptr)) return;
    if (std::exchange(currentMenu, ECurrentMenu::Dungeon) == ECurrentMenu::Town)
        StartFading(true, "ShowDungeonSubMenu");
    else ShowDungeonSubMenu();
    Tutorial::SendTutorialMessage("EVENT_DUNGEON");
    refreshSubMenu(DungeonSubMenus);
}

void WorldMapScript::ShowDungeonSubMenu() {
    StartFading(false);
    if (!InitializeThemeAndParty) start(LoadTown()); // after a battle, the town is not loaded yet
    open(DungeonSubMenus);
    currentSubMenus = DungeonSubMenus;
    TellTop("TogglePortrait", false);
    setShown(bottomLeftMenu, false);
    SetMiddleMenu(false);
}

void WorldMapScript::CloseDungeonSubMenu() { StartFading(true, "SwitchDungeonSubMenuToMap"); }

void WorldMapScript::SwitchDungeonSubMenuToMap() {
    StartFading(false);
    if (myInfoScript) myInfoScript->object().show();
    CloseSubMenu();
}

void WorldMapScript::CloseSubMenu() {
    if (currentSubMenus && currentSubMenus == DungeonSubMenus) StartFading(true, "SwitchSubMenuToShowTownMap");
    else SwitchSubMenuToShowTownMap();
}

void WorldMapScript::CloseDungeonToolTip() {
    if (!DungeonSubMenus) return;
    for (Toggle* tip : DungeonSubMenus->allBelow<Toggle>())
        if (tip->isOn()) tip->set(false);
}

void WorldMapScript::SwitchSubMenuToShowTownMap() {
    CloseDungeonToolTip();
    if (currentSubMenus) UILoadManager::Instance().Withdraw(*currentSubMenus); // closes only this menu
    currentSubMenus = nullptr;
    TellTop("TogglePortrait", true);
    setShown(bottomLeftMenu, true);
    SetMiddleMenu(true);
    start(ShowTownMapProcess());
    UpdateNotifies();
}

// ---- From the party screen to a full inventory, where the player makes room for a battle's rewards ----

void WorldMapScript::DirectToInventory_Dungeon() {
    UILoadManager::Instance().AllClose();
    TownSkipToInventoryProcess();
}
void WorldMapScript::DirectToInventory_SubDungen() {
    currentSubMenus = nullptr;
    DirectToInventory_Dungeon();
}

void WorldMapScript::TownSkipToInventoryProcess() {
    currentMenu = ECurrentMenu::Town;
    TellTop("TogglePortrait", true);
    TellTop("SetBasePortrait");
    SetFadePanel(true, false, 1000);
    hideMapPanels();
    ShowTown(true);
    setShown(bottomLeftMenu, true);
    SetMiddleMenu(true);
    if (std::exchange(bHasHeroFullChecher, false)) OnOpenHeroInventory();
    else if (std::exchange(bHasItemFullChecker, false)) OpenItemInventory();
    else if (std::exchange(bHasRuneFullChecker, false)) OpenRuneInventory();
    // If no inventory has opened, the player stays in the town, which may not be loaded yet.
    if (currentMenu == ECurrentMenu::Town && !InitializeThemeAndParty) ShowTownMap();
}

Task<> WorldMapScript::SwitchWorldToQuestProcess() {
    BusySign busy;
    co_await seconds(0.5);
    if (!InitializeThemeAndParty) {
        InitializeThemeAndParty = true;
        co_await LoadThemeProcess();
        co_await LoadPaties(false);
    }
    hideMapPanels();
    ShowTown(true);
    setShown(bottomLeftMenu, true);
    SetMiddleMenu(true);
    currentMenu = ECurrentMenu::Town;
    object().send("ShowQuest");
}

} // namespace game
