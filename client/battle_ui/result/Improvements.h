#pragma once

#include <cstdint>
#include <string>

#include "client/model/PartyRules.h"
#include "engine/base/Enum.h"

// What the player can do now to make his party stronger. A hero is fully grown when he has the highest level for his
// stars; to give him another star, a second fully grown hero is used up.
namespace game {

struct Improvement {
    enum Kind { None, Star, Train, Equip, Summon };
    Kind kind = None;
    int64_t hero = 0; // id of the hero to promote, train or equip; 0: none
    int64_t partner = 0; // id of the hero who is used up to give `hero` a star; 0: none
    std::string reason;

    explicit operator bool() const { return kind != None; }
};

// Returns the heroes who may be used up to improve others. Heroes in `party` and `reserves` are left out.
PartyHeroes spareHeroes(const PartyHeroes& party, const PartyHeroes& reserves = {});
// Returns the spare hero who can give `hero` his next star: of several, the one whom the player would miss least. Null
// if there is none, or if `hero` has all stars.
Shared<CharacterInformation> starPartner(const CharacterInformation& hero, const PartyHeroes& spare);
// Whether a spare hero can give `hero` a star now, and the player has enough gold for it.
bool canReceiveStar(const CharacterInformation& hero, const PartyHeroes& spare);

Improvement waysToGrow(const PartyHeroes& party, const PartyHeroes& spare); // suggests a promotion, or else training
Improvement waysToEquip(const PartyHeroes& party);
Improvement waysToSummon();
// The news about heroes with the highest level: who can get the next star, or what is missing for it.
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
