#pragma once

#include <cstdint>
#include <set>
#include <span>
#include <vector>

#include "client/data/Constants.h"
#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

// Who may join a party. The party screen, arenas and guild wars share these rules.
namespace game {

class CharacterInformation;
struct CharacterStatInfo;
struct CHeroData;
struct SWaveInfo;
struct WorldDungeonRewardData;

// A hero and his awakened forms are one family. A party can have only one hero of each family.
constexpr int familyOf(int vnum) { return vnum / 10; }
constexpr int characterOf(int vnum) { return vnum / 100; } // bans apply to all heroes of a character
std::set<int> charactersOf(const std::vector<int>& vnums);

constexpr int worldBossPlaces = Constants::MAX_HEROSLOT_PER_PARTY; // heroes in each party; the first party must be full

struct PartyMember {
    enum Owner { Player, Friend, GuildMember };

    int64_t id = 0;
    int vnum = 0;
    PROPERTY_TYPE element{};
    Owner owner = Player;
    bool isReady = true; // false: a borrowed hero or guest who has to rest after a battle
};
PartyMember memberOf(const CharacterInformation& hero, PartyMember::Owner owner = PartyMember::Player);

enum class JoinRefusal {
    None,
    Full,
    NotReady,
    SecondFriend,
    SecondGuildMember,
    Elsewhere, // the hero has fought already, for example in the same raid
    SameFamily,
    Banned,
    Used, // the same character fights in another party
    WrongElement,
};

struct PartyRules {
    int places = 0;
    bool hasGuildPlace = false; // one more place, for a guild member's hero only
    PROPERTY_TYPE element = PROPERTY_TYPE::None;
    bool isOneElement = false; // only heroes of `element` may fight
    std::vector<int64_t> elsewhere; // ids of heroes who have fought already, for example in the same raid
    // Characters (see characterOf) who are banned from the battle, or who fight in the player's other parties.
    std::set<int> banned, used;
    bool wantsHealer = false; // true: strengthOf() adds a bonus for a healer
    PROPERTY_TYPE bossElement = PROPERTY_TYPE::None; // heroes with an advantage over this element count as stronger

    // Returns the rules of a battle. The caller fills `elsewhere`, `banned` and `used`.
    static PartyRules Of(const WorldDungeonRewardData& stage);

    // Returns the first reason why the hero may not join this party, which does not contain him yet.
    JoinRefusal WhyNot(std::span<const PartyMember> party, const PartyMember& hero) const;
    // Returns why the hero may not join any party under these rules, whoever its members are.
    JoinRefusal WhyNot(const PartyMember& hero) const;
};

bool heals(const CHeroData& kind);

// ---- Strength: the square root of attack times health, with worn items. The stronger side usually wins. ----

using PartyHeroes = std::vector<Shared<CharacterInformation>>;

double strengthOf(CharacterInformation& hero);
double strengthOf(const PartyHeroes& party, const PartyRules& rules); // null entries are skipped
// Returns the strength of the stage's enemies. 0 in arenas and raids, and where only damage or loot counts.
double strengthOf(const WorldDungeonRewardData& stage);

using FoeGroup = std::vector<CharacterStatInfo>; // enemies who fight at the same time
FoeGroup foesOf(const SWaveInfo& wave);
double strengthOf(const std::vector<FoeGroup>& groups); // groups that appear one after the other

struct LentHero {
    Shared<CharacterInformation> hero;
    PartyMember::Owner owner = PartyMember::Player; // also `Player` for heroes whom a stage of the story lends
};

// Returns the strongest party of the player's own and borrowed heroes, the best hero first. Two heroes of the same
// character are chosen only if there is no other hero.
PartyHeroes strongestHeroes(const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes, const PartyRules& rules,
                            const std::vector<LentHero>& lent = {});
// Returns the heroes who should fill up the party, in the order in which they join.
PartyHeroes whoFills(const std::vector<LentHero>& party,
                     const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes, const PartyRules& rules);

} // namespace game
