#pragma once

#include <vector>

#include "client/net/Results.h"
#include "client/records/Callback.h"
#include "client/records/Party.h"

namespace game {

class CharacterInformation;
class NewItemInformation;
class RuneInformation;

// A saved party as the server sends it.
struct PartyInfo : Party {
    PARTY_TYPE type = PARTY_TYPE::NONE;
    int idx = 0;

    Shared<Party> party() const { return make<Party>(*this); }
};

struct PartyInfoResult : DefaultResult {
    std::vector<Shared<PartyInfo>> partyInfo;
};

// Parties of another player with their heroes, items and runes.
struct TargetPartyInfoResult : DefaultResult {
    std::vector<Shared<PartyInfo>> partyInfos;
    std::vector<Shared<CharacterInformation>> heroInfo;
    std::vector<Shared<NewItemInformation>> itemInfo;
    std::vector<Shared<RuneInformation>> runeInfo;

    std::vector<Shared<Party>> parties() const;
};

// Makes the hero look up his equipment in these maps. Slots whose item or rune is missing in them become empty.
void equip(CharacterInformation& hero, const ById<NewItemInformation>& items, const ById<RuneInformation>& runes);

// Returns the heroes by id, each equipped with his items and runes from these lists.
ById<CharacterInformation> equippedHeroes(const std::vector<Shared<CharacterInformation>>& heroInfo,
                                          const std::vector<Shared<NewItemInformation>>& itemInfo,
                                          const std::vector<Shared<RuneInformation>>& runeInfo);

} // namespace game
