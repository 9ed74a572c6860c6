#pragma once

#include <span>
#include <string>

#include "client/Game.h"

// Whether heroes may be used up or sold, and what the player is asked before. All screens that take heroes use this.
namespace game {

class CharacterInformation;

// Reasons to keep a hero. All are false for heroes that the player does not have.
bool IsLeader(int64_t id); // the champion, whom other players see and borrow
bool IsLock(int64_t id);
bool IsArenaDeck(int64_t id); // defends the player in the arena
bool IsGuildWarDefenceDeck(int64_t id);
bool IsFavoriteHero(int64_t id);
bool IsParty(int64_t id); // in any saved party
bool IsHeroWarn(int64_t id); // awakened, more than three stars or a raised skill: the player is asked first
// Lists heroes for whom IsHeroWarn is true, then those with more than `usualStars`: "Wren (4 stars), Pip (3 stars)".
std::string preciousAmong(std::span<const int64_t> heroes, int usualStars = 3);
// Whether the hero is the only healer, or the only one of his kind, once the heroes in `leaving` have gone. A dumpling
// never counts as the only one.
bool IsOnlyHealer(int64_t id, std::span<const int64_t> leaving = {});
bool IsOnlyOne(int64_t id, std::span<const int64_t> leaving = {});
bool WearsItems(int64_t id); // items or runes

// Whether the hero is an admirer. If the player has several heroes of one kind, the game shows the best of them as the
// character himself; of equally good ones, the oldest. All others are his admirers: "Wren's fan".
bool isAdmirer(const CharacterInformation& hero);
bool bringsStar(const CharacterInformation& hero); // admirer at his highest level, who can give another hero a star
// Whether the hero is a dumpling that is made for training. Dumplings for transcendence are not: they are too rare.
bool isMadeForTraining(const CharacterInformation& hero);
// Whether the material is a dumpling for training, and the target a character and not another dumpling.
bool isMealFor(const CharacterInformation& target, const CharacterInformation& material);
// Whether the game may propose by itself to use the hero up: a dumpling that trains others, or an admirer whom the
// player has no reason to keep. The player may choose other heroes, and is asked about them.
bool isExpendable(const CharacterInformation& hero);
// Returns the hero's name for a sentence about who leaves: "Wren", or "Wren's fan" for an admirer.
std::string nameOfLeaving(const CharacterInformation& hero);

// Returns the question before heroes are used up to train the target. It names the heroes whom the player could miss.
// If none of them is precious or wears anything, the question begins with `usual` instead.
std::string questionBeforeTraining(const CharacterInformation& target, std::span<const int64_t> heroes,
                                   const std::string& usual = {});
// Returns `question` below one line for each thing that the player may have overlooked: the leaving heroes are the last
// of their kind, the only healers, members of a party, favourites, or wear items.
std::string questionBeforeFarewell(std::span<const int64_t> heroes, const std::string& question);

// A way to use heroes up or to sell them, with the text keys of the reasons against it.
struct HeroUse {
    const char* locked;
    const char* leader;
    const char* arenaDeck;
    const char* guildWarDeck;
    // Questions before the player chooses a hero who is in a party, or a favourite. {0} is his name.
    const char* leaveParties = "Text_FusionMaterialPartyMemberRelease";
    const char* leaveFavorites = "Text_RemoveFavoriteHero";

    // Returns the first of the texts `locked` to `guildWarDeck` whose reason applies; empty: the hero can be used.
    std::string WhyNot(int64_t id) const;

    static const HeroUse Fusion, Promotion, Transcendence, Mix, Sale, SelectSale, SoulExtraction;
};

// Returns the question before the player chooses a hero whom he may miss: a member of a party, the only healer, or the
// only one of a character from the story. Returns an empty text for all others. `leaving` are the heroes that are
// chosen already, `target` is the hero for whom they are used up; 0: nobody.
std::string questionBeforeChoosing(const CharacterInformation& hero, const HeroUse& use,
                                   std::span<const int64_t> leaving, int64_t target = 0);

} // namespace game
