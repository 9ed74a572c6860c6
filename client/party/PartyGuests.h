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
               const PartyRules& rules, int openSlots);
// Returns which of the `candidates`, indices of heroes in a full party, the guest should replace to make the party
// strongest, or -1 if he would make it no stronger.
int heroToReplace(const PartyHeroes& party, const std::vector<int>& candidates,
                  const Shared<CharacterInformation>& guest, const PartyRules& rules);
// Returns the party as it would be with all guests that the party screen offers on this stage.
PartyHeroes withGuests(PartyHeroes party, const WorldDungeonRewardData& stage);
void showGuestHint(const CharacterInformation& guest, const Object& at); // recommends the guest

} // namespace game
