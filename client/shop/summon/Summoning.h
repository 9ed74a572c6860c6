#pragma once

#include <string>
#include <vector>

#include "client/model/Money.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;

// A way to summon that the player pays for on the spot. The others are paid with a product, a mail or heroes.
struct SummonWay {
    SUMMON_TYPE type;
    Price price;
    int places;            // that must be free for heroes
    const char* text;      // key: what is summoned
    const char* tooFew;    // key: the answer to a player who can't pay
    bool isForRegulars;    // brings points for the gifts of regular guests
};
const SummonWay* summonWay(SUMMON_TYPE type); // null: it is paid elsewhere

struct Summoned {
    std::vector<Shared<CharacterInformation>> heroes; // none: refused or lost
    bool isLost = false;                              // there was no readable answer
};
// Takes the price and asks for heroes. After a refusal the price is given back, also when the screen has closed meanwhile.
// If other things come instead, it shows them.
// tellsLoss: the request itself reports a lost answer.
Task<Summoned> payAndSummon(SUMMON_TYPE type, bool tellsLoss = true);

int freeHeroPlaces();
// Tells that there is no room, and leads to this store if the player wants to make some. Returns whether he went.
Task<bool> offerToMakeRoom(SLOT_TYPE full);

} // namespace game
