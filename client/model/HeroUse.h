#pragma once

#include <span>
#include <string>

#include "client/Game.h"

// Checks whether heroes can be used up or sold, and builds the questions that the player must answer first.
namespace game {

class CharacterInformation;

// Reasons to keep a hero. All are false for heroes that the player does not have.
bool IsLeader(int64_t id); // the champion, whom other players see and borrow
bool IsLock(int64_t id);
bool IsArenaDeck(int64_t id); // defends the player in the arena
bool IsGuildWarDefenceDeck(int64_t id);
bool IsFavoriteHero(int64_t id);
bool IsParty(int64_t id); // in any saved party
// Whether the player is warned before he uses this hero up: the hero is awakened, has more than three stars, or a
// raised skill.
bool IsHeroWarn(int64_t id);
// Names the heroes whom the player may want to keep: "Wren (4 stars), Pip (3 stars)". A hero with more than
// `usualStars` stars always counts.
std::string preciousAmong(std::span<const int64_t> heroes, int usualStars = 3);
bool IsOnlyHealer(int64_t id, std::span<const int64_t> leaving = {}); // the only healer, not counting `leaving`
bool IsOnlyOne(int64_t id, std::span<const int64_t> leaving = {}); // the only hero of his kind, not counting `leaving`
bool WearsItems(int64_t id); // items or runes

// Whether the hero is an admirer, shown as "Wren's fan". If the player has several heroes of one kind, the game shows
// the best of them as the character himself, and all others as admirers.
bool isAdmirer(const CharacterInformation& hero);
// Whether the hero is an admirer who can be used up to promote another hero.
bool bringsStar(const CharacterInformation& hero);
// Whether the hero is a dumpling: a unit that exists only to be used up for the training of heroes.
bool isMadeForTraining(const CharacterInformation& hero);
// Whether the material is a dumpling, and the target a normal hero.
bool isMealFor(const CharacterInformation& target, const CharacterInformation& material);
// Whether the game may suggest using up this hero. Heroes whom the player may want to keep are never suggested.
bool isExpendable(const CharacterInformation& hero);
// Returns the hero's name, for example "Wren", or "Wren's fan" if isAdmirer() is true.
std::string nameOfLeaving(const CharacterInformation& hero);

// Returns the question that the player must confirm before `heroes` are used up to train `target`. If a hero is
// precious or wears items, a warning replaces the text `usual`.
std::string questionBeforeTraining(const CharacterInformation& target, std::span<const int64_t> heroes,
                                   const std::string& usual = {});
// Puts warnings before `question`, which asks whether to sell or use up `heroes`.
std::string questionBeforeFarewell(std::span<const int64_t> heroes, const std::string& question);

// The messages for one use of heroes, such as fusion or sale, as text keys. The first four say why a hero cannot be
// used.
struct HeroUse {
    const char* locked;
    const char* leader;
    const char* arenaDeck;
    const char* guildWarDeck;
    const char* leaveParties = "Text_FusionMaterialPartyMemberRelease"; // asks whether to use a hero who is in a party
    const char* leaveFavorites = "Text_RemoveFavoriteHero"; // asks whether to use a favourite

    // Returns the text key of the first reason against using this hero; empty if there is none.
    std::string WhyNot(int64_t id) const;

    static const HeroUse Fusion, Promotion, Transcendence, Mix, Sale, SelectSale, SoulExtraction;
};

// Returns a question if the player may want to keep `hero`, otherwise an empty text. `leaving` are the heroes whom he
// has chosen already. `target` is the hero who is trained or promoted; 0: nobody.
std::string questionBeforeChoosing(const CharacterInformation& hero, const HeroUse& use,
                                   std::span<const int64_t> leaving, int64_t target = 0);

} // namespace game
