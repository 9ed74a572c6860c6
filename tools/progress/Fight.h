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

struct Fall { // how a hero went from half of his health to nothing
    float seconds = 0;
    int blows = 0;
};

struct WaveCourse {
    float seconds = 0;
    float single = 0; // seconds with only one foe left
    float weakest = 1; // the lowest health of a single hero
};

struct Outcome {
    bool isWon = false;
    float seconds = 0; // at the usual speed
    float lowestHealth = 1; // of the whole party
    float weakest = 1; // the lowest health of a single hero
    int fallen = 0; // heroes
    float strongestBlow = 0; // what one step has taken from a hero
    float toldLoss = 0, otherLoss = 0; // what announced and all other blows have taken, as shares of the party's health
    float healsOne = 0, healsAll = 0; // what the healer's skills give to each hero
    int tricks = 0, seen = 0, stopped = 0; // that players meet here for the first time, see Debut.h
    float chiefStands = 0; // seconds
    int chiefActs = 0; // what a sign announces, or a circle on the ground
    std::array<Fall, 5> falls{}; // as many as have fallen, the last ones after a revival
    std::array<WaveCourse, 6> waves{};
};

// What the heroes may wear, by id.
struct Outfit {
    Shared<OrderedMap<int64_t, Shared<NewItemInformation>>> items;
    Shared<OrderedMap<int64_t, Shared<RuneInformation>>> runes;
};

using Heroes = std::vector<Shared<CharacterInformation>>; // the leader first

// Fights a stage of the game itself, in a process of its own: the account of the caller stays as it is. In the arena the
// opponents stand on the other side.
Outcome fight(const WorldDungeonRewardData& stage, const Heroes& party, const Outfit& outfit, uint64_t dice,
              const Heroes& opponents, Way way);

// Fights in these stages with many heroes. What these battles have loaded is there for the processes that start later.
void loadBattles(int from, int until);

} // namespace game
