/*
 * Answers which party a hero is in from the cached partyInfo, and takes heroes out of parties and
 * favourite sets on the server. The questions read the cache as it is and find nobody while it is
 * unset. The two release methods ask the server for the current state first, then send each
 * changed party or set as its own request, one after another.
 */
#include <algorithm>

#include "client/model/UserDataManager.h"
#include "client/model/requests/PartyRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "engine/base/Text.h"

namespace game {

Shared<Party> UserDataManager::GetParty(PARTY_TYPE type, int index) {
    if (type == PARTY_TYPE::LAST_ACTIVE_PARTY) index = 0;
    if (!partyInfo) partyInfo.emplace();
    // A reference into the map, so a party made below is stored there and later calls return the
    // same one.
    Shared<Party>& party = (*partyInfo)[type][index];
    if (!party) party = make<Party>();
    return party;
}

static bool holds(const OrderedMap<int, Shared<Party>>& parties, int64_t heroId) {
    return std::any_of(parties.begin(), parties.end(), [&](auto& entry) {
        // Id 0 stands for an empty slot and must not match. GetPartySlot counts from 1 and gives 0
        // for a hero it does not find.
        return heroId != 0 && entry.second && entry.second->GetPartySlot(heroId) != 0;
    });
}

bool UserDataManager::IsPartyMember(int64_t heroId) const {
    return partyInfo &&
           std::any_of(partyInfo->begin(), partyInfo->end(), [&](auto& entry) { return holds(entry.second, heroId); });
}

bool UserDataManager::IsInParty(PARTY_TYPE partyType, const CharacterInformation& hero) const {
    auto* parties = partyInfo ? partyInfo->find(partyType) : nullptr;
    return parties && holds(*parties, hero.id);
}

// Skips LAST_ACTIVE_PARTY, which IsPartyMember does count, so a hero found only there is a member
// and still gets NONE here.
PARTY_TYPE UserDataManager::GetHeroParty(const CharacterInformation& hero) const {
    if (partyInfo)
        for (auto& [type, parties] : *partyInfo)
            if (type != PARTY_TYPE::LAST_ACTIVE_PARTY && holds(parties, hero.id)) return type;
    return PARTY_TYPE::NONE;
}

void UserDataManager::PartyEmptyHeroClear(Party& party) const {
    for (int slot = 0; slot < 8; slot++)
        if (!charInfo->contains(party.Get(slot))) party.Set(slot, 0);
}

Task<> UserDataManager::ReleaseParty(int64_t heroUID) {
    co_await parties().GetPartyInfo();
    if (!IsPartyMember(heroUID)) co_return;
    // The loop awaits requests, so it walks a copy that stays whole even if partyInfo is replaced
    // meanwhile.
    const auto saved = *partyInfo;
    for (auto& [type, ofType] : saved)
        for (auto& [index, party] : ofType) {
            int slot = heroUID != 0 && party ? party->GetPartySlot(heroUID) : 0;
            if (slot == 0) continue;
            // Set counts from 0: slot 3 of GetPartySlot is index 2. The leader is refreshed before
            // sending, so that the server gets the party as it stands without the hero.
            party->Set(slot - 1, 0);
            party->RefreshLeader();
            co_await parties().SetParty(type, index, party);
        }
    co_await parties().GetPartyInfo();
}

// Calls result once: true also when no set holds the hero, false at the first refused edit. Sets
// edited before a refusal stay edited.
Task<> UserDataManager::ReleaseFavorite(int64_t heroUID, Callback<bool> result) {
    co_await parties().GetFavoriteHeroes();
    const auto sets = heroFavorites.value_or(std::vector<std::vector<int64_t>>());
    for (size_t i = 0; i < sets.size(); i++) {
        if (std::find(sets[i].begin(), sets[i].end(), heroUID) == sets[i].end()) continue;
        std::vector<int64_t> rest;
        // Drops repeated ids as well: {5, 7, 5, 9} without hero 7 becomes {5, 9}.
        for (int64_t id : sets[i])
            if (id != heroUID && std::find(rest.begin(), rest.end(), id) == rest.end()) rest.push_back(id);
        bool accepted = false;
        co_await parties().EditFavoriteHeroes(static_cast<int>(i), rest, tiedToTask([&](bool ok) { accepted = ok; }));
        if (!accepted) {
            result(false);
            co_return;
        }
    }
    result(true);
}

Task<> UserDataManager::SaveParties(OrderedMap<std::string, Shared<Party>> changed) {
    for (auto& [key, party] : changed) {
        // Splits at the last underscore, because names of types contain some too:
        // "WORLDBOSS_FIRE_2" gives WORLDBOSS_FIRE and index 2.
        const size_t end = key.rfind('_');
        co_await parties().SetParty(toEnum<PARTY_TYPE>(key.substr(0, end)), toInt(key.substr(end + 1)), party);
    }
}

int UserDataManager::FIRST_LOCKED_FAVORITE_SLOT_INDEX() const {
    return heroFavorites ? static_cast<int>(heroFavorites->size()) : 0;
}

} // namespace game
