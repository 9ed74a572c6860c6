// The heroes' screen: the list of heroes, favourite sets, the lock of a hero, and the windows that sort and filter.
#include <algorithm>
#include <set>

#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/heroes/HeroFavoriteEditScript.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/heroes/growth/HeroFusionScript.h"
#include "client/heroes/growth/HeroPromoteScript.h"
#include "client/heroes/growth/HeroTranscendenceScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/Belongings.h"
#include "client/model/HeroUse.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/party/HeroPartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/TweenScale.h"

namespace game {

// Setting with the index of the favourite set that the list shows; -1: all heroes.
static constexpr const char* favoriteKey = "SelectedFavoriteIndex";

std::vector<Shared<CharacterInformation>> WorldInventoryScript::GetFusionMaterial() const { return ownHeroes(); }

std::vector<Shared<CharacterInformation>> WorldInventoryScript::GetPromoteMaterial(
    const Shared<CharacterInformation>& target) const {
    std::vector<Shared<CharacterInformation>> heroes = ownHeroes();
    std::erase_if(heroes, [&](auto& hero) {
        const bool isBarred = std::ranges::count(Constants::CANNOT_BE_PROMOTE_MATERIAL, hero->vnum) > 0;
        return hero->LEVEL() != hero->MAX_LEVEL() || hero->is_lock || isBarred ||
               hero->star_rate != (target ? target->star_rate : std::min(hero->star_rate, Constants::MAX_STARS - 1));
    });
    return heroes;
}

// ---- Filling ----

void WorldInventoryScript::RefreshAllHeroes(bool bForce, bool bIgnoreFavorite, bool bFixedScrollView) {
    if (!heroInventory) return;
    RefreshHeroInventory(ownHeroes(), bForce, bFixedScrollView, bIgnoreFavorite);
    const bool choosesItself = !SelectSellMode && !FavoriteEditMode && !bheroTranscendenceMode && !bHeroFusionMode &&
                               !bHeroPartyMode; // in the party menu, choosing a hero would change the party
    if (choosesItself && SelectedCharacterID == 0) {
        int64_t first = 0; // the first hero who can fight
        for (int i = 0; i < heroInventory->COUNT() && first == 0; i++)
            if (const auto hero = heroInventory->GetHeroInfo(i); hero && hero->proto()->SkillEnable) first = hero->id;
        if (first == 0) first = heroInventory->GetFirstHeroId();
        // The shown favourite set can be empty: then the first of all heroes is chosen.
        if (auto heroes = ownHeroes(); first == 0 && !heroes.empty()) {
            heroInventory->ApplySort(heroes);
            first = heroes.front()->id;
        }
        start(OnHeroUID(first, false));
    }
    OnRefreshHeroes();
}

void WorldInventoryScript::RefreshHeroInventory(std::vector<Shared<CharacterInformation>> data, bool bForce,
                                                bool bFixedScrollView, bool bIgnoreFavorite) {
    if (!heroInventory) return;
    lastHeroes = ownHeroes();
    myHeroAmount = static_cast<int>(data.size());
    RefreshHeroAmount();
    const bool isWhole = ShowsAllHeroes();
    std::string shown = localized(FavoriteEditMode ? "Text_FavoriteEditMenu"
                                  : isWhole        ? "Text_FavoriteMenu"
                                                   : "Text_Inv_SuitableHeroes");
    const auto& sets = user().heroFavorites;
    const int set = Tutorial::IsPlayingTutorial() ? -1 : PlayerPrefsScript::GetInt(favoriteKey, -1);
    if (!bIgnoreFavorite && !LobbyMenu::bVisitOtherUserMode && set >= 0 && sets &&
        set < static_cast<int>(sets->size())) {
        shown = localized("Text_Favorite_Set", set + 1);
        const auto& chosen = (*sets)[static_cast<size_t>(set)];
        std::erase_if(data, [&](auto& hero) { return std::ranges::count(chosen, hero->id) == 0; });
    }
    setText(FavoriteMenuLabel, shown);

    // Compares records, not only ids: a request replaces the record of a hero whom it changes.
    auto isListed = [&](const Shared<CharacterInformation>& hero) {
        const int index = heroInventory->HasHero(hero->id) ? heroInventory->FindIndex(hero->id) : -1;
        return index >= 0 && heroInventory->GetHeroInfo(index) == hero;
    };
    const bool showsFreeSlots = isWhole && !data.empty() && !LobbyMenu::bVisitOtherUserMode;
    const auto& view = heroInventory->view;
    if (bForce || data.empty() || heroInventory->COUNT() != static_cast<int>(data.size()) ||
        (view && view->InventoryMode != showsFreeSlots) || !std::ranges::all_of(data, isListed))
        heroInventory->Initialize(data, showsFreeSlots, bFixedScrollView);
    heroInventory->SetDisableHeroes(HeroesBarredFromFusion(data));
    heroInventory->ClearSelectedInfo();
    const bool mayChoose = !bHeroPartyMode && !SelectSellMode && !FavoriteEditMode;
    if (mayChoose && SelectedCharacterID != 0 && heroInventory->HasHero(SelectedCharacterID))
        start(OnHeroUID(SelectedCharacterID, true));
}

// Returns the locked heroes, and the units that can't train the chosen hero. Returns none outside the growth menu.
std::set<int64_t> WorldInventoryScript::HeroesBarredFromFusion(
    const std::vector<Shared<CharacterInformation>>& heroes) const {
    std::set<int64_t> barred;
    const auto target = SELECTED_CHARINFO();
    if (!bHeroFusionMode || !target) return barred;
    const int characters = target->IS_NAMED() ? Constants::CANNOT_BE_FUSION_MATERIAL_FOR_NAMED_VNUM_SHORT[0]
                                              : Constants::CANNOT_BE_FUSION_MATERIAL_FOR_NON_NAMED_VNUM_SHORT[0];
    for (auto& hero : heroes)
        if (hero->id != target->id && (hero->is_lock || hero->vnum / 100 == characters)) barred.insert(hero->id);
    return barred;
}

// Returns false while the list shows only heroes who can take part in a promotion or a transcendence.
bool WorldInventoryScript::ShowsAllHeroes() const { return myHeroAmount == static_cast<int>(ownHeroes().size()); }

void WorldInventoryScript::RefreshHeroAmount() {
    if (!ShowsAllHeroes()) return setText(heroAmountLabel, std::to_string(myHeroAmount));
    const auto& player = user();
    const auto& host = WorldMapScript::visitOtherUserFI;
    const int slots = LobbyMenu::bVisitOtherUserMode && host ? host->HERO_SLOTS() : player.userinfo->HERO_SLOTS();
    setText(heroAmountLabel, format("{0}/{1}", myHeroAmount, slots));
}

void WorldInventoryScript::RefreshHeroSlot(int64_t id) {
    if (heroInventory) heroInventory->SetRefreshHeroSlot(id);
}
void WorldInventoryScript::SetCantHeroTransDisable(bool bDisable, const std::vector<int64_t>& heroUIDs) {
    for (int64_t id : heroUIDs) heroInventory->SetDisableHero(id, bDisable);
}

// ---- Marks ----

void WorldInventoryScript::OnRefreshHeroes() {
    auto mark = [this](const Ref<HeroSlot>& card, bool isMaterial) {
        if (card && card->object().isShown() && !card->isEmpty())
            heroInventory->SetSelectHeroStatus(card->UID, true, isMaterial);
    };
    if (bHeroFusionMode && !bHeroPromoteMode) {
        heroInventory->ClearSelectedInfo();
        if (!heroFusionScript) return;
        mark(heroFusionScript->targetSlot, false);
        for (auto& card : heroFusionScript->mtlSlots) mark(card, true);
    } else if (FavoriteEditMode) {
        with(heroFavoriteEditScript, [](HeroFavoriteEditScript& editor) { editor.MarkMembers(); });
    } else if (SelectSellMode) {
        heroInventory->ClearSelectedInfo();
        for (int64_t id : SelectSellHeroUIDs) heroInventory->SetSelectHeroStatus(id, true, true);
    } else if (bHeroAwakeMode || bHeroInofoMode || bHeroEquipMode) {
        heroInventory->ClearSelectedInfo();
        heroInventory->SetSelectHeroStatus(SelectedCharacterID, true);
    } else if (bHeroPartyMode) {
        UpdateSelectedPartyInventory();
    } else if (bheroTranscendenceMode && heroTranscendenceScript) {
        const auto& target = heroTranscendenceScript->targetSlot;
        if (!target || target->isEmpty()) return;
        const int64_t id = target->UID;
        RefreshHeroInventory(heroTranscendenceScript->GetTranscendenceMtl(id), false, false, false);
        mark(target, false);
        mark(heroTranscendenceScript->mtlSlot, true);
    } else if (bHeroPromoteMode && heroPromoteScript) {
        const auto& target = heroPromoteScript->targetSlot;
        const bool hasTarget = target && !target->isEmpty();
        RefreshHeroInventory(GetPromoteMaterial(hasTarget ? target->GetCharacterInformation() : nullptr), true, false,
                             false);
        mark(target, false);
        mark(heroPromoteScript->mtlSlot, true);
    }
}

void WorldInventoryScript::UpdateSelectedPartyInventory() {
    if (heroPartyScript) heroPartyScript->UpdateSelectedPartyInventory();
}

// ---- The lock ----

void WorldInventoryScript::OnHeroLock() {
    if (!isLocking && SELECTED_CHARINFO()) start(HeroLockProcess());
}

Task<> WorldInventoryScript::HeroLockProcess() {
    const During locking(isLocking);
    const int64_t id = SelectedCharacterID;
    const bool bLock = !IsLock(id);
    Guard shown([this] { SetHeroLock(IsLock(SelectedCharacterID)); }); // moves the toggle back if the lock is unchanged
    if (!bLock && !co_await MessageBox::Confirm("Text_Inventory_HeroLock", "Text_OK", "Text_Cancel")) co_return;
    co_await user().heroes().LockHero(id, bLock);
    heroInventory->SetLockHeroSlot(id, IsLock(id));
}

void WorldInventoryScript::SetHeroLock(bool bActive) {
    with(lockToggle, [&](Toggle& toggle) { toggle.setQuietly(bActive); });
    setKey(lockLabel, bActive ? "Text_Inv_HeroLock_Clear" : "Text_Inv_HeroLock");
}

// ---- Favourite sets ----

void WorldInventoryScript::ChooseFavorites(int set) {
    setShown(FavoritePopup, false);
    if (LobbyMenu::bVisitOtherUserMode) return; // the sets contain only the player's own heroes
    PlayerPrefsScript::SetInt(favoriteKey, set);
    RefreshAllHeroes(true, false);
}

void WorldInventoryScript::OnFavoriteMenu() {
    if (FavoritePopup && !FavoriteEditMode && !LobbyMenu::bVisitOtherUserMode)
        FavoritePopup->show(!FavoritePopup->isShown());
}
void WorldInventoryScript::OnFavoriteSelect(Button* button) {
    const int set = toInt(split(button->object().name(), '_').at(2)) - 1;
    ChooseFavorites(set < user().FIRST_LOCKED_FAVORITE_SLOT_INDEX() ? set : -1);
}
void WorldInventoryScript::OnNoFavorite() { ChooseFavorites(-1); }

void WorldInventoryScript::OnEditFavoriteMenu() {
    if (LobbyMenu::bVisitOtherUserMode) return;
    setShown(FavoritePopup, false);
    Initialize({CurrentMenu::INFO});
    setShown(HeroInfoObject, false);
    FavoriteEditMode = true;
    ShowStage();
    RefreshAllHeroes(true, true);
    heroInventory->ClearSelectedInfo();
    setShown(heroFavoriteEditScript, true);
    with(heroFavoriteEditScript, [](HeroFavoriteEditScript& editor) { editor.Initialize(); });
}
void WorldInventoryScript::OnCloseEditFavoriteMenu() {
    FavoriteEditMode = false;
    setShown(heroFavoriteEditScript, false);
    Initialize({CurrentMenu::INFO});
}

void WorldInventoryScript::OnUnlockFavoriteSlot() {
    if (!isUnlockingFavorites) start(UnlockFavoriteSlotProcess());
}
Task<> WorldInventoryScript::UnlockFavoriteSlotProcess() {
    const During unlockingFavorites(isUnlockingFavorites);
    auto& player = user();
    constexpr int price = Constants::HERO_FAVORITE_SLOT_UNLOCK_CASH;
    if (!co_await MessageBox::Confirm(localized("Text_HeroFavorite_UnlockSlotWarn", price))) co_return;
    if (player.userinfo->cash < price) {
        co_await MessageBox::Tell("Text_NotEnoughCash");
        co_return;
    }
    BusySign busy;
    const int next = player.FIRST_LOCKED_FAVORITE_SLOT_INDEX();
    if (co_await player.parties().UnlockFavoriteSlot(next)) UnlockFavoriteSlot(next);
}
void WorldInventoryScript::UnlockFavoriteSlot(int slotIndex) {
    if (slotIndex >= 0 && slotIndex < static_cast<int>(favoriteLocks.size()))
        setShown(favoriteLocks[static_cast<size_t>(slotIndex)], false);
}

// ---- The windows that sort and filter ----

static void open(const Ref<Object>& window) {
    if (!window) return;
    window->show();
    if (TweenScale* tween = window->component<TweenScale>()) tween->PlayForward();
}

void WorldInventoryScript::OpenSortWindow() { open(sortWindowPopup); }
void WorldInventoryScript::OnSort(Button* button) {
    if (sortWindowPopupClosing) return;
    const auto parts = split(button->object().name(), '_');
    HeroOrder order = HeroOrder::stored();
    order.sortType = toEnum<HeroOrder::SortType>(parts.at(1));
    order.orderType = parts.at(2) == "ASC" ? HeroOrder::OrderType::ASCENDING : HeroOrder::OrderType::DESCENDING;
    order.store();
    RefreshAllHeroes(true, false);

    TweenScale* tween = sortWindowPopup ? sortWindowPopup->component<TweenScale>() : nullptr;
    if (!tween) return InvokeSortPopupClosing();
    sortWindowPopupClosing = true;
    tween->PlayReverse();
    callLater("InvokeSortPopupClosing", tween->duration);
}
void WorldInventoryScript::InvokeSortPopupClosing() {
    sortWindowPopupClosing = false;
    setShown(sortWindowPopup, false);
}
void WorldInventoryScript::OpenFilterWindow() { open(filterWindowPopup); }
void WorldInventoryScript::OnFilter(Button*) {}
void WorldInventoryScript::InvokeFilterPopupClosing() {
    filterWindowPopupClosing = false;
    setShown(filterWindowPopup, false);
}

} // namespace game
