// How the lobby opens and closes the store, the crystal shop with its summons, and the costume shop.
#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"

namespace game {

// ---- The store ----

static void CloseStoreToInventroy(WorldMapScript& lobby, SLOT_TYPE full) {
    lobby.object().send("SwitchStoreToMap");
    lobby.ShowTown(true);
    lobby.CloseSubMenu();
    lobby.OpenInventoryOf(full);
}

static const LobbyWay store({.open = "OpenStore",
                             .show = "ShowStore",
                             .close = "CloseStore",
                             .back = "SwitchStoreToMap",
                             .others = {{"CloseStoreToInventroy", CloseStoreToInventroy}},
                             .panel = "Store",
                             .menu = ECurrentMenu::Store,
                             .records = LobbyWay::OnOpen,
                             .from = LobbyWay::Shops,
                             .lock = Tutorial::LOCK_CATEGORY::ETC,
                             .lockAt = [](const WorldMapScript& lobby) { return lobby.ShopEntry("Store"); },
                             .badge = {&WorldMapScript::ShopNotify, [] { return user().IS_STOREREFRESH(); }}});

// ---- The crystal shop, which the lobby opens and CrystalShopScript closes ----

static Task<> showCrystalShop(Ref<WorldMapScript> lobby, CrystalShopPage page) {
    if (!lobby->CrystalShopPanelScript) {
        const BusySign busy; // the shop's template takes a moment to load
        co_await UtilFunctions::GetPrefabLoadManager()->LoadAhead(UtilFunctions::crystalShopAssetName);
    }
    Tutorial::SendTutorialMessage("EVENT_SHOP_SUBMENU_CLICK");
    // A hidden sub-menu stays open, because the player will return to it.
    if (lobby->currentSubMenus && lobby->currentSubMenus->isActive()) lobby->CloseSubMenu();
    lobby->HideMenus(); // the shop shows them again when it closes
    if (!lobby->CrystalShopPanelScript) lobby->CrystalShopPanelScript = UtilFunctions::CreateCrystalShopPanel();
    UtilFunctions::CallPanel(lobby->CrystalShopPanelScript.get(), "Initialize", Argument::of(page)); // shows the shop
    lobby->TellTop("TogglePortrait", false);
}
static void OpenCrystalShop(WorldMapScript& lobby, const CrystalShopPage& page) {
    if (lobby.IsThere(UtilFunctions::crystalShopAssetName)) lobby.start(showCrystalShop(lobby, page));
}
static void OpenSummons(WorldMapScript& lobby) {
    OpenCrystalShop(lobby, {OpendCondition::Worldmap_ShopFrom, OpenPageType::SUMMON});
}
static void OpenSoulShop(WorldMapScript& lobby) { OpenCrystalShop(lobby, {OpendCondition::ETC, OpenPageType::SOUL}); }

static void showHeroes(WorldMapScript& lobby, bool on) {
    if (!lobby.hero_positions.empty() && lobby.hero_positions[0]) lobby.hero_positions[0]->parent()->show(on);
}
static Task<> showSummons(Ref<WorldMapScript> lobby) {
    LobbyMenu::current = ECurrentMenu::Summon;
    co_await showCrystalShop(lobby, {OpendCondition::Result_DefeatPanelFrom, OpenPageType::SUMMON});
    lobby->StartFading(false);
    showHeroes(*lobby, false);
}
static void OpenSummonHero(WorldMapScript& lobby) {
    if (lobby.IsThere(UtilFunctions::crystalShopAssetName)) lobby.start(showSummons(lobby));
}
static void CloseSummonHero(WorldMapScript& lobby) {
    lobby.TellTop("TogglePortrait", true);
    showHeroes(lobby, true);
    lobby.ReturnMap();
}
static void CloseSummonHeroToInventroy(WorldMapScript& lobby, SLOT_TYPE full) {
    UILoadManager::Instance().AllClose();
    lobby.TellTop("TogglePortrait", true);
    lobby.OpenInventoryOf(full);
}

static const LobbyWay crystalShop({.open = {"OpenCrystalShop", OpenCrystalShop},
                                   .others = {{"OpenCrystalShop", OpenSummons}, {"OpenSoulShop", OpenSoulShop}},
                                   .menu = ECurrentMenu::CrystalShop,
                                   .shortcut = {.quest = QUEST_SHORTCUT::HERO_SUMMON,
                                                .afterBattle = ECurrentMenu::CrystalShop_Summon},
                                   .badge = {&WorldMapScript::ShopNotify, [] {
                                                 auto& summons = user().userSummonResourceInformation;
                                                 return summons && summons->bScrollGet;
                                             }}});
static const LobbyWay summons({.open = {"OpenSummonHero", OpenSummonHero},
                               .close = {"CloseSummonHero", CloseSummonHero},
                               .others = {{"CloseSummonHeroToInventroy", CloseSummonHeroToInventroy}},
                               .menu = ECurrentMenu::Summon});
static const LobbyWay summonsOfShop({.menu = ECurrentMenu::CrystalShop_Summon, .reopen = OpenSummonHero});

// ---- Costumes ----

static Task<> showCostumeShop(Ref<WorldMapScript> lobby) {
    const Guard lightens([lobby] { with(lobby, [](WorldMapScript& town) { town.StartFading(false); }); });
    {
        const BusySign busy; // the shop's scenery takes a moment to load
        co_await lobby->DarkenFor(WorldMapScript::PreparePanel("CostumeShop"));
    }
    lobby->CloseSubMenu();
    LobbyMenu::current = ECurrentMenu::CostumeShop;
    lobby->HideMenus();
    lobby->HideMap();
    if (Object* panel = lobby->OpenPanel("CostumeShop")) panel->send("Initialize");
    lobby->TellTop("TogglePortrait", false);
}
static std::string whyNoCostumes() {
    const auto& features = user().serverLockInfo;
    return features && features->bCostumeShop ? "" : localized("Text_ScheduledUpdates");
}
static const Object* costumesEntry(const WorldMapScript& lobby) {
    const Object* entry = lobby.ShopSubMenu ? lobby.ShopSubMenu->find("OpenCostumeShop") : nullptr;
    return entry && entry->isActive() ? entry : nullptr;
}
static void OpenCostumeShop(WorldMapScript& lobby) {
    if (LobbyWay::To(ECurrentMenu::CostumeShop)->TellsWhyClosed(lobby)) return;
    if (lobby.IsThere("CostumeShop")) lobby.start(showCostumeShop(lobby));
}
static void CloseCostumeShop(WorldMapScript& lobby) {
    lobby.ClosePanel("CostumeShop");
    lobby.ReleasePanel("CostumeShop");
    lobby.ShowTownMap();
}

static const LobbyWay costumes({.open = {"OpenCostumeShop", OpenCostumeShop},
                                .close = {"CloseCostumeShop", CloseCostumeShop},
                                .panel = "CostumeShop",
                                .menu = ECurrentMenu::CostumeShop,
                                .from = LobbyWay::Shops,
                                .lockAt = costumesEntry,
                                .whyClosed = whyNoCostumes,
                                .door = "caption=Text_Menu_Costumes note=Text_Menu_Costumes_Note "
                                        "picture=Doors/Costumes"});

} // namespace game
