#include "client/heroes/InventoryHeroSplitContanier_Fix.h"

#include "client/data/Heroes.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/model/Tutorial.h"
#include "engine/core/Object.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/ScrollView.h"

namespace game {

static std::set<int> charactersOf(const std::set<int>& vnums) {
    std::set<int> characters;
    for (int vnum : vnums) characters.insert(vnum / 100);
    return characters;
}

void InventoryHeroSplitContanier_Fix::SetDisableHeroes(std::set<int64_t> uids) {
    disableHeroUIDs = std::move(uids);
    MarkLoaded();
}
void InventoryHeroSplitContanier_Fix::SetDisableHeroesByCharacter(const std::set<int>& vnums) {
    disableHeroVNums = charactersOf(vnums);
    MarkLoaded();
}
void InventoryHeroSplitContanier_Fix::ClearDisableHeroes() {
    disableHeroUIDs.clear();
    disableHeroVNums.clear();
    MarkLoaded();
}
void InventoryHeroSplitContanier_Fix::SetBannedHeroesByCharacter(const std::set<int>& vnums) {
    bannedHeroVNums = charactersOf(vnums);
    MarkLoaded();
}
void InventoryHeroSplitContanier_Fix::SetBannedHeroesByProp(PROPERTY_TYPE SelectType) {
    EnterType = SelectType;
    MarkLoaded();
}

void InventoryHeroSplitContanier_Fix::MarkLoaded() {
    for (auto& entry : heroInfos) {
        if (!entry->heroInfo) continue;
        const CharacterInformation& hero = *entry->heroInfo;
        const int character = hero.vnum / 100;
        entry->bDisabled = disableHeroUIDs.contains(hero.id) || disableHeroVNums.contains(character);
        entry->bBanned = bannedHeroVNums.contains(character) || (EnterType && hero.proto()->Prop != *EnterType);
    }
    RefreshEmptyLockSlot();
}

void InventoryHeroSplitContanier_Fix::RefreshEmptyLockSlot() {
    if (!view) return;
    view->sellsPlaces = true;
    view->RefreshEmptyLockSlot();
}

std::vector<HeroSlot*> InventoryHeroSplitContanier_Fix::GetHeroSlots() const {
    std::vector<HeroSlot*> cards;
    for (int index = 0; view && index < COUNT(); index++)
        if (HeroSlot* card = view->GetHeroSlot(index)) cards.push_back(card);
    return cards;
}

void InventoryHeroSplitContanier_Fix::onFrame() { // no scrolling during the tutorial, which points at a card
    ScrollView* scroll = view && view->rows ? view->rows->object().above<ScrollView>() : nullptr;
    if (scroll) scroll->setEnabled(!Tutorial::IsPlayingTutorial());
}

void InventoryHeroSplitContanier_Fix::onDisabled() {
    HeroInventoryDoc::onDisabled();
    EnterType.reset();
}

REGISTER(InventoryHeroSplitContanier_Fix, HeroInventoryDoc) {}

} // namespace game
