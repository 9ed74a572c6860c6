#pragma once

#include <vector>

#include "client/model/PartyRules.h"

namespace engine {
class Object;
}

namespace game {

class CharacterInformationScenario;
struct TempPartyInfo;

// Puts guests into the free slots of the party. Guests are heroes whom the stage lends for free.
void addGuests(TempPartyInfo& party, const std::vector<Shared<CharacterInformationScenario>>& guests,
               const PartyRules& rules, int openSlots);
// Returns the index of the hero whom the guest should replace, or -1 if this would not make the party stronger. Only
// heroes at the indices `candidates` may be replaced.
int heroToReplace(const PartyHeroes& party, const std::vector<int>& candidates,
                  const Shared<CharacterInformation>& guest, const PartyRules& rules);
// Returns the party as it would be with all guests that the party screen offers on this stage.
PartyHeroes withGuests(PartyHeroes party, const WorldDungeonRewardData& stage);
void showGuestHint(const CharacterInformation& guest, const Object& at);

} // namespace game
