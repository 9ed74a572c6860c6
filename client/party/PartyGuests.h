#pragma once

#include <vector>

#include "client/model/PartyRules.h"

namespace engine {
class Object;
}

namespace game {

class CharacterInformationScenario;
struct TempPartyInfo;

// Guests of the story are heroes who join the party for free on some stages. Players often leave them out, because they
// expect a stranger to be weak or to cost something. So addGuests adds them as long as slots are free.
void addGuests(TempPartyInfo& party, const std::vector<Shared<CharacterInformationScenario>>& guests,
               const PartyRules& rules, int places);
// Returns the slot, out of `places`, in which the guest makes a full party strongest. -1: he makes it stronger in none
// of them.
int placeForGuest(const PartyHeroes& party, const std::vector<int>& places, const Shared<CharacterInformation>& guest,
                  const PartyRules& rules);
// Returns the party as it would be with all guests that the party screen offers on this stage.
PartyHeroes withGuests(PartyHeroes party, const WorldDungeonRewardData& stage);
void showGuestHint(const CharacterInformation& guest, const Object& at); // recommends the guest

} // namespace game
