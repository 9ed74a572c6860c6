// The panels of all features. Most open in the same way: the screen is covered, then the panel is opened and the lobby
// around it hidden. Closing takes the way back.
#include "client/assets/UtilAssets.h"
#include "client/lobby/MyInfoScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/ui/BackBtnComponent.h"
#include "client/ui/MessageBox.h"
#include "client/ui/OptionScript.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

// ---- What they share ----

void WorldMapScript::ShowNotYet() { MessageBox::Tell("Text_NotYet"); }

// The menu that the lobby was to open with cannot be opened.
void WorldMapScript::ShowTownInstead() {
    if (!bStarted) ShowTownMap();
}

bool WorldMapScript::IsThere(const std::string& panel) {
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    if (panels && panels->Exists(panel)) return true;
    ShowNotYet();
    ShowTownInstead();
    return false;
}

void WorldMapScript::Cover(const std::string& panel, ECurrentMenu menu, const char* then) {
    if (!IsThere(panel)) return;
    if (menu != ECurrentMenu::NONE) currentMenu = menu;
    StartFading(true, then);
}

static void close(const std::string& name) {
    if (Object* panel = WorldMapScript::MadePanel(name)) UILoadManager::Instance().Close(*panel);
}
static void release(const std::string& name) {
    if (PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager()) panels->Release(name);
}

Object* WorldMapScript::OpenPanel(const std::string& name, bool popup) {
    Object* panel = Panel(name);
    if (panel) UILoadManager::Instance().Open(*panel, popup);
    else log::error("The panel \"{0}\" cannot be made", name);
    return panel;
}

void WorldMapScript::HideMenus() {
    setShown(bottomLeftMenu, false);
    SetMiddleMenu(false);
}
void WorldMapScript::ShowMenus() {
    setShown(bottomLeftMenu, true);
    SetMiddleMenu(true);
}

// A panel in place of the dungeons' sub-menu.
Object* WorldMapScript::OpenFromDungeons(ECurrentMenu menu, const std::string& name) {
    currentMenu = menu;
    StartFading(false);
    if (DungeonSubMenus) UILoadManager::Instance().Close(*DungeonSubMenus);
    Object* panel = OpenPanel(name);
    CloseDungeonToolTip();
    HideMenus();
    return panel;
}
void WorldMapScript::BackToDungeons(const std::string& name) {
    StartFading(false);
    close(name);
    OpenDungeonSubMenu();
    release(name);
}
void WorldMapScript::BackToShops(const std::string& name) {
    close(name);
    ShowMenus();
    ReturnMap();
    TellTop("TogglePortrait", true);
    OpenShopSubMenu();
    release(name);
}

// ---- Dungeons ----

void WorldMapScript::OpenPropDungeon() { Cover("PropDungeon", ECurrentMenu::NONE, "ShowPropDungeon"); }
void WorldMapScript::ShowPropDungeon() {
    if (Object* panel = OpenFromDungeons(ECurrentMenu::PropDungeon, "PropDungeon"))
        panel->send("Initialize", WORLD_TYPE::PROP);
    TellTop("TogglePortrait", false);
}
void WorldMapScript::OpenSoulDungeon() { Cover("PropDungeon", ECurrentMenu::Soul, "ShowSoulDungeon"); }
void WorldMapScript::ShowSoulDungeon() {
    if (Object* panel = OpenFromDungeons(ECurrentMenu::Soul, "PropDungeon"))
        panel->send("Initialize", WORLD_TYPE::SOUL);
    TellTop("TogglePortrait", false);
}

void WorldMapScript::OpenGuerillaDungeon() {
    if (ShowsLock(Tutorial::LOCK_CATEGORY::GUERILLA_DUNGEON, middleMenu.get())) return;
    Cover("PropDungeon", ECurrentMenu::Guerilla, "ShowGuerillaDungeon");
}
void WorldMapScript::ShowGuerillaDungeon() {
    currentMenu = ECurrentMenu::Guerilla;
    StartFading(false);
    if (Object* panel = OpenPanel("PropDungeon")) panel->send("Initialize", WORLD_TYPE::GUERILLA);
    TellTop("TogglePortrait", false);
    HideMenus();
}

void WorldMapScript::OpenHeroAdventDungeon() {
    if (ShowsLock(Tutorial::LOCK_CATEGORY::HEROADVENT, middleMenu.get())) return;
    Cover("HeroAdvent", ECurrentMenu::HeroAdvent, "ShowHeroAdventDungeon");
}
void WorldMapScript::ShowHeroAdventDungeon() {
    currentMenu = ECurrentMenu::HeroAdvent;
    StartFading(false);
    TellTop("SetAdventExpression");
    if (Object* panel = OpenPanel("HeroAdvent")) panel->send("Initialize");
    TellTop("TogglePortrait", false);
    HideMenus();
}

void WorldMapScript::CloseEventDungeon() { StartFading(true, "SwitchEventDungeonToMap"); }
void WorldMapScript::SwitchEventDungeonToMap() {
    StartFading(false);
    close("PropDungeon");
    if (currentMenu == ECurrentMenu::PropDungeon || currentMenu == ECurrentMenu::Soul) {
        OpenDungeonSubMenu();
    } else if (currentMenu == ECurrentMenu::HeroAdvent || currentMenu == ECurrentMenu::Guerilla) {
        close("HeroAdvent");
        ReturnMap();
    }
    release("PropDungeon");
    release("HeroAdvent");
}

void WorldMapScript::OpenTowerOfExam() { Cover("TowerOfExam_r", ECurrentMenu::TowerOfExam, "ShowTowerOfExam"); }
void WorldMapScript::ShowTowerOfExam() {
    if (Object* panel = OpenFromDungeons(ECurrentMenu::TowerOfExam, "TowerOfExam_r")) {
        setShown(TownMap, false);
        panel->send("Initialize");
    }
    TellTop("TogglePortrait", false);
}
void WorldMapScript::CloseTowerOfExam() { StartFading(true, "SwitchTowerOfExamToMap"); }
void WorldMapScript::SwitchTowerOfExamToMap() {
    setShown(TownMap, true);
    TellTop("TogglePortrait", true);
    BackToDungeons("TowerOfExam_r");
}

void WorldMapScript::OpenCulvert() { Cover("Culvert", ECurrentMenu::Culvert, "ShowCulvert"); }
void WorldMapScript::ShowCulvert() {
    if (Object* panel = OpenFromDungeons(ECurrentMenu::Culvert, "Culvert")) panel->send("Initialize");
    TellTop("TogglePortrait", false);
}
void WorldMapScript::CloseCulvert() { StartFading(true, "SwitchCulvertToMap"); }
void WorldMapScript::SwitchCulvertToMap() {
    TellTop("TogglePortrait", true);
    BackToDungeons("Culvert");
}

void WorldMapScript::OpenGoldenCat() { Cover("GoldenCat", ECurrentMenu::NONE, "ShowGoldenCat"); }
void WorldMapScript::ShowGoldenCat() {
    if (Object* panel = OpenFromDungeons(ECurrentMenu::GoldenCat, "GoldenCat")) panel->send("Initialize");
    TellTop("ToggleGoldenCatCost", true);
}
void WorldMapScript::CloseGoldenCat() { StartFading(true, "SwitchGoldenCatToMap"); }
void WorldMapScript::SwitchGoldenCatToMap() {
    TellTop("ToggleGoldenCatCost", false);
    BackToDungeons("GoldenCat");
}

void WorldMapScript::OpenArena() { Cover("Arena", ECurrentMenu::NONE, "ShowArena"); }
void WorldMapScript::ShowArena() {
    if (Object* panel = OpenFromDungeons(ECurrentMenu::Arena, "Arena")) panel->send("Initialize", false);
    TellTop("ToggleArenaCost", true);
}
void WorldMapScript::CloseArena() { StartFading(true, "SwitchArenaToMap"); }
void WorldMapScript::SwitchArenaToMap() {
    TellTop("ToggleArenaCost", false);
    BackToDungeons("Arena");
}
void WorldMapScript::OpenArenaOppenentDeck() {
    if (Object* panel = MadePanel("Arena")) panel->send("OpenOpponentBattleDeckInfo");
}

void WorldMapScript::OpenWorldBoss() {
    if (!IsThere("WorldBoss")) return;
    currentMenu = ECurrentMenu::WorldBoss;
    if (Object* panel = OpenPanel("WorldBoss")) panel->send("InitializePorcess");
    TellTop("TogglePortrait", false);
    StartFading(false);
}
void WorldMapScript::CloseWorldBoss() {
    if (!MadePanel("WorldBoss")) return;
    currentMenu = ECurrentMenu::Town;
    close("WorldBoss");
    TellTop("TogglePortrait", true);
}

// ---- Shops ----

// Where the shops' sub-menu shows why one of them is closed.
static const Object* entryOf(const Ref<Object>& menu, std::string_view name) {
    Object* entries = menu ? menu->find("SubMenuShopContainer") : nullptr;
    return entries ? entries->find(name) : nullptr;
}

void WorldMapScript::OpenShopPanel(const std::string& name, ECurrentMenu menu, const char* entry, const char* then) {
    if (!ShowsLock(Tutorial::LOCK_CATEGORY::ETC, entryOf(ShopSubMenu, entry), false, name != "Store"))
        Cover(name, menu, then);
}
Object* WorldMapScript::ShowShopPanel(const std::string& name) {
    StartFading(false);
    Object* panel = OpenPanel(name);
    HideMenus();
    TellTop("TogglePortrait", false);
    return panel;
}

void WorldMapScript::OpenStore() { OpenShopPanel("Store", ECurrentMenu::Store, "Store", "ShowStore"); }
void WorldMapScript::ShowStore() {
    if (Object* panel = ShowShopPanel("Store")) panel->send("Initialize");
}
void WorldMapScript::CloseStore() { StartFading(true, "SwitchStoreToMap"); }
void WorldMapScript::SwitchStoreToMap() { BackToShops("Store"); }
void WorldMapScript::CloseStoreToInventroy() {
    BackToShops("Store");
    ShowTown(true);
    CloseSubMenu();
    const UserDataManager& player = *UserDataManager::Instance;
    if (player.HasHeroFull()) OnOpenHeroInventory();
    else if (player.HasItemFull()) OpenItemInventory();
}

void WorldMapScript::OpenCraft() { OpenShopPanel("Craft", ECurrentMenu::Craft, "Craft", "ShowCraft"); }
void WorldMapScript::ShowCraft() {
    if (Object* panel = ShowShopPanel("Craft")) panel->send("Initialize", std::string("CRAFT"));
}
void WorldMapScript::OpenSoulExtract() { OpenShopPanel("Craft", ECurrentMenu::Craft, "Craft", "ShowSoulExtract"); }
void WorldMapScript::ShowSoulExtract() {
    if (Object* panel = ShowShopPanel("Craft")) panel->send("Initialize", std::string("SOUL_EXTRACT"));
}
void WorldMapScript::CloseCraft() { StartFading(true, "SwitchCraftToMap"); }
void WorldMapScript::SwitchCraftToMap() { BackToShops("Craft"); }

void WorldMapScript::OpenHeroMix() { OpenShopPanel("HeroMix", ECurrentMenu::HeroMix, "Craft", "ShowHeroMix"); }
void WorldMapScript::ShowHeroMix() {
    if (Object* panel = ShowShopPanel("HeroMix")) panel->send("Initialize");
}
void WorldMapScript::CloseHeroMix() { StartFading(true, "SwitchHeroMixToMap"); }
void WorldMapScript::SwitchHeroMixToMap() { BackToShops("HeroMix"); }

Object* WorldMapScript::CrystalShopPanel() {
    if (!CrystalShopPanelScript) CrystalShopPanelScript = UtilFunctions::CreateCrystalShopPanel();
    return CrystalShopPanelScript.get();
}
void WorldMapScript::OpenCrystalShop(OpendCondition condition, OpenPageType page) {
    if (!IsThere(UtilFunctions::crystalShopAssetName)) return;
    Tutorial::SendTutorialMessage("EVENT_SHOP_SUBMENU_CLICK");
    const CrystalShopPage opening{condition, page};
    UtilFunctions::CallPanel(CrystalShopPanel(), "Initialize", Argument::of(opening)); // shows itself
    TellTop("TogglePortrait", false);
}
void WorldMapScript::OpenSoulShop() { OpenCrystalShop(OpendCondition::ETC, OpenPageType::SOUL); }

void WorldMapScript::OpenSummonHero() {
    if (!IsThere(UtilFunctions::crystalShopAssetName)) return;
    currentMenu = ECurrentMenu::Summon;
    StartFading(false);
    OpenCrystalShop(OpendCondition::Result_DefeatPanelFrom, OpenPageType::SUMMON);
    if (!hero_positions.empty() && hero_positions[0]) hero_positions[0]->parent()->hide();
}
void WorldMapScript::CloseSummonHero() {
    TellTop("TogglePortrait", true);
    if (!hero_positions.empty() && hero_positions[0]) hero_positions[0]->parent()->show();
    ReturnMap();
}
void WorldMapScript::CloseSummonHeroToInventroy() {
    UILoadManager::Instance().AllClose();
    TellTop("TogglePortrait", true);
    OnOpenHeroInventory();
}

void WorldMapScript::OpenCostumeShop() {
    auto& locks = UserDataManager::Instance->serverLockInfo;
    if (!locks || !locks->bCostumeShop) {
        if (LockIcons.size() > 4 && LockIcons[4])
            UtilFunctions::CreateTooltipBox(LockIcons[4]->transform().position(), localized("Text_ScheduledUpdates"));
        return ShowTownInstead();
    }
    if (!IsThere("CostumeShop")) return;
    currentMenu = ECurrentMenu::CostumeShop;
    HideMenus();
    HideMap();
    if (Object* panel = OpenPanel("CostumeShop")) panel->send("Initialize");
    TellTop("TogglePortrait", false);
}
void WorldMapScript::CloseCostumeShop() {
    close("CostumeShop");
    release("CostumeShop");
    start(ShowTownMapProcess());
}

// ---- Guild ----

void WorldMapScript::OpenGuild() {
    if (ShowsLock(Tutorial::LOCK_CATEGORY::GUILD, GuildIcon.get()) || !IsThere("Guild")) return;
    currentMenu = ECurrentMenu::Guild;
    if (Object* panel = OpenPanel("Guild")) panel->send("Initialize");
    TellTop("TogglePortrait", false);
    setShown(bottomLeftMenu, false);
}
void WorldMapScript::CloseGuild() {
    close("Guild");
    UpdateNotifies();
    currentMenu = ECurrentMenu::Town;
    TellTop("TogglePortrait", true);
    setShown(bottomLeftMenu, true);
    release("Guild");
}
void WorldMapScript::CloseGuildShopToInventroy() {
    currentMenu = ECurrentMenu::Town;
    if (Object* panel = MadePanel("Guild")) panel->send("OnClose");
    OnOpenHeroInventory();
    release("Guild");
}

void WorldMapScript::OpenGuildRaid() {
    if (!IsThere("GuildRaid")) return;
    currentMenu = ECurrentMenu::GuildRaid;
    if (Object* panel = OpenPanel("GuildRaid")) panel->send("Initialize");
    TellTop("TogglePortrait", false);
    StartFading(false);
}
void WorldMapScript::CloseGuildRaid() {
    if (MadePanel("GuildRaid")) {
        currentMenu = ECurrentMenu::Town;
        close("GuildRaid");
        if (!IsShown("Guild")) TellTop("TogglePortrait", true);
    }
    release("GuildRaid");
}

void WorldMapScript::OpenGuildForum() {
    if (!IsThere("GuildForum")) return;
    if (Object* panel = OpenPanel("GuildForum")) panel->send("Initialize");
}
void WorldMapScript::CloseGuildForum() {
    close("GuildForum");
    release("GuildForum");
}

void WorldMapScript::OpenGuildWar(bool openWarBattle) {
    if (!IsThere("GuildWarLobby")) return;
    currentMenu = openWarBattle ? ECurrentMenu::GuildWarBattle : ECurrentMenu::GuildWar;
    if (Object* panel = OpenPanel("GuildWarLobby")) panel->send("Open");
    TellTop("TogglePortrait", false);
    StartFading(false, openWarBattle ? "OpenGuildWarBattle" : "");
}
void WorldMapScript::CloseGuildWar() {
    if (!MadePanel("GuildWarLobby")) return;
    currentMenu = ECurrentMenu::Town;
    close("GuildWarLobby");
    if (!IsShown("GuildWarLobby")) TellTop("SetBasePortrait");
    if (!IsShown("Guild")) TellTop("TogglePortrait", true);
}

Object* WorldMapScript::guildWarScript() {
    if (!guildWarScriptObj) guildWarScriptObj = object().find("GuildWar");
    return guildWarScriptObj.get();
}
void WorldMapScript::OpenGuildWarBattle() {
    if (UserDataManager::Instance->GuildWarOpenState() != GuildWarOpenState::OffenceTime) {
        MessageBox::Tell("Text_GuildWar_NotAvailableTimeToAttack");
        return;
    }
    if (Object* panel = guildWarScript()) {
        UILoadManager::Instance().Open(*panel);
        panel->send("Initialize", false);
        StartFading(false);
    }
}
void WorldMapScript::OpenGuildArenaOppenentDeck() {
    if (Object* panel = guildWarScript()) panel->broadcast("ShowOpponentDefenceDeckInfo");
}

// ---- Quests, friends and the player ----

void WorldMapScript::OpenQuest(Button* button) {
    if (ShowsLock(Tutorial::LOCK_CATEGORY::ETC, button ? &button->object() : nullptr) || !IsThere("Quest")) return;
    CloseSubMenu();
    currentMenu = ECurrentMenu::Quest;
    ShowQuest();
}
void WorldMapScript::ShowQuest() {
    if (!IsThere("Quest")) return;
    currentMenu = ECurrentMenu::Quest;
    StartFading(false);
    if (Object* panel = OpenPanel("Quest")) panel->send("Initialize");
    TellTop("TogglePortrait", false);
}
void WorldMapScript::SwitchQuestToMap() {
    close("Quest");
    if (BackBtnComponent::BackBtnsCount() == 1) TellTop("TogglePortrait", true);
    if (!IsShown("Friends")) ReturnMap();
    release("Quest");
}
void WorldMapScript::CloseQuest_DirectClose() {
    close("Quest");
    release("Quest");
}

void WorldMapScript::OpenFestival(bool fromCompletePopUp) {
    if (!IsThere("FestivalPanel")) {
        IsActivedFestivalObj = false;
        return;
    }
    IsActivedFestivalObj = true;
    StartFading(false);
    if (Object* panel = OpenPanel("FestivalPanel", true)) panel->send("Initialize", FestivalQuestId);
    FestivalQuestId = -1;
    TellTop("TogglePortrait", false);
}
void WorldMapScript::CloseFestival() {
    IsActivedFestivalObj = false;
    close("FestivalPanel");
    release("FestivalPanel");
}
void WorldMapScript::SwitchFestivalToMap() {
    close("FestivalPanel");
    if (BackBtnComponent::BackBtnsCount() == 1) TellTop("TogglePortrait", true);
    release("FestivalPanel");
}

void WorldMapScript::OpenFriends() {
    if (ShowsLock(Tutorial::LOCK_CATEGORY::ETC, friendLockIcon.get()) || !IsThere("Friends")) return;
    currentMenu = ECurrentMenu::Friend;
    ShowFriend();
}
void WorldMapScript::ShowFriend() {
    StartFading(false);
    if (Object* panel = OpenPanel("Friends")) panel->send("Initialize");
    TellTop("TogglePortrait", false);
}
void WorldMapScript::CloseFriends() {
    if (!UserDataManager::Instance->hasNewFriendEvent) setShown(FriendNotify, false);
    SwitchFriendToMap();
}
void WorldMapScript::SwitchFriendToMap() {
    if (Object* panel = MadePanel("Friends")) panel->send("ClearElement");
    close("Friends");
    ReturnMap();
    TellTop("TogglePortrait", true);
    release("Friends");
}

void WorldMapScript::OpenMyInfoPopup(Button* button) {
    if (bVisitOtherUserMode || ShowsLock(Tutorial::LOCK_CATEGORY::ETC, button ? &button->object() : nullptr, true))
        return;
    if (Object* panel = OpenPanel("MyInfoPanel")) panel->send("Initialize");
}
void WorldMapScript::CloseMyInfoPopup() {
    close("MyInfoPanel");
    release("MyInfoPanel");
}
void WorldMapScript::OpenScenarioReplay() {
    OpenMyInfoPopup();
    if (Object* panel = MadePanel("MyInfoPanel")) panel->send("OnScenarioReplay");
}

void WorldMapScript::OpenUserForum(int vnum) {
    if (!IsThere("UserForum")) return;
    if (Object* panel = OpenPanel("UserForum")) panel->send("Initialize", vnum);
}
void WorldMapScript::OpenHelp(const HelpScript::HelpInfo& info) {
    Object* panel = UtilFunctions::CreateHelp(info);
    HelpScript* help = panel ? panel->component<HelpScript>() : nullptr;
    if (!help) return;
    UILoadManager::Instance().Open(*panel);
    help->Initialize(info.ToggleActiveNumber);
}

void WorldMapScript::OpenOptionMenu() {
    if (OptionScript* options = Panel<OptionScript>("OptionPanel")) options->OpenOptionMenu();
}
void WorldMapScript::OpenMailMenu() {
    if (IsThere("MailPanel")) UtilFunctions::CallPanel(Panel("MailPanel"), "OpenMailMenu");
}
void WorldMapScript::CloseMailMenu() { setShown(MailNotify, UserDataManager::Instance->hasNewMailEvent()); }
void WorldMapScript::OpenChatMenu(Button* chatBtn) {
    if (!IsThere("Chatting")) return;
    if (Object* panel = OpenPanel("Chatting", true)) {
        panel->send("StartUp");
        panel->send("Open", Ref<Object>(chatBtn ? &chatBtn->object() : nullptr));
    }
}

} // namespace game
