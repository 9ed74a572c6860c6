#pragma once

#include <vector>

#include "client/model/PartyRules.h"

namespace engine {
class Object;
}

namespace game {

class CharacterInformationScenario;
struct TempPartyInfo;

// Adds guests of the story, heroes who join the party for free on some stages, as long as slots are free. Players would
// often leave them out, because they expect a stranger to be weak or to cost something.
void addGuests(TempPartyInfo& party, const std::vector<Shared<CharacterInformationScenario>>& guests,
               const PartyRules& rules, int places);
// Returns the slot out of `places` in which the guest makes a full party strongest, or -1 if he makes it no stronger.
int placeForGuest(const PartyHeroes& party, const std::vector<int>& places, const Shared<CharacterInformation>& guest,
                  const PartyRules& rules);
// Returns the party as it would be with all guests that the party screen offers on this stage.
PartyHeroes withGuests(PartyHeroes party, const WorldDungeonRewardData& stage);
void showGuestHint(const CharacterInformation& guest, const Object& at); // recommends the guest

} // namespace game
