// Opening the heroes' screen, and its row of menus.
#include "client/heroes/WorldInventoryScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Mixing.h"
#include "client/heroes/HeroCostumeScript.h"
#include "client/heroes/HeroDetailStatInfoScript.h"
#include "client/heroes/HeroFavoriteEditScript.h"
#include "client/heroes/HeroInformationScript.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSelectSellScript.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/SlotExtendPopupScript.h"
#include "client/heroes/growth/HeroAwakeScript.h"
#include "client/heroes/growth/HeroFusionScript.h"
#include "client/heroes/growth/HeroPromoteScript.h"
#include "client/heroes/growth/HeroTranscendenceScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/Belongings.h"
#include "client/model/PlayerSession.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/party/HeroPartyScript.h"
#include "client/presentation/FreeView.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

using enum UISoundManager::UISOUNDKEY;

static const SessionState forgets(InventoryMenu::currentMenu, InventoryMenu::hero, InventoryMenu::partner,
                                  InventoryMenu::agreedStar, InventoryMenu::IsDefeatResultGo, InventoryMenu::dungeon);

// Indices of the menus in LeftMainMenus.
enum : size_t { Information, Enhancement, Equipment, Awakening, Transcendence, Runes };
static size_t indexOf(InventoryMenu::CurrentMenu menu) {
    using enum InventoryMenu::CurrentMenu;
    switch (menu) {
        case ENHANCE: return Enhancement;
        case AWAKE: return Awakening;
        case EQUIP:
        case GRINDER: return Equipment;
        case TRANSCENDENCE: return Transcendence;
        case RUNE: return Runes;
        default: return Information;
    }
}

// Added to the depth of the heroes' screen, so that the screen covers a battle's result, but not the bar with the
// player's money.
static constexpr int overResult = 19;

// Opens a menu. If it is open already, it is opened anew.
static void select(const Ref<Toggle>& menu) {
    if (!menu) return;
    if (menu->isOn()) menu->onChange.raise(*menu);
    else menu->set(true);
}

Shared<CharacterInformation> WorldInventoryScript::SELECTED_CHARINFO() const {
    const auto& heroes = user().charInfo;
    return SelectedCharacterID && heroes ? heroes->valueOr(SelectedCharacterID, nullptr) : nullptr;
}

// ---- Opening ----

void WorldInventoryScript::Initialize(const InventoryMenu::Opening& opening) {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (lobby) lobby->StartFading(false); // called first, so that the screen doesn't stay black after an error
    activeWhenClosing = opening.activeWhenClosing;
    setShown(HeroMixInfoObj, PlayerPrefsScript::GetInt("SHOW_HEROMIX_INFO", 0) != 0);
    if (Runes < LeftMainMenus.size()) setShown(LeftMainMenus[Runes], false); // other buttons lead to the runes
    if (LobbyMenu::bVisitOtherUserMode) ForbidChanges();

    SelectedCharacterID = 0;
    filterWindowPopupClosing = sortWindowPopupClosing = false;
    for (auto& part : {filterWindowPopup, sortWindowPopup, FavoritePopup, HeroInfoObject}) setShown(part, false);
    if (heroInventory) {
        heroInventory->Clear();
        heroInventory->SetSortMenu(false);
    }
    OffSelectSell(false);

    if (const int64_t wanted = std::exchange(InventoryMenu::hero, 0); ownHero(wanted)) SelectedCharacterID = wanted;
    currentMenu = opening.SelectMenu;
    bForceToGrinder = currentMenu == CurrentMenu::GRINDER;
    const size_t index = indexOf(currentMenu);
    if (index != Information) {
        if (!LeftMainMenus.empty() && LeftMainMenus[Information]->isOn()) {
            LeftMainMenus[Information]->setQuietly(false);
            OnInfo(LeftMainMenus[Information].get());
        }
        InitModelView();
    }
    if (index < LeftMainMenus.size()) select(LeftMainMenus[index]);
    currentMenu = CurrentMenu::INFO;
    OpenPromotion(ownHero(std::exchange(InventoryMenu::partner, 0)));

    if (!lobby && LeftMainMenus.size() > Transcendence) {
        setShown(LeftMainMenus.front(), false);
        setShown(LeftMainMenus.back(), false);
        auto* last = LeftMainMenus[Transcendence]->object().component<Anchors>();
        const auto* free = LeftMainMenus.back()->object().component<Anchors>();
        if (last && free) last->left = free->left; // transcendence takes the position of the hidden party menu
    }
    setShown(FavoriteEditLock, !lobby);
    if (!lobby && Landscape && !Landscape->isShown()) {
        Landscape->show();
        raiseDepths(object(), overResult);
    }
    const auto owned = static_cast<size_t>(user().FIRST_LOCKED_FAVORITE_SLOT_INDEX());
    for (size_t i = 0; i < favoriteLocks.size(); i++) setShown(favoriteLocks[i], i >= owned);
    setShown(EquipmentLockObj, Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC));
    setShown(TranscendenceLockObj, !IsTranscendenceOpen());
    const auto& features = user().serverLockInfo;
    if (!LobbyMenu::bVisitOtherUserMode) setShown(costumeButton, features && features->bCostumeShop);
    Tutorial::SendTutorialMessage("EVENT_HERO_INV_OPEN");
}

// During a visit to another player, the menus that would change his heroes are locked.
void WorldInventoryScript::ForbidChanges() {
    for (size_t i = 0; i < LeftMainMenus.size(); i++) {
        if (i == Information || i == Equipment || i == Runes || !LeftMainMenus[i]) continue;
        LeftMainMenus[i]->setEnabled(false);
        Button* tile = LeftMainMenus[i]->object().component<Button>();
        if (!tile) continue;
        tile->setEnabled(false);
        tile->disabled = {1, 1, 1, 0.25f};
    }
    for (auto& button : {sellButton, lockButton, costumeButton, favoriteButton}) setShown(button, false);
}

bool WorldInventoryScript::IsTranscendenceOpen() {
    const auto& features = user().serverLockInfo;
    return features && features->bTranscendence;
}

void WorldInventoryScript::ToHeroInformation() {
    if (!LeftMainMenus.empty()) select(LeftMainMenus[Information]);
}

void WorldInventoryScript::ToRunes() {
    if (Runes < LeftMainMenus.size()) select(LeftMainMenus[Runes]);
}

// ---- The menus ----

// Shows or hides the panel of a menu, according to the menu's toggle. Returns true if the menu has been opened.
bool WorldInventoryScript::Switch(Toggle& menu, bool WorldInventoryScript::* mode, const Ref<Object>& panel) {
    this->*mode = menu.isOn();
    setShown(panel, menu.isOn());
    ShowStage();
    if (!menu.isOn()) return false;
    UISoundManager::PlaySound(UI_BtTouch);
    if (mode != &WorldInventoryScript::bHeroRuneMode) setShown(heroCostumeScript, false);
    prevToggle = menu;
    OffSelectSell(false);
    return true;
}

template <class T>
static Ref<Object> objectOf(const Ref<T>& panel) {
    return panel ? Ref<Object>(panel->object()) : Ref<Object>();
}

void WorldInventoryScript::OnInfo(Toggle* toggle) {
    if (toggle->isOn()) {
        if (!std::exchange(bFirstShowInfo, false)) UISoundManager::PlaySound(UI_BtTouch);
        bHeroInofoMode = true;
        setShown(HeroInfoObject, !user().charInfo->empty());
        setShown(heroCostumeScript, false);
        prevToggle = *toggle;
        ShowStage();
        OffSelectSell(false);
        InitModelView();
        return;
    }
    OffSelectSell(false);
    bHeroInofoMode = bFirstShowInfo = bHeroInofoFirstShow = false;
    setShown(HeroInfoObject, false);
    ShowStage();
}

void WorldInventoryScript::OnEnhancement(Toggle* toggle) {
    setShown(heroPromoteScript, false);
    bHeroPromoteMode = false;
    if (!Switch(*toggle, &WorldInventoryScript::bHeroFusionMode, objectOf(heroFusionScript))) return;
    with(heroFusionScript, [this](HeroFusionScript& panel) { panel.Initialize(SELECTED_CHARINFO()); });
    RefreshAllHeroes(false, false);
}

void WorldInventoryScript::OnAwake(Toggle* toggle) {
    if (!Switch(*toggle, &WorldInventoryScript::bHeroAwakeMode, objectOf(heroAwakeScript))) return;
    RefreshAllHeroes(false, false);
    with(heroAwakeScript, [this](HeroAwakeScript& panel) { panel.Initialize(SELECTED_CHARINFO()); });
}

void WorldInventoryScript::OnEquip(Toggle* toggle) {
    std::string why;
    if (toggle->isOn() && Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC, &why)) return Refuse(*toggle, why);
    if (!Switch(*toggle, &WorldInventoryScript::bHeroEquipMode, heroEquipmentScript)) return;
    RefreshAllHeroes(false, false);
    if (!heroEquipmentScript) return;
    heroEquipmentScript->send("Initialize", SelectedCharacterID, Receiver::Optional);
    if (std::exchange(bForceToGrinder, false)) heroEquipmentScript->send("ShowGrinders", Receiver::Optional);
}

void WorldInventoryScript::OnTranscendence(Toggle* toggle) {
    if (toggle->isOn() && !IsTranscendenceOpen()) return Refuse(*toggle, localized("Text_ScheduledUpdates"));
    if (!Switch(*toggle, &WorldInventoryScript::bheroTranscendenceMode, objectOf(heroTranscendenceScript))) {
        if (heroTranscendenceScript) SetCantHeroTransDisable(false, heroTranscendenceScript->GetCantTransHeroes());
        return;
    }
    if (!heroTranscendenceScript) return;
    const auto target = SELECTED_CHARINFO();
    heroTranscendenceScript->Initialize(target);
    RefreshHeroInventory(target ? heroTranscendenceScript->GetTranscendenceMtl(target->id) : ownHeroes(), false, false,
                         false);
    if (target) heroInventory->SetSelectHeroStatus(target->id, true);
    else SetCantHeroTransDisable(true, heroTranscendenceScript->GetCantTransHeroes());
}

void WorldInventoryScript::OnRune(Toggle* toggle) {
    if (!Switch(*toggle, &WorldInventoryScript::bHeroRuneMode, heroRuneScript)) return;
    RefreshAllHeroes(false, false);
    if (heroRuneScript) heroRuneScript->send("Initialize", SelectedCharacterID, Receiver::Optional);
}

void WorldInventoryScript::OnParty(Toggle* toggle) {
    if (!toggle->isOn() && heroPartyScript && !heroPartyScript->savedParties.empty()) SavePartyInfos();
    if (!Switch(*toggle, &WorldInventoryScript::bHeroPartyMode, objectOf(heroPartyScript))) return;
    RefreshAllHeroes(false, false);
    with(heroPartyScript, [](HeroPartyScript& panel) { panel.Initialize(PARTY_TYPE::DUNGEON, 0); });
}

// Shows why a menu is locked, and returns to the menu that was open before. If that is not possible, the information
// menu opens.
void WorldInventoryScript::Refuse(Toggle& menu, const std::string& why) {
    UtilFunctions::CreateTooltipBox(menu.transform().position(), why, true, false, 3);
    const bool canReturn =
        prevToggle && prevToggle != &menu && (LeftMainMenus.size() <= Runes || prevToggle != LeftMainMenus[Runes]);
    select(canReturn ? prevToggle : LeftMainMenus[Information]);
}

// ---- Promotion in place of fusion ----

void WorldInventoryScript::SetPromoteMode(bool bTurnOn, float changeTime) {
    if (!bHeroFusionMode) return;
    bHeroPromoteMode = bTurnOn;
    if (bTurnOn) callLater("invokeToPromote", changeTime);
    else callLater("invokeToEnhance", changeTime);
}

// Opens the promotion of the chosen hero, for which `partner` will be consumed.
void WorldInventoryScript::OpenPromotion(Shared<CharacterInformation> partner) {
    if (!partner || !bHeroFusionMode) return;
    bHeroPromoteMode = true;
    invokeToPromote();
    start(PromoteWith(partner));
}

// Chooses `partner` as the hero who is consumed. If the player has already agreed to this promotion on another screen,
// it begins after the loading screen has disappeared.
Task<> WorldInventoryScript::PromoteWith(Shared<CharacterInformation> partner) {
    const Guard forgotten([] { InventoryMenu::agreedStar = {}; }); // the player's agreement is valid only once
    co_await ChooseForPromotion(partner);
    const std::pair star{partner->id, SelectedCharacterID};
    if (InventoryMenu::agreedStar != star) co_return;
    co_await until([] { return !findObject("Loading_PageDoor"); });
    co_await seconds(0.7f);
    const bool isStillWanted = InventoryMenu::agreedStar == star && SelectedCharacterID == star.second;
    const auto giver = heroPromoteScript ? heroOn(heroPromoteScript->mtlSlot) : nullptr;
    if (isStillWanted && bHeroPromoteMode && giver && giver->id == partner->id) heroPromoteScript->OnEvolve();
}

void WorldInventoryScript::invokeToPromote() {
    if (!bHeroPromoteMode) return;
    RefreshHeroInventory(GetPromoteMaterial(SELECTED_CHARINFO()), true, false, false);
    setShown(heroFusionScript, false);
    setShown(heroPromoteScript, true);
    with(heroPromoteScript, [this](HeroPromoteScript& panel) { panel.Initialize(SELECTED_CHARINFO()); });
}
void WorldInventoryScript::invokeToEnhance() {
    if (!bHeroFusionMode || bHeroPromoteMode) return;
    RefreshHeroInventory(GetFusionMaterial(), false, false, false);
    setShown(heroPromoteScript, false);
    setShown(heroFusionScript, true);
    with(heroFusionScript, [this](HeroFusionScript& panel) { panel.Initialize(SELECTED_CHARINFO()); });
}

// ---- The information ----

void WorldInventoryScript::RefreshHeroInformation(const Shared<CharacterInformation>& ci) {
    ShowChosen(ci);
    if (!ci || !HeroInfoObject || !HeroInfoObject->isShown()) return;
    log::info("RefreshHeroInformation: {0}", ci->vnum);
    with(heroInformationScript, [&](HeroInformationScript& panel) { panel.ShowInformation(ci->id); });
    SetHeroLock(ci->is_lock);
    ShowMixes(ci->vnum);
}

// Shows the results of all recipes that need this hero as a material.
void WorldInventoryScript::ShowMixes(int vnum) {
    if (!HeroMixResultGrid || !HeroMixResultBase) return;
    Rows<CHeroMixData> recipes;
    const bool isMaterial = GameDataTable::Instance().FindHeroMixDataByMaterial(vnum, recipes) && !recipes.empty();
    setShown(HeroMixInfoObj, isMaterial && PlayerPrefsScript::GetInt("SHOW_HEROMIX_INFO") != 0);
    setShown(HeroMixInfoButton, isMaterial);
    for (Object& card : HeroMixResultGrid->children())
        if (&card != &HeroMixResultBase->object()) card.destroy();
    for (auto& recipe : recipes) {
        Object& card = clone(HeroMixResultBase->object(), *HeroMixResultGrid);
        card.show();
        card.component<HeroSlot>()->Initialize(recipe->HeroVnum(), 1, recipe->StarRate(), true, false, false, false, 0,
                                               0);
    }
    if (Grid* grid = HeroMixResultGrid->component<Grid>()) grid->Reposition();
}

void WorldInventoryScript::OnHeroMixInfo() {
    if (!HeroMixInfoObj) return;
    HeroMixInfoObj->show(!HeroMixInfoObj->isShown());
    PlayerPrefsScript::SetInt("SHOW_HEROMIX_INFO", HeroMixInfoObj->isShown());
}

void WorldInventoryScript::OnCostume() {
    if (!heroCostumeScript || !SELECTED_CHARINFO()) return;
    heroCostumeScript->object().show();
    heroCostumeScript->Initialize(SELECTED_CHARINFO());
}
void WorldInventoryScript::ClearCostume() {
    with(heroCostumeScript, [](HeroCostumeScript& panel) { panel.ClearCostume(); });
}
bool WorldInventoryScript::CHANGE_COSTUME() const { return heroCostumeScript && heroCostumeScript->CHANGE_COSTUME(); }

// ---- After a change ----

void WorldInventoryScript::HeroChanged(int64_t id, int64_t oldId) {
    const auto& heroes = *user().charInfo;
    if (SelectedCharacterID == oldId || !heroes.contains(SelectedCharacterID)) SelectedCharacterID = id;
    if (!heroes.contains(SelectedCharacterID)) SelectedCharacterID = 0;
    RefreshHeroInventory(GetFusionMaterial(), false, true, false); // the list keeps its scroll position
    RefreshAllHeroes(false, false); // marks the chosen hero and updates the open panel
    RefreshHeroInformation(SELECTED_CHARINFO());
}

void WorldInventoryScript::OnTopAgain() {
    RefreshHeroAmount(); // the player may have bought slots
    if (!heroInventory || ownHeroes() == lastHeroes) return;
    bHeroInofoFirstShow = false; // no sound, since the player hasn't chosen anybody
    RefreshHeroInventory(ownHeroes(), false, true, FavoriteEditMode);
    OnRefreshHeroes();
    if (bheroTranscendenceMode && heroTranscendenceScript && heroTranscendenceScript->EMPTY_TARGET())
        SetCantHeroTransDisable(true, heroTranscendenceScript->GetCantTransHeroes());
}

REGISTER(WorldInventoryScript, Component) {
    FIELDS(heroInventory, heroInformationScript, heroDetailstatInfoScript, heroSummaryInfo, standIn, heroFusionScript,
           heroPromoteScript, heroAwakeScript, heroTranscendenceScript, heroEquipmentScript, heroRuneScript,
           heroPartyScript, heroCostumeScript, heroSelectSellScript, heroFavoriteEditScript, LeftMainMenus,
           HeroInfoObject, heroStatInfo, heroInfoButtons, HeroMixInfoObj, HeroMixInfoButton, HeroMixResultGrid,
           HeroMixResultBase, sellButton, lockButton, costumeButton, favoriteButton, EquipmentLockObj,
           TranscendenceLockObj, lockToggle, lockLabel, heroAmountLabel, FavoriteMenuLabel, FavoriteEditLock,
           FavoritePopup, filterWindowPopup, sortWindowPopup, favoriteLocks, figureStage, heroInfoPopupPrefab,
           SlotExpendPopup, Landscape);
    OPERATIONS(Initialize, OnTopAgain, ToHeroInformation, ToRunes, OnInfo, OnEnhancement, OnEquip, OnAwake,
               OnTranscendence, OnRune, OnParty, invokeToPromote, invokeToEnhance, OnHeroMixInfo, OnCostume, OnHero,
               OnRefreshHeroes, RefreshHeroAmount, OnHeroLock, OnFavoriteMenu, OnFavoriteSelect, OnNoFavorite,
               OnEditFavoriteMenu, OnCloseEditFavoriteMenu, OnUnlockFavoriteSlot, OpenSortWindow, OnSort,
               InvokeSortPopupClosing, OpenFilterWindow, OnFilter, InvokeFilterPopupClosing, OnSell, OnSelectSell,
               OnDrag, OnTouchAnim, ToLobby, CloseInventory, ToCatalogue, ToUserForum, OnHelp, OnNotYet);
}

} // namespace game
