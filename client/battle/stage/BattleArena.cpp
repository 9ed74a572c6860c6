// Arena battles: two parties of heroes fight each other, without waves.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/model/BattleKind.h"
#include "client/records/CharacterInformation.h"
#include "engine/core/World.h"

namespace game {

// Turns the opponents' hero records into units through the same BuildHeroes call that takes a
// party and its leader slot. Copying the smaller of the two sizes keeps the copy inside both
// arrays.
void Battle::BuildOpponents() {
    const EnterBattleInfo* info = BATTLE_INFO();
    if (!info) return;
    EnterStageScript::Heroes heroes;
    std::copy_n(info->arenaOpponentHeroes.begin(), std::min(heroes.size(), info->arenaOpponentHeroes.size()),
                heroes.begin());
    for (auto& unit : EnterStageScript::BuildHeroes(info->LoadedPrefabs, heroes, info->arenaOpponentLeaderSlot)) {
        if (!unit) continue;
        // The opponents are heroes, but they fight on the monsters' side, so they get that tag and
        // layer before AddPlayer, just as createUnit does for monsters.
        unit->setTag(names::Monster);
        unit->setLayerBelow(layerNumber("Monster"));
        AddPlayer(unit.get());
    }
}

// An empty result means that the fight goes on. Deaths are checked before the clock, so a party
// that falls in the last step loses by that and not by time. If both are dead, it is a draw. A
// limit of 0 or less never ends the fight.
std::optional<Battle::Result> Battle::ArenaOutcome() {
    const bool hasHeroes = anyAlive(players_objects);
    if (!anyAlive(monsters_objects)) return hasHeroes ? WIN : DRAW;
    if (!hasHeroes) return LOSE;
    const float limit = kindOf(World()).timeLimit;
    if (limit > 0 && PlayTime() >= limit) return EndArenaByTime();
    return {};
}

// The party with more survivors wins. If both have the same number, the one that has dealt more damage wins.
Battle::Result Battle::EndArenaByTime() {
    const auto sendBack = [](const std::vector<Ref<Object>>& side) { // returns the number of survivors
        int count = 0;
        eachAlive(side, [&](PlayerController& unit) {
            unit.SetBackToEnd();
            count++;
        });
        return count;
    };
    // Both sides are counted before the comparison, so the survivors of both walk back whatever
    // the result is.
    const int heroes = sendBack(players_objects), opponents = sendBack(monsters_objects);
    if (heroes != opponents) return heroes > opponents ? WIN : LOSE;
    // Set only when the counts are equal. With 2 against 2 survivors and 900 against 700 damage,
    // the heroes win by damage.
    ArenaResultByDeals = true;
    if (ArenaOwnerDeals == ArenaEnemyDeals) return DRAW;
    return ArenaOwnerDeals > ArenaEnemyDeals ? WIN : LOSE;
}

Task<> Battle::ArenaChecker() {
    BuildOpponents();
    co_await Opening();
    ArenaResultByDeals = false;
    std::optional<Result> result;
    while (!(result = ArenaOutcome())) co_await physicsStep();
    StopClock();

    if (result == WIN) {
        co_await WinProcess();
        co_await Celebrate();
    } else {
        eachAlive(monsters_objects, [](PlayerController& unit) { unit.SetBackToEnd(); });
        for (float waited = 0; IsHeldUp(monsters_objects, WalksBack, waited);) co_await physicsStep();
    }
    bLevelEnded = true;
    if (result == LOSE) PlayEndMusic(false);
    ShowResult(*result);
}

} // namespace game
