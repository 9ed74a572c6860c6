#pragma once

#include <span>
#include <string>

#include "client/Game.h"

// Whether one of the player's heroes may be consumed or sold. All screens that take heroes away ask here.
namespace game {

class CharacterInformation;

// What ties a hero to the player. False for heroes that the player does not have.
bool IsLeader(int64_t id); // the player's champion
bool IsLock(int64_t id);
bool IsArenaDeck(int64_t id); // defends the arena
bool IsGuildWarDefenceDeck(int64_t id);
bool IsFavoriteHero(int64_t id);
bool IsParty(int64_t id); // in any saved party
bool IsHeroWarn(int64_t id); // worth a question: awakened, more than three stars, or with a raised skill
// By name: those who are worth a question, then others with more stars than usual. "Wren (4 stars), Pip (3 stars)"
std::string preciousAmong(std::span<const int64_t> heroes, int usualStars = 3);
bool IsOnlyHealer(int64_t id, std::span<const int64_t> leaving = {}); // once those have left
bool IsOnlyOne(int64_t id, std::span<const int64_t> leaving = {}); // of his kind, once those have left; no food
bool WearsItems(int64_t id); // or runes

// Whether he only admires a hero whom the player has, too. Of several of a kind, whoever is grown best is the hero himself, or
// else who came first.
bool isAdmirer(const CharacterInformation& hero);
bool bringsStar(const CharacterInformation& hero); // a fan who has grown up
// True for dumplings that train heroes. Those that heroes need to transcend are too rare for it.
bool isMadeForTraining(const CharacterInformation& hero);
bool isMealFor(const CharacterInformation& target, const CharacterInformation& material); // such a dumpling, for a hero
// Whether the game may propose by itself to use him up: food, and admirers whom nothing ties to the player. All that it
// proposes or chooses asks here; the player may take others, and is asked about them.
bool isExpendable(const CharacterInformation& hero);
// In a sentence about who leaves: "Wren", or "Wren's fan".
std::string nameOfLeaving(const CharacterInformation& hero);

// A ready question before heroes are used up for another one. It names those whom the player would miss; `usual` is its first
// sentence for heroes who wear nothing and are missed by nobody.
std::string questionBeforeTraining(const CharacterInformation& target, std::span<const int64_t> heroes,
                                   const std::string& usual = {});
// A ready question, below a line for everything that the player may not think of when these heroes leave: there is no other
// of their kind, nobody else heals, they are in a party, among the favourites, or wear items.
std::string questionBeforeFarewell(std::span<const int64_t> heroes, const std::string& question);

// What a hero is taken for, with the texts that belong to it. The first reason that applies counts.
struct HeroUse {
    const char* locked;
    const char* leader;
    const char* arenaDeck;
    const char* guildWarDeck;
    // Questions: he has to leave his parties and favourites first. {0} is his name.
    const char* leaveParties = "Text_FusionMaterialPartyMemberRelease";
    const char* leaveFavorites = "Text_RemoveFavoriteHero";

    // The key of the text that says why not, or an empty text.
    std::string WhyNot(int64_t id) const;

    static const HeroUse Fusion, Promotion, Transcendence, Mix, Sale, SelectSale, SoulExtraction;
};

// A ready question before the player chooses somebody whom he may miss: one of his party, the only healer, or a friend from
// the story of whom there is no other. Empty for all others. `leaving` are the heroes who leave together with him, `target` is
// the one who grows by it.
std::string questionBeforeChoosing(const CharacterInformation& hero, const HeroUse& use,
                                   std::span<const int64_t> leaving, int64_t target = 0);

} // namespace game
