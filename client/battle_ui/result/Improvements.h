#pragma once

#include <cstdint>
#include <string>

#include "client/model/PartyRules.h"
#include "engine/base/Enum.h"

// What the player can do now to make his party stronger. The game proposes it after a defeat, on the sheet of a stage,
// and when a hero is fully grown: when he has reached the highest level for his stars. To grow on, he needs a star from
// a second fully grown hero, who is used up. A fan is a second hero of a kind that the player has already (isAdmirer).
namespace game {

struct Improvement {
    enum Kind { None, Star, Train, Equip, Summon };
    Kind kind = None;
    int64_t hero = 0; // id of the hero to promote, train or equip; 0: none
    int64_t partner = 0; // id of the hero who gives him a star and is used up
    std::string reason;

    explicit operator bool() const { return kind != None; }
};

// Returns the heroes whom the game may propose to use up: none of the party, and none of the reserves who could take
// its free places.
PartyHeroes spareHeroes(const PartyHeroes& party, const PartyHeroes& reserves = {});
// Returns the spare hero who can give `hero` his next star: of several, the one whom the player would miss least. Null
// if there is none, or if `hero` has all stars.
Shared<CharacterInformation> starPartner(const CharacterInformation& hero, const PartyHeroes& spare);
bool canReceiveStar(const CharacterInformation& hero, const PartyHeroes& spare); // now, from a spare hero

Improvement waysToGrow(const PartyHeroes& party, const PartyHeroes& spare); // a star, or else training
Improvement waysToEquip(const PartyHeroes& party);
Improvement waysToSummon();
// What the player is told about heroes who are fully grown: who can give one of them another star, or what is missing.
struct StarNews {
    std::string text; // empty: the heroes have all stars
    std::string button; // the caption of the button that leads to `way`; empty if there is nothing to do now
    Improvement way;
};
StarNews starNewsOf(const PartyHeroes& grown, const PartyHeroes& spare);

// Returns the improvement that helps most. Its kind is None if the player can do nothing.
Improvement bestImprovement(const PartyHeroes& party);

// Returns how hard a stage is for a party, by the strength of both sides. A boss counts for more than his strength. A
// stage with a boss, or with a monster whose trick the player has not met yet, is never Light.
ENUM(Challenge, Light, Fair, Tough, Risky);
Challenge challengeOf(const WorldDungeonRewardData& stage, const PartyHeroes& party);

// Opens the screen where the player can make this improvement, from the lobby or from the result of a battle. When he
// closes it, he comes to the story's map, or back to the dungeon that has led him there.
void follow(const Improvement& way);

} // namespace game
