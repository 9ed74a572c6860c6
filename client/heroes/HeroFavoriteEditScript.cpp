#include "client/heroes/HeroFavoriteEditScript.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/PartyRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static int ownedSets() { return user().FIRST_LOCKED_FAVORITE_SLOT_INDEX(); }
static std::vector<int64_t> storedSet(int index) {
    const auto& sets = user().heroFavorites;
    return sets && index < ownedSets() ? (*sets)[static_cast<size_t>(index)] : std::vector<int64_t>();
}

void HeroFavoriteEditScript::Initialize() {
    object().show();
    favorite.clear();
    changes.assign(SlotToggles.size(), false);
    ShowSaveButton();
    for (size_t i = 0; i < SlotLocks.size(); i++) setShown(SlotLocks[i], static_cast<int>(i) >= ownedSets());
    for (size_t i = 0; i < SlotToggles.size(); i++)
        with(SlotToggles[i], [&](Toggle& toggle) { toggle.setQuietly(i == 0); });
    currentFavoriteIndex = 0;
    if (ownedSets() > 0) Load(0, true);
    else ShowMembers(false); // no set yet: the player has to buy the first one
}

void HeroFavoriteEditScript::Load(int slotIndex, bool isForced) {
    if (slotIndex == currentFavoriteIndex && !isForced) return;
    if (slotIndex >= ownedSets() && !favorite.contains(slotIndex))
        return log::error("Invalid access. Cannot load favorite heroes in locked slot.");
    currentFavoriteIndex = slotIndex;
    if (!favorite.contains(slotIndex)) {
        auto members = storedSet(slotIndex);
        std::erase_if(members, [](int64_t id) { return !user().charInfo->contains(id); });
        favorite.set(slotIndex, members);
    }
    MarkMembers();
    ShowMembers(false);
}

void HeroFavoriteEditScript::MarkMembers() {
    HeroInventoryDoc& list = *heroInventoryScript->heroInventory;
    list.ClearSelectedInfo();
    for (int64_t id : favorite.valueOr(currentFavoriteIndex, {})) list.SetSelectHeroStatus(id, true, true);
}

void HeroFavoriteEditScript::ShowMembers(bool keepsScroll) {
    const auto members = favorite.valueOr(currentFavoriteIndex, {});
    std::vector<Shared<CharacterInformation>> heroes;
    for (int64_t id : members)
        if (const auto hero = ownHero(id)) heroes.push_back(hero);
    if (FavoriteInventory_doc) FavoriteInventory_doc->Initialize(heroes, false, keepsScroll);
    setText(FavoriteCountLabel, format("{0}/{1}", members.size(), Constants::HERO_FAVORITE_COUNT_PER_SLOT));
}
void HeroFavoriteEditScript::ShowSaveButton() { setShown(SaveButton, std::ranges::count(changes, true) > 0); }

void HeroFavoriteEditScript::OnSlotSelect(Toggle* toggle) {
    if (toggle->isOn()) Load(toInt(split(toggle->object().name(), '_').back()) - 1, false);
}

void HeroFavoriteEditScript::OnHero(HeroSlot* card) {
    if (card->GetCharacterInformation()) heroInventoryScript->OnHero(card);
}

void HeroFavoriteEditScript::OnHeroFromInventory(int64_t heroUID) {
    if (work.isRunning()) return;
    if (!favorite.contains(currentFavoriteIndex)) return UnlockSlot();
    HeroInventoryDoc& list = *heroInventoryScript->heroInventory;
    auto& members = favorite[currentFavoriteIndex];
    const bool isAdded = std::ranges::count(members, heroUID) == 0;
    if (isAdded && members.size() >= Constants::HERO_FAVORITE_COUNT_PER_SLOT)
        return list.TellAt(heroUID, "Text_Favorite_EditFull");
    if (isAdded) members.push_back(heroUID);
    else std::erase(members, heroUID);
    list.SetSelectHeroStatus(heroUID, isAdded, true);
    ShowMembers(true);
    if (const auto index = static_cast<size_t>(currentFavoriteIndex); index < changes.size())
        changes[index] = members != storedSet(currentFavoriteIndex);
    ShowSaveButton();
}

// ---- Saving, closing, buying ----

void HeroFavoriteEditScript::Begin(Task<> task) {
    if (!work.isRunning()) work = start(std::move(task));
}

Task<> HeroFavoriteEditScript::Save() {
    {
        BusySign busy;
        Guard shown([this] { ShowSaveButton(); });
        for (size_t i = 0; i < changes.size(); i++) {
            if (!changes[i]) continue;
            const int index = static_cast<int>(i);
            if (!co_await user().parties().EditFavoriteHeroes(index, favorite[index])) co_return;
            changes[i] = false;
        }
    }
    Close();
}

Task<> HeroFavoriteEditScript::CloseProcess() {
    const bool isChanged = std::ranges::count(changes, true) > 0;
    if (isChanged && co_await MessageBox::Confirm("Text_FavoriteEdit_NoSaveWarn", "Text_Favorite_Save", "Text_Discard"))
        co_await Save();
    else Close();
}

void HeroFavoriteEditScript::Close() {
    for (int64_t id : favorite.valueOr(currentFavoriteIndex, {})) {
        heroInventoryScript->heroInventory->SetSelectHeroStatus(id, false);
        heroInventoryScript->RefreshHeroSlot(id);
    }
    object().hide();
    heroInventoryScript->OnCloseEditFavoriteMenu();
}

Task<> HeroFavoriteEditScript::UnlockProcess() {
    const int index = ownedSets();
    co_await heroInventoryScript->UnlockFavoriteSlotProcess();
    if (ownedSets() <= index) co_return;
    if (static_cast<size_t>(index) < SlotLocks.size()) setShown(SlotLocks[static_cast<size_t>(index)], false);
    if (index == 0) Load(0, true); // the tab of the first set is on already, so OnSlotSelect isn't called
}

REGISTER(HeroFavoriteEditScript, Component) {
    FIELDS(heroInventoryScript, FavoriteInventory_doc, FavoriteCountLabel, SlotToggles, SlotLocks, SaveButton);
    OPERATIONS(OnSlotSelect, OnHero, OnSave, OnClose, UnlockSlot);
}

} // namespace game
