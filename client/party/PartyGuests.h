#pragma once

#include <vector>

#include "client/model/PartyRules.h"

namespace engine {
class Object;
}

namespace game {

class CharacterInformationScenario;
struct TempPartyInfo;

// Guests of the story fight along once. Players take a stranger for a burden, or think that he costs something.
void seatGuests(TempPartyInfo& party, const std::vector<Shared<CharacterInformationScenario>>& guests,
                const PartyRules& rules, int places); // where a place is free
// In which of these places of a full party he would make it strongest; -1: in none of them stronger than before.
int placeForGuest(const PartyHeroes& party, const std::vector<int>& places, const Shared<CharacterInformation>& guest,
                  const PartyRules& rules);
// The party if the player takes all guests that the party screen offers.
PartyHeroes withGuests(PartyHeroes party, const WorldDungeonRewardData& stage);
void praiseGuest(const CharacterInformation& guest, const Object& at); // in a hint that points there

} // namespace game
