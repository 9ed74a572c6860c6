// The heroes' screen: the figure of the chosen hero, saving the edited parties, and leaving the screen.
#include "client/assets/UtilAssets.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/result/AutoRepeatInfo.h"
#include "client/heroes/HeroDetailStatInfoScript.h"
#include "client/heroes/HeroFavoriteEditScript.h"
#include "client/heroes/HeroFigure.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/heroes/HeroPopupInfo.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/SlotExtendPopupScript.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/heroes/catalogue/HeroCatalogueScriptWithN2.h"
#include "client/heroes/growth/SkillLevelUpScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/party/HeroPartyScript.h"
#include "client/presentation/FreeView.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/story/tutorial/TutorialScript.h"
#include "client/ui/HelpScript.h"
#include "client/ui/InfoPopup.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- The figure: only the lobby has a place for it ----

void WorldInventoryScript::InitModelView() {
    RefreshAllHeroes(false, false);
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) return;
    lobby->SetInvPreviewMode(true);
    const auto& heroes = *user().charInfo;
    if (!SELECTED_CHARINFO() && !heroes.empty()) {
        SelectedCharacterID = heroes.begin()->first;
        if (heroInventory) heroInventory->SetSelectHeroStatus(SelectedCharacterID, true);
    }
    RefreshHeroInformation(SELECTED_CHARINFO());
}

HeroFigure* WorldInventoryScript::Figure() const {
    const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    Object* anchor = lobby ? lobby->GetPreviewModelForInv() : nullptr;
    return anchor ? &anchor->need<HeroFigure>() : nullptr;
}

Object* WorldInventoryScript::FigurePlace() const {
    const HeroFigure* figure = Figure();
    return figure ? &figure->object() : nullptr;
}

void WorldInventoryScript::InitHero(int vnum, int cnum, CostumeState costumeState) {
    HeroFigure* figure = Figure();
    if (!figure) return;
    CharacterInformation look;
    look.vnum = vnum;
    look.cnum = cnum;
    look.show_style = costumeState;
    figure->Show(EnterStageScript::TemplatesOf(look).back());
}

void WorldInventoryScript::ShowChosen(const Shared<CharacterInformation>& hero) {
    for (auto& each : {heroSummaryInfo, standIn})
        with(each, [&](HeroSlot& card) { card.Initialize(Shared<BaseInformation>(hero)); });
    if (hero) InitHero(hero->vnum, hero->cnum, hero->show_style);
    else if (HeroFigure* figure = Figure()) figure->Show("");
}

void WorldInventoryScript::ChooseNobody() {
    SelectedCharacterID = 0;
    ShowChosen(nullptr);
}

void WorldInventoryScript::ShowStage() {
    const bool isCovered = bHeroPartyMode || SelectSellMode || FavoriteEditMode;
    const bool showsItemSlots = bHeroEquipMode || bHeroRuneMode; // the item slots would cover the name plate
    setShown(heroSummaryInfo, !isCovered && !showsItemSlots);
    // The transcendence panel shows the hero on a card of its own.
    setShown(standIn, !isCovered && !bheroTranscendenceMode && !Figure());
    // The card shows the hero's name only while the name plate is hidden.
    with(standIn, [&](HeroSlot& card) { setShown(card.displayName, showsItemSlots); });
    setShown(favoriteButton, !FavoriteEditMode && !LobbyMenu::bVisitOtherUserMode);
    setShown(figureStage, !isCovered && UtilFunctions::GetWorldMapScript());
    with(figureStage, [&](FreeView& view) { view.subject = FigurePlace(); });
    if (const HeroFigure* figure = Figure()) figure->object().show(!isCovered);
}

void WorldInventoryScript::OnDrag(Vector2 delta) {
    if (HeroFigure* figure = Figure()) figure->OnDrag(delta);
}
void WorldInventoryScript::OnTouchAnim() {
    if (HeroFigure* figure = Figure()) figure->OnTouchAnim();
}

void WorldInventoryScript::OpenHeroInfoPopup(const Shared<CharacterInformation>& info) {
    Object* popup = InfoPopup::Open(heroInfoPopupPrefab);
    if (popup) popup->send("Initialize", HeroPopupInfo{.hero = info});
}

void WorldInventoryScript::onFrame() {
    if (!heroInventory || !heroInventory->view || !heroInventory->view->rows) return;
    ScrollView* list = heroInventory->view->rows->object().above<ScrollView>();
    if (list && list->isEnabled() == Tutorial::IsPlayingTutorial()) list->setEnabled(!list->isEnabled());
}

// ---- Leaving ----

void WorldInventoryScript::SavePartyInfos() {
    if (!heroPartyScript || heroPartyScript->savedParties.empty() || LobbyMenu::bVisitOtherUserMode) return;
    // UserDataManager runs the task, since this screen may close before the parties are saved.
    auto& player = user();
    player.start(player.SaveParties(std::exchange(heroPartyScript->savedParties, {})));
}

// The tutorial gets this event when the player closes the heroes' screen after a battle.
static const auto CLOSED = addMember<TutorialScript::EVENT>("EVENT_HERO_INV_CLOSE");

void WorldInventoryScript::ToLobby() {
    if (FavoriteEditMode && heroFavoriteEditScript) return heroFavoriteEditScript->OnClose(); // asks whether to save
    auto& player = user();
    player.ClearHeroNew();
    player.ClearHeroItemNew();
    bHeroInofoFirstShow = false;
    bFirstShowInfo = true;
    if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript()) {
        lobby->CloseInventory(); // darkens the screen, then sends "CloseInventory" to this object
        return;
    }
    CloseInventory();
    UILoadManager::Instance().Close(object());
    const Ref<Object> covered = activeWhenClosing;
    if (PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager()) panels->Release(InventoryMenu::panel);
    setShown(covered, true);
    Tutorial::SendTutorialMessage("EVENT_HERO_INV_CLOSE");
    if (!covered || !std::exchange(AutoRepeatInfo::bHide, false)) return;
    if (UIBattleHUD* screen = UIBattleHUD::Current()) setShown(screen->autoStopButton, true);
}

void WorldInventoryScript::CloseInventory() {
    SavePartyInfos();
    OffSelectSell(true);
    FavoriteEditMode = false;
    LobbyMenu::CHANGE_COSTUME |= CHANGE_COSTUME(); // if true, the lobby loads its heroes anew
    ClearCostume();
    if (HeroFigure* figure = Figure()) figure->Show("");
    for (SkillLevelUpScript* panel : object().allBelow<SkillLevelUpScript>()) panel->object().hide();
    setShown(heroDetailstatInfoScript, false);
    setShown(SlotExpendPopup, false);
}

// The screen can also be closed by another screen or by the end of the game, so the parties are saved here, too.
void WorldInventoryScript::onDisabled() {
    if (UserDataManager::Instance) SavePartyInfos();
}

// ---- Small buttons ----

void WorldInventoryScript::ToCatalogue() {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) return;
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    SavePartyInfos();
    if (const auto hero = SELECTED_CHARINFO()) HeroCatalogueScriptWithN2::firstHero = hero->vnum;
    lobby->OnGoCatalogue();
}
void WorldInventoryScript::ToUserForum() {
    const auto hero = SELECTED_CHARINFO();
    if (hero) TellLobby("OpenUserForum", hero->vnum);
}
void WorldInventoryScript::OnHelp(Object* obj) {
    const int page = toInt(split(obj->name(), '_').front());
    if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript())
        return lobby->OpenHelp({.ToggleActiveNumber = page});
    Object* panel = UtilFunctions::CreateHelp({});
    HelpScript* help = panel ? panel->component<HelpScript>() : nullptr;
    if (!help) return;
    UILoadManager::Instance().Open(*panel);
    help->Initialize(page);
}
void WorldInventoryScript::OnNotYet() { MessageBox::Tell("Text_NotYet"); }

} // namespace game
