#pragma once

#include <string>
#include <vector>

#include "client/model/Money.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;

// A kind of summon with a fixed price. Summons that are products, come by mail or cost heroes have no SummonWay.
struct SummonWay {
    SUMMON_TYPE type;
    Price price;
    int places;            // free places that the player needs for the new heroes
    const char* text;      // key of the text that names what is summoned
    const char* tooFew;    // key of the message for a player who can't pay
    bool givesMileage;    // brings mileage points, which lead to gifts
};
const SummonWay* summonWay(SUMMON_TYPE type); // null for summons without a fixed price

struct Summoned {
    std::vector<Shared<CharacterInformation>> heroes; // empty: the server refused, didn't answer or sent other things
    bool isLost = false;                              // there was no readable answer
};
// Takes the price and asks the server for heroes. After a refusal, the player gets the price back. If `reportsLoss` is
// false, the caller must tell the player when no answer arrives.
Task<Summoned> payAndSummon(SUMMON_TYPE type, bool reportsLoss = true);

int freeHeroPlaces();

} // namespace game
