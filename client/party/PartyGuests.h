#pragma once

#include <set>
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
// Which of these places of a full party he takes, so that it becomes stronger and still has one who heals, one who stands in
// front, and others who strike. The hero of the story stays, and if possible a second one in front, the other speakers of the
// stage's scenes, and those who stop blows or beat the chief's element. -1: nobody should leave for him.
int placeForGuest(const PartyHeroes& party, const std::vector<int>& places, const Shared<CharacterInformation>& guest,
                  const PartyRules& rules, const std::set<int>& speakers);
// The party if the player takes all guests that the party screen offers.
PartyHeroes withGuests(PartyHeroes party, const WorldDungeonRewardData& stage);
void praiseGuest(const CharacterInformation& guest, const Object& at); // in a hint that points there

} // namespace game
