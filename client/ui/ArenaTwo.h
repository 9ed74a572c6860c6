#pragma once

#include "client/Hook.h"
#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;
class Party;

// A battle of the second arena. The opponent is made up from the tables.
struct ArenaTwoBattle {
    Shared<Party> party, opponent;
    ById<CharacterInformation> heroes, opponentHeroes;
    std::string opponentName = "Test";

    // The lobby and the screen of a running battle begin it. Returns false on a UI root that is neither.
    static inline Hook<bool(Object& uiRoot, const ArenaTwoBattle&)> enter;
};

namespace UtilFunctions {
Task<> BattleProcess(Shared<Party> enterParty);
}

} // namespace game
