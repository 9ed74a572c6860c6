#pragma once

#include <cstdint>
#include <string>

#include "client/model/PartyRules.h"
#include "engine/base/Enum.h"

// What the player can do now to make his party stronger. The advice after a defeat, the sheet of a stage and the news of a
// fully grown hero ask here.
namespace game {

struct Improvement {
    enum Kind { None, Star, Train, Equip, Summon };
    Kind kind = None;
    int64_t hero = 0; // whom it concerns
    int64_t partner = 0; // who gives him a star
    std::string reason;

    explicit operator bool() const { return kind != None; }
};

// Those at home whom the game may propose to use up: nobody who fights, or for whom the party has a free place.
PartyHeroes spareHeroes(const PartyHeroes& party, const PartyHeroes& reserves = {});
// Who of them gives a fully grown hero his next star, and is missed least. Null if nobody can, or if he has all stars.
Shared<CharacterInformation> starPartner(const CharacterInformation& hero, const PartyHeroes& spare);
bool canReceiveStar(const CharacterInformation& hero, const PartyHeroes& spare); // from one of them, now

Improvement waysToGrow(const PartyHeroes& party, const PartyHeroes& spare); // a star, or else training
Improvement waysToEquip(const PartyHeroes& party);
Improvement waysToSummon();
// What a further star for one of these fully grown heroes takes, or where the player gets what is missing.
struct StarNews {
    std::string text; // empty: they have all stars
    std::string button; // leads to `way`; empty if there is nothing to do now
    Improvement way;
};
StarNews starNewsOf(const PartyHeroes& grown, const PartyHeroes& spare);

// The one that helps most.
Improvement bestImprovement(const PartyHeroes& party);

// How hard a stage is for a party. A chief makes it harder than his strength tells, and a trick that the player does not know
// yet is no light work.
ENUM(Challenge, Light, Fair, Tough, Risky);
Challenge challengeOf(const WorldDungeonRewardData& stage, const PartyHeroes& party);

// Opens the place where the player does it, from the lobby and from the result of a battle. From there he comes back to the
// map of the story, or to the dungeon whose sheet has led him there.
void follow(const Improvement& way);

} // namespace game
