#pragma once

#include <vector>

#include "client/Game.h"

namespace engine {
class Object;
}

namespace game {

class CharacterInformation;
class CharacterInformationScenario;
struct PartyRules;
struct TempPartyInfo;

// Guests of the story fight along once. Players take a stranger for a burden, or think that he costs something.
void seatGuests(TempPartyInfo& party, const std::vector<Shared<CharacterInformationScenario>>& guests,
                const PartyRules& rules, int places); // where a place is free
void praiseGuest(const CharacterInformation& guest, const Object& at); // in a hint that points there

} // namespace game
