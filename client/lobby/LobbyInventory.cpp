// Opens and closes the inventory of heroes, items and runes, and opens the catalogue of all heroes.
#include <algorithm>

#include "client/assets/UtilAssets.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/InventoryMenu.h"
#include "client/model/UserDataManager.h"
#include "client/story/WorldInfoScript.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Scene.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static constexpr const char* inventory = InventoryMenu::panel;

using enum InventoryMenu::CurrentMenu;
static constexpr InventoryMenu::CurrentMenu menus[] = {INFO,  EQUIP,         RUNE,   ENHANCE,
                                                       AWAKE, TRANSCENDENCE, GRINDER}; // indexed by INVENTORY_TYPE

void WorldMapScript::OnOpenHeroInventory(Button* button) {
    if (ShowsLock(Tutorial::LOCK_CATEGORY::HERO_INV, button ? &button->object() : nullptr)) return;
    OpenInventory(INVENTORY_TYPE::HERO);
}
void WorldMapScript::ShowHeroInventory(bool bShow) {
    if (bShow) return OpenInventory(INVENTORY_TYPE::HERO);
    if (Object* panel = MadePanel(inventory)) UILoadManager::Instance().Close(*panel);
}
void WorldMapScript::OpenHeroFusionInventory() { OpenInventory(INVENTORY_TYPE::HERO_FUSION); }
void WorldMapScript::OpenHeroAwakeInventory() { OpenInventory(INVENTORY_TYPE::HERO_AWAKE); }
void WorldMapScript::OpenHeroTransInventory() { OpenInventory(INVENTORY_TYPE::HERO_TRANS); }
void WorldMapScript::OpenItemInventory() { OpenInventory(INVENTORY_TYPE::ITEM); }
void WorldMapScript::OpenRuneInventory() { OpenInventory(INVENTORY_TYPE::RUNE); }
void WorldMapScript::OpenItemGrinderInventory() { OpenInventory(INVENTORY_TYPE::ITEM_GRINDER); }

void WorldMapScript::OpenInventoryOf(SLOT_TYPE full) {
    switch (full) {
        case SLOT_TYPE::ITEM: return OpenItemInventory();
        case SLOT_TYPE::GRINDER: return OpenItemGrinderInventory();
        case SLOT_TYPE::RUNE: return OpenRuneInventory();
        default: return OnOpenHeroInventory();
    }
}

void WorldMapScript::OnOpenItemInventory(Toggle* toggle) {
    if (toggle->isOn()) start(StartOpenInventory(INVENTORY_TYPE::ITEM));
    else if (Object* panel = MadePanel(inventory)) panel->send("CloseInventory");
}

void WorldMapScript::ReopenInventory() {
    const auto menu = std::ranges::find(menus, InventoryMenu::currentMenu);
    OpenInventory(static_cast<INVENTORY_TYPE>(menu - std::begin(menus)));
}

void WorldMapScript::OpenInventory(INVENTORY_TYPE type) {
    if (!IsThere(inventory)) return;
    InventoryMenu::IsDefeatResultGo = false;
    InventoryMenu::dungeon = ECurrentMenu::NONE;
    currentMenu = ECurrentMenu::Inventory;
    start(StartOpenInventory(type));
}

static Task<> prepareInventory(Ref<Object> place) {
    co_await WorldMapScript::PreparePanel(inventory);
    co_await prepared(place); // the ground's texture may have to be uploaded to the GPU again
}

Task<> WorldMapScript::StartOpenInventory(INVENTORY_TYPE type) {
    co_await DarkenFor(prepareInventory(previewCamForInv));
    setShown(bottomLeftMenu, false);
    SetMiddleMenu(false);
    HideMap();
    if (IsShown("GuildRaid")) object().send("CloseGuildRaid");
    UILoadManager::Instance().AllClose(); // open panels would cover the heroes
    TellTop("SetBasePortrait");
    currentMenu = ECurrentMenu::Inventory;
    if (Object* panel = Panel(inventory)) {
        UILoadManager::Instance().Open(*panel);
        panel->send("Initialize", InventoryMenu::Opening{menus[static_cast<size_t>(type)]});
    }
    TellTop("TogglePortrait", false);
}

void WorldMapScript::CloseInventory() {
    StartFading(true, "InvokeCloseInventory");
    user().ClearHeroItemNew();
    setShown(HeroNotify, false);
    TutorialGuildMakerInit();
}

void WorldMapScript::InvokeCloseInventory() {
    if (Object* panel = MadePanel(inventory)) panel->send("CloseInventory");
    if (std::exchange(LobbyMenu::CHANGE_COSTUME, false)) start(LoadPaties(true));
    SetInvPreviewMode(false);
    ShowHeroInventory(false);
    if (!std::exchange(InventoryMenu::IsDefeatResultGo, false)) start(ShowTownMapProcess());
    else if (InventoryMenu::dungeon != ECurrentMenu::NONE) start(ReturnToDungeon());
    else start(ShowWorldMapProcess());
    if (PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager()) panels->Release(inventory);
}

Task<> WorldMapScript::ReturnToDungeon() {
    const ECurrentMenu dungeon = InventoryMenu::dungeon;
    co_await ShowTownMapProcess(false); // false: without notices and offers
    if (currentMenu == ECurrentMenu::Town) ReopenMenu(dungeon); // otherwise the player has opened another screen
}

void WorldMapScript::SetInvPreviewMode(bool bTurnOn) {
    setShown(previewCamForInv, bTurnOn);
    setShown(mainCam, !bTurnOn);
}

void WorldMapScript::OnGoCatalogue() {
    if (std::exchange(bEnterCatalogue, true)) return;
    start(GoToHeroCatalogue());
}

Task<> WorldMapScript::GoToHeroCatalogue() {
    const Ref<Object> sign = UtilFunctions::GetLoadingProgress();
    PageDoorScript* door = PageDoorScript::Close();
    if (!door) {
        with(sign, [](Object& left) { left.send("SetDestroy"); });
        bEnterCatalogue = false;
        co_return;
    }
    const WorldInfoScript* info = GetWorldInfo();
    door->Initialize(WORLD_TYPE::DUNGEON, info ? info->ACT() : 1, 0, info ? info->DIFFICULT() : DUNGEON_DIFFICULTY{});
    door->MoveToStage("Catalogue/CatalogueStageWithN2");
}

} // namespace game
