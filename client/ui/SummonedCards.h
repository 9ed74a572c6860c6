#pragma once

#include "client/model/SummonedHeroes.h"
#include "engine/core/Object.h"

namespace game {

// What shows new heroes. The components belong to the shop, so they get the heroes as the argument of "Initialize".
struct SummonedCards {
    Ref<Object> single;  // template of the card for one hero
    Ref<Object> several; // and of the sheet for eleven
    Ref<Object> shown;   // the last card, which the next one replaces

    void Show(const SummonedHeroes& summoned); // nothing without heroes
};

bool isSeveral(SUMMON_TYPE type); // brings up to eleven heroes at once

} // namespace game
