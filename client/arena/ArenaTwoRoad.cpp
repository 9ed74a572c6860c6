// The way into the second arena.
#include "client/party/PartyScript.h"
#include "client/ui/ArenaTwo.h"
#include "engine/core/Object.h"

namespace game {

// Both sides of the battle are already settled here. The result tells the caller whether a loader
// could be made and the battle was handed to it.
static const bool enters = ArenaTwoBattle::enter.always([](Object& uiRoot, const ArenaTwoBattle& battle) {
    EnterStageScript* loader = PartyScript::MakeLoader();
    if (loader)
        loader->InitializeArenaTwo(battle.party, battle.heroes, battle.opponent, battle.opponentHeroes,
                                   battle.opponentName);
    return loader != nullptr;
});

} // namespace game
