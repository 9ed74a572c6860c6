// Functions that all LobbyWays share to open and close panels (see LobbyWay.h), and the lobby's own panels.
#include "client/assets/UtilAssets.h"
#include "client/lobby/MyInfoScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/OptionScript.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Set.h"

namespace game {

void WorldMapScript::ShowNotYet() { MessageBox::Tell("Text_NotYet"); }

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

Task<> WorldMapScript::PreparePanel(std::string name) {
    co_await nextFrame();
    if (PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager()) co_await panels->LoadAhead(name);
    co_await nextFrame();
    const Ref<Object> panel = Panel(name);
    co_await nextFrame();
    if (panel && !panel->isShown()) co_await prepared(panel);
}

Object* WorldMapScript::OpenPanel(const std::string& name, bool popup) {
    Object* panel = Panel(name);
    if (panel) UILoadManager::Instance().Open(*panel, popup);
    else log::error("The panel \"{0}\" cannot be made", name);
    return panel;
}
void WorldMapScript::ClosePanel(const std::string& name) {
    Object* panel = MadePanel(name);
    if (!panel) return;
    UILoadManager& panels = UILoadManager::Instance();
    const bool closesOthers = panels.Above(*panel);
    panels.Close(*panel);
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (closesOthers && lobby && currentMenu == ECurrentMenu::Town && panels.OpenPanels().empty())
        lobby->ShowMenus(); // a panel that was closed together with this one had hidden the menus
}
void WorldMapScript::ReleasePanel(const std::string& name) {
    if (PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager()) panels->Release(name);
}

void WorldMapScript::HideMenus() {
    setShown(bottomLeftMenu, false);
    SetMiddleMenu(false);
}
void WorldMapScript::ShowMenus() {
    setShown(bottomLeftMenu, true);
    SetMiddleMenu(true);
}

const Object* WorldMapScript::ShopEntry(std::string_view name) const {
    Object* entries = ShopSubMenu ? ShopSubMenu->find("SubMenuShopContainer") : nullptr;
    return entries ? entries->find(name) : nullptr;
}

// ---- The lobby's own panels ----

void WorldMapScript::OpenMyInfoPopup(Button* button) {
    if (bVisitOtherUserMode || ShowsLock(Tutorial::LOCK_CATEGORY::ETC, button ? &button->object() : nullptr, true))
        return;
    if (Object* panel = OpenPanel("MyInfoPanel")) panel->send("Initialize");
}
void WorldMapScript::CloseMyInfoPopup() {
    ClosePanel("MyInfoPanel");
    ReleasePanel("MyInfoPanel");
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

} // namespace game
