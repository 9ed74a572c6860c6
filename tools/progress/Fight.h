#pragma once

#include <array>
#include <vector>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "tools/progress/Hand.h"

namespace game {

class CharacterInformation;
class NewItemInformation;
class RuneInformation;
struct WorldDungeonRewardData;

struct Death { // how a hero lost the last half of his health, and died
    float seconds = 0;
    int blows = 0;
};

struct WaveCourse {
    float seconds = 0;
    float single = 0; // seconds with only one enemy left
    float weakest = 1; // the lowest health of any hero, from 0 to 1
};

struct Outcome {
    bool isWon = false;
    float seconds = 0; // at normal speed
    float lowestHealth = 1; // lowest total health of the party, from 0 to 1
    float weakest = 1; // the lowest health of any hero, from 0 to 1
    int dead = 0; // number of dead heroes at the end
    float strongestHit = 0; // the most health that a hero has lost at once, as a share of full health
    // Mean loss of all heroes, as a share of full health. `otherLoss`: from hits without a warning; `announcedLoss`:
    // from everything else.
    float announcedLoss = 0, otherLoss = 0;
    // How much a heal for one hero and a heal for all heroes restore, as shares of full health.
    float healsOne = 0, healsAll = 0;
    // Monsters with a special skill that the player does not know yet (Debut.h): how many there were, how many have
    // cast the skill, and how many were stopped before that.
    int tricks = 0, seen = 0, stopped = 0;
    float bossSeconds = 0; // seconds for which the boss was alive
    int bossSkills = 0; // announced skills of the boss that have struck
    std::array<Death, 5> deaths{}; // by position in the party; Death::blows is 0 for survivors
    std::array<WaveCourse, 6> waves{};
};

// The player's items and runes by id. The heroes wear some of them.
struct Outfit {
    Shared<OrderedMap<int64_t, Shared<NewItemInformation>>> items;
    Shared<OrderedMap<int64_t, Shared<RuneInformation>>> runes;
};

using Heroes = std::vector<Shared<CharacterInformation>>; // the leader comes first

// Fights a battle of this stage with the rules of the game. It runs in a child process, so that the caller's account
// and world stay as they are. `opponents` are the other party in the arena, otherwise empty. Throws if the child
// process fails.
Outcome fight(const WorldDungeonRewardData& stage, const Heroes& party, const Outfit& outfit, uint64_t seed,
              const Heroes& opponents, Way way);

// Fights once in each stage from `from` to `until`, each time with other heroes, to load what battles need. Child
// processes that are forked later inherit the loaded data. Throws if the story has no stage `until`.
void loadBattles(int from, int until);

} // namespace game
