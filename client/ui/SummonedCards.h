#pragma once

#include "client/model/SummonedHeroes.h"
#include "engine/core/Object.h"

namespace game {

// Shows new heroes on cards. The classes of the cards belong to client/shop, whose headers this folder must not
// include, so Show() calls their "Initialize" by name.
struct SummonedCards {
    Ref<Object> single; // template of the card for one hero
    Ref<Object> several; // template of the sheet for up to eleven heroes
    Ref<Object> shown; // the last card, which the next one replaces

    void Show(const SummonedHeroes& summoned); // does nothing if there are no heroes
};

bool isSeveral(SUMMON_TYPE type); // whether this summon brings up to eleven heroes at once

} // namespace game
