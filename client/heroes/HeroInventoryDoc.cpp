/*
 * Holds the entries of a hero list, their order and their marks. Both Initialize overloads wrap
 * their input in entries for Load, which replaces the list, rebuilds the lookup by key, sets the
 * marks that follow from the player's data and sorts last. The vector gives the display order and
 * the dictionary finds entries by key; both share the same entry objects, so a mark set through
 * one is seen through the other. The sort menu stores the new choice, sorts again and then
 * notifies the receivers.
 */
#include "client/heroes/HeroInventoryDoc.h"

#include <algorithm>

#include "client/data/Heroes.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/PartyRules.h"
#include "client/model/UserDataManager.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

// An entry without a hero gives false, because a dynamic_cast of null yields null.
bool HeroInventoryDoc::HeroSlotInfo::IsScenario() const {
    return dynamic_cast<CharacterInformationScenario*>(heroInfo.get()) != nullptr;
}
int64_t HeroInventoryDoc::HeroSlotInfo::KEY_UID() const {
    return FRIENDINFO ? FRIENDINFO->pzguid : heroInfo ? heroInfo->id : 0;
}
// A guest with id 5 gets the key -5 and the player's own hero 5 the key 5, so both can be in the
// dictionary at once.
int64_t HeroInventoryDoc::HeroSlotInfo::key() const { return IsScenario() ? -KEY_UID() : KEY_UID(); }

// ---- Loading ----

// Returns the ids of the heroes in all saved parties, or only in those that defend the player in the arena and the
// guild war.
static std::set<int64_t> heroesInParties(bool onlyDefence) {
    // A set, since one hero can be in several parties. Without player data or party data it stays
    // empty.
    std::set<int64_t> ids;
    auto* player = UserDataManager::Instance.get();
    if (!player || !player->partyInfo) return ids;
    for (auto& [type, parties] : *player->partyInfo) {
        const bool defends = type == PARTY_TYPE::ARENA_DEFENCE || type == PARTY_TYPE::GUILD_ARENA_DEFENCE;
        if (onlyDefence && !defends) continue;
        for (auto& [index, party] : parties)
            if (party)
                for (int64_t id : party->GetPartySlotArr()) ids.insert(id);
    }
    // Removes the id 0, so that an entry whose hero has the id 0 never counts as a party member.
    ids.erase(0);
    return ids;
}

void HeroInventoryDoc::Initialize(const std::vector<Shared<CharacterInformation>>& heroes, bool bInventory,
                                  bool bFixedScrollView) {
    std::vector<Shared<HeroSlotInfo>> entries;
    entries.reserve(heroes.size());
    for (auto& hero : heroes) entries.push_back(make<HeroSlotInfo>(HeroSlotInfo{hero}));
    Load(std::move(entries), bInventory, bFixedScrollView);
}

void HeroInventoryDoc::Initialize(const std::vector<Shared<FriendInformation>>& lenders, bool bInventory,
                                  bool bFixedScrollView) {
    std::vector<Shared<HeroSlotInfo>> entries;
    entries.reserve(lenders.size());
    // An entry can end up without a hero if leaderInfo is null, which is why the lookups and marks
    // below check heroInfo. The lender itself must not be null.
    for (auto& lender : lenders) entries.push_back(make<HeroSlotInfo>(HeroSlotInfo{lender->leaderInfo, lender}));
    Load(std::move(entries), bInventory, bFixedScrollView);
}

void HeroInventoryDoc::Load(std::vector<Shared<HeroSlotInfo>> entries, bool bInventory, bool bFixedScrollView) {
    if (view) view->InventoryMode = bInventory;
    ApplyGrid(bFixedScrollView);
    heroInfos = std::move(entries);
    // The text appears only if the list is empty and shows neither free slots nor heroes chosen
    // for sale.
    setShown(nothing, heroInfos.empty() && !bInventory && !(view && view->SelectSellMode));
    heroInfosDict.clear();
    const auto joined = heroesInParties(false), defending = heroesInParties(true);
    auto* account = UserDataManager::Instance ? user().userinfo.get() : nullptr;
    for (auto& entry : heroInfos) {
        heroInfosDict.set(entry->key(), entry);
        const bool isOwn = entry->heroInfo && !entry->FRIENDINFO && !entry->IsScenario();
        if (!isOwn) continue; // lent heroes and guests of the story can have the same ids as the player's own heroes
        const int64_t id = entry->heroInfo->id;
        entry->bJoined = joined.contains(id);
        entry->bDefenceJoin = defending.contains(id);
        entry->bLocked = entry->heroInfo->is_lock;
        // The test for 0 keeps a hero without an id from matching a leaderHeroID of 0.
        entry->bRepresentative = account && id != 0 && account->leaderHeroID == id;
    }
    // Must run before ApplySort: if a list bans heroes here, the sorting still moves them to the
    // end.
    MarkLoaded();
    ShowOrder();
    ApplySort();
}

void HeroInventoryDoc::ApplySort() {
    // Updated even when the list itself isn't sorted below, because the overload for a plain hero
    // list sorts by this field.
    order = HeroOrder::current();
    if (view && view->SelectSellMode) return; // the list shows the heroes chosen for sale, in the order of choice
    order.sort(heroInfos, [](auto& entry) { return std::pair(entry->heroInfo.get(), entry->bJoined); });
    PutBannedLast();
}
void HeroInventoryDoc::PutBannedLast() {
    // The partition is stable, so both groups keep the chosen order: A, B, C, D with B and D
    // banned becomes A, C, B, D.
    std::ranges::stable_partition(heroInfos, [](auto& entry) { return !entry->bBanned; });
}

void HeroInventoryDoc::ApplySort(std::vector<Shared<CharacterInformation>>& heroList) const {
    // Plain heroes have no entry with a bJoined mark, so membership is read from the saved
    // parties. Null heroes are allowed and count as not joined.
    const auto joined = heroesInParties(false);
    order.sort(heroList, [&](auto& hero) { return std::pair(hero.get(), hero && joined.contains(hero->id)); });
}

void HeroInventoryDoc::Clear() {
    heroInfos.clear();
    heroInfosDict.clear();
}

void HeroInventoryDoc::setSELECTED_GRID(int index) {
    // With three layouts, 5 becomes 2 and -1 becomes 0. Without layouts the inner minimum is -1 or
    // less, and the outer maximum still gives 0. The new layout takes effect with the next
    // ApplyGrid.
    selected_grid = std::max(std::min(index, static_cast<int>(cellSizes.size()) - 1), 0);
}

void HeroInventoryDoc::ApplyGrid(bool bFixedScrollView) {
    if (!view) return;
    if (!cellSizes.empty()) {
        const CellWidthHeight& cell = cellSizes[static_cast<size_t>(selected_grid)];
        if (!view->SetCells(cell.width, cell.height, cell.columns)) return; // same layout: keeps the scroll position
    }
    // Reached after a real change of layout, or if there are no layouts at all.
    if (!bFixedScrollView) view->ScrollToStart();
}

// ---- Looking up ----

Shared<HeroInventoryDoc::HeroSlotInfo> HeroInventoryDoc::find(int64_t key) const {
    // Returns null for an unknown key; the setters of single marks rely on this to skip heroes
    // that aren't listed.
    return heroInfosDict.valueOr(key, nullptr);
}

Shared<CharacterInformation> HeroInventoryDoc::GetHeroInfo(int idx) const {
    // Accepts any index, including the -1 that FindIndex returns for a missing hero.
    return idx >= 0 && idx < COUNT() ? heroInfos[static_cast<size_t>(idx)]->heroInfo : nullptr;
}
int64_t HeroInventoryDoc::GetFirstHeroId() const {
    auto first = GetHeroInfo(0);
    return first ? first->id : 0;
}

template <class F>
static int indexWhere(const std::vector<Shared<HeroInventoryDoc::HeroSlotInfo>>& entries, F fits) {
    auto found = std::ranges::find_if(entries, fits);
    return found == entries.end() ? -1 : static_cast<int>(found - entries.begin());
}
int HeroInventoryDoc::FindIndex(int64_t UID) const {
    // Compares hero ids regardless of where the hero comes from. If a guest and an own hero share
    // an id, the first in the current order is found; FindHeroInfoIdx tells them apart. Either
    // index is valid only until the next sort or load.
    return indexWhere(heroInfos, [=](auto& entry) { return entry->heroInfo && entry->heroInfo->id == UID; });
}
int HeroInventoryDoc::FindHeroInfoIdx(int64_t key) const {
    return indexWhere(heroInfos, [=](auto& entry) { return entry->key() == key; });
}

bool HeroInventoryDoc::HasHero(int64_t UID, bool bScenario) const {
    return heroInfosDict.contains(bScenario ? -UID : UID);
}
bool HeroInventoryDoc::IsLock(int64_t key) const {
    auto entry = find(key);
    return entry && entry->bLocked;
}
bool HeroInventoryDoc::IsSelectedHero(int64_t UID, bool bFusionSelected, bool bScenario) const {
    using enum HeroSlotInfo::SelectType;
    auto entry = find(bScenario ? -UID : UID);
    // Exactly one kind of frame is tested: a hero marked SELECT_MAIN gives false if
    // bFusionSelected is set.
    return entry && entry->selectType == (bFusionSelected ? SELECT_SUB : SELECT_MAIN);
}

std::vector<int64_t> HeroInventoryDoc::GetDisableHeroUIDs() const {
    std::vector<int64_t> ids;
    for (auto& entry : heroInfos)
        if (entry->bDisabled) ids.push_back(entry->KEY_UID());
    return ids;
}

HeroSlot* HeroInventoryDoc::GetViewSlot(int64_t key) const {
    // The view knows cards by position only, so the key is first turned into an index in the
    // current order.
    const int index = FindHeroInfoIdx(key);
    return view && index >= 0 ? view->GetHeroSlot(index) : nullptr;
}
void HeroInventoryDoc::SetRefreshHeroSlot(int64_t key) {
    const int index = FindHeroInfoIdx(key);
    if (view && index >= 0) view->RefreshInfo(index);
}
void HeroInventoryDoc::TellAt(int64_t key, const std::string& text) const {
    const HeroSlot* card = GetViewSlot(key);
    if (!card) {
        MessageBox::Tell(text);
        return;
    }
    // For a locked card the text appears at the lock, which must be set in that case.
    const Object& place = card->IS_LOCK() ? *card->lockSprite : card->object();
    UtilFunctions::CreateTooltipBox(place.transform().position(), localized(text));
}

// ---- Marks ----

void HeroInventoryDoc::SetSelectHeroStatus(int64_t UID, bool bSelect, bool bFusion, bool bScenario) {
    using enum HeroSlotInfo::SelectType;
    if (auto entry = find(bScenario ? -UID : UID))
        entry->selectType = !bSelect ? NONE : bFusion ? SELECT_SUB : SELECT_MAIN;
}
void HeroInventoryDoc::SetDisableHero(int64_t key, bool on, const std::string& reason) {
    const auto entry = find(key);
    if (!entry) return;
    entry->bDisabled = on;
    // Enabling the hero also drops the old reason, even if the caller passes one.
    entry->disableReason = on ? reason : "";
}
void HeroInventoryDoc::SetArenaJoinHeroSlot(int64_t key, bool on) {
    if (auto entry = find(key)) entry->bDefenceJoin = on;
}
void HeroInventoryDoc::SetJoinHeroSlot(int64_t key, bool on) {
    if (auto entry = find(key)) entry->bJoined = on;
}
void HeroInventoryDoc::SetLockHeroSlot(int64_t key, bool on) {
    if (auto entry = find(key)) entry->bLocked = on;
}
void HeroInventoryDoc::SetAlwaysUseForGuild(int64_t key, bool on) {
    if (auto entry = find(key)) entry->alwaysUseForGuild = on;
}

void HeroInventoryDoc::ClearSelectedInfo() {
    for (auto& entry : heroInfos) entry->selectType = HeroSlotInfo::SelectType::NONE;
}
void HeroInventoryDoc::SetDisableHeroes(const std::set<int64_t>& uids) {
    // Sets the mark anew for all entries, so heroes missing from the set are enabled again; an
    // empty set enables everyone.
    for (auto& entry : heroInfos) entry->bDisabled = uids.contains(entry->KEY_UID());
}
void HeroInventoryDoc::SetDisableHeroesByCharacter(const std::set<int>& characters) {
    // A hero with vnum 11123 belongs to character 111 and is disabled if the set contains 111.
    // Entries without a hero become enabled.
    for (auto& entry : heroInfos)
        entry->bDisabled = entry->heroInfo && characters.contains(characterOf(entry->heroInfo->vnum));
}
void HeroInventoryDoc::SetBannedHeroesByCharacter(const std::set<int>& characters) {
    for (auto& entry : heroInfos)
        entry->bBanned = entry->heroInfo && characters.contains(characterOf(entry->heroInfo->vnum));
    // Moves the newly banned heroes to the end at once. The others keep their current sequence;
    // only ApplySort restores the chosen order.
    PutBannedLast();
}
void HeroInventoryDoc::SetBannedHeroesByProp(PROPERTY_TYPE prop) {
    for (auto& entry : heroInfos) entry->bBanned = entry->heroInfo && entry->heroInfo->proto()->Prop != prop;
    PutBannedLast();
}

// ---- The sort menu ----

void HeroInventoryDoc::ShowOrder() {
    const HeroOrder chosen = HeroOrder::stored();
    // Label and toggle follow the stored choice, so a change must be stored before this is called.
    setText(sortMenuLabel, chosen.text());
    if (!orderToggle) return;
    const bool descends = chosen.orderType == OrderType::DESCENDING;
    orderToggle->setQuietly(descends);
    setEnabled(orderToggle->object().component<Label>(), !descends);
}

void HeroInventoryDoc::ShowSortMenu() { SetSortMenu(sortMenu && !sortMenu->isShown()); }
void HeroInventoryDoc::SetSortMenu(bool bActive) { setShown(sortMenu, bActive); }

void HeroInventoryDoc::SelectSortMenu(Button* button) {
    const std::string& name = button->object().name();
    // Sort_ATK gives the parts Sort and ATK, and the second must name a SortType. Any other name
    // throws before the stored choice or the list has changed.
    const auto parts = split(name, '_');
    auto type = parts.size() > 1 ? tryEnum<SortType>(parts[1]) : std::nullopt;
    if (!type) throw ArgumentError(format("\"{0}\" names no order of heroes", name));
    // Starts from the stored choice so that the direction, ascending or descending, is kept.
    HeroOrder chosen = HeroOrder::stored();
    chosen.sortType = *type;
    chosen.store();
    SetSortMenu(false);
    ShowOrder();
    ApplySort();
    // Comes last, so that receivers find the list already in its new order.
    SendRefreshMessage();
}

void HeroInventoryDoc::OnOrderSort() {
    HeroOrder chosen = HeroOrder::stored();
    chosen.orderType = chosen.orderType == OrderType::ASCENDING ? OrderType::DESCENDING : OrderType::ASCENDING;
    chosen.store();
    ShowOrder();
    // The new direction is already stored at this point; an empty list needs no sorting, and the
    // receivers get no message.
    if (heroInfos.empty()) return;
    ApplySort();
    SendRefreshMessage();
}

void HeroInventoryDoc::SendRefreshMessage() {
    // Loops over a copy, so a receiver may change refreshNorifiers while it handles the message.
    for (auto receivers = refreshNorifiers; auto& receiver : receivers)
        if (receiver) receiver->send("OnRefreshHeroes", Receiver::Optional);
}

RECORD(HeroInventoryDoc::CellWidthHeight) { FIELDS(width, height, columns); }
REGISTER(HeroInventoryDoc, Component) {
    FIELDS(view, sortMenu, sortMenuLabel, orderToggle, refreshNorifiers, cellSizes, nothing);
    OPERATIONS(ShowSortMenu, SelectSortMenu, OnOrderSort, OnLocalize);
}

} // namespace game
