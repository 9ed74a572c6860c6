// Removes references to heroes, items and runes that the player does not have. Such references occur because heroes,
// items, runes and parties arrive in different answers.
#include "client/net/PartyResults.h"
#include "client/net/UserDataManagerNetwork.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"

namespace game {

template <class T>
static void clearUnlessOwned(int64_t& slot, const ById<T>& owned) {
    if (!owned->contains(slot)) slot = 0;
}

static void takeOffMissing(CharacterInformation& hero, const ById<NewItemInformation>& items,
                           const ById<RuneInformation>& runes) {
    for (int64_t* slot : hero.itemSlots()) clearUnlessOwned(*slot, items);
    clearUnlessOwned(hero.runeSlot0, runes);
    if (hero.runeSlot1 != -1) clearUnlessOwned(hero.runeSlot1, runes); // -1: the slot is not open yet
}

void UserDataManagerNetwork::ValidateCharacterEquipments() {
    for (auto& [id, hero] : *charInfo) takeOffMissing(*hero, newItemInfo, runeInfo);
}

void equip(CharacterInformation& hero, const ById<NewItemInformation>& items, const ById<RuneInformation>& runes) {
    takeOffMissing(hero, items, runes);
    hero.ITEMS = items;
    hero.RUNES = runes;
}

void UserDataManagerNetwork::ValidatePartyMembers() {
    if (!partyInfo) return;
    for (auto& [type, parties] : *partyInfo)
        for (auto& [index, party] : parties)
            if (party) PartyEmptyHeroClear(*party);
}

} // namespace game
