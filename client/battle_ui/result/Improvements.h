#pragma once

#include <cstdint>
#include <string>

#include "client/model/PartyRules.h"
#include "engine/base/Enum.h"

// What the player can do now to make his party stronger. The game proposes it after a defeat, on the sheet of a stage,
// and when a hero is fully grown, which means that he has the highest level for his stars. He can grow on only with
// another star, for which a second fully grown hero is used up. A fan is a second hero of a kind that the player
// already has (isAdmirer).
namespace game {

struct Improvement {
    enum Kind { None, Star, Train, Equip, Summon };
    Kind kind = None;
    int64_t hero = 0; // id of the hero to promote, train or equip; 0: none
    int64_t partner = 0; // id of the hero who is used up to give `hero` a star; 0: none
    std::string reason;

    explicit operator bool() const { return kind != None; }
};

// Returns the heroes whom the game may propose to use up. Left out are the party, and the reserves who could fill its
// free places.
PartyHeroes spareHeroes(const PartyHeroes& party, const PartyHeroes& reserves = {});
// Returns the spare hero who can give `hero` his next star: of several, the one whom the player would miss least. Null
// if there is none, or if `hero` has all stars.
Shared<CharacterInformation> starPartner(const CharacterInformation& hero, const PartyHeroes& spare);
bool canReceiveStar(const CharacterInformation& hero, const PartyHeroes& spare); // now, and the player can pay for it

Improvement waysToGrow(const PartyHeroes& party, const PartyHeroes& spare); // proposes a star, or else training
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
// stage with a boss, or with a monster whose special skill the player has not seen yet, is never Light.
ENUM(Challenge, Light, Fair, Tough, Risky);
Challenge challengeOf(const WorldDungeonRewardData& stage, const PartyHeroes& party);

// Opens the screen where the player can make this improvement, from the lobby or from the result of a battle. When he
// closes that screen, the lobby shows the story's map, or the dungeon from which he came.
void follow(const Improvement& way);

} // namespace game
