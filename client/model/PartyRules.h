#pragma once

#include <cstdint>
#include <set>
#include <span>
#include <vector>

#include "client/data/Constants.h"
#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

// Who may fight in a party. These rules know no screen: the party screen, arenas and guild wars ask them.
namespace game {

class CharacterInformation;
struct CharacterStatInfo;
struct CHeroData;
struct SWaveInfo;
struct WorldDungeonRewardData;

// The two groups in a hero's number. Heroes of one family cannot share a party; bans and use elsewhere concern all forms
// of a character.
constexpr int familyOf(int vnum) { return vnum / 10; }
constexpr int characterOf(int vnum) { return vnum / 100; }
std::set<int> charactersOf(const std::vector<int>& vnums);

constexpr int worldBossPlaces = Constants::MAX_HEROSLOT_PER_PARTY; // of each party; the first one must be full

struct PartyMember {
    enum Owner { Player, Friend, GuildMember };

    int64_t id = 0;
    int vnum = 0;
    PROPERTY_TYPE element{};
    Owner owner = Player;
    bool isReady = true; // false: a lent hero or guest who has fought already
};
PartyMember memberOf(const CharacterInformation& hero, PartyMember::Owner owner = PartyMember::Player);

enum class JoinRefusal {
    None,
    Full,
    NotReady,
    SecondFriend,
    SecondGuildMember,
    Elsewhere, // this hero is left out by his id
    SameFamily,
    Banned,
    Used, // the character fights in another party
    WrongElement,
};

struct PartyRules {
    int places = 0;
    bool hasGuildPlace = false; // one more place, for a guild member's hero only
    PROPERTY_TYPE element = PROPERTY_TYPE::None;
    bool isOneElement = false; // only heroes of `element` may fight
    std::vector<int64_t> elsewhere;
    std::set<int> banned, used; // characters
    bool wantsHealer = false; // who makes a party stronger only against monsters
    PROPERTY_TYPE chief = PROPERTY_TYPE::None; // of the boss: whoever beats this element makes it stronger, too

    // Those of a battle, without regard to heroes that are taken.
    static PartyRules Of(const WorldDungeonRewardData& stage);

    // The first reason why the hero may not join the party, which does not contain him yet.
    JoinRefusal WhyNot(std::span<const PartyMember> party, const PartyMember& hero) const;
    // The same for a hero alone, without regard to the rest of the party.
    JoinRefusal WhyNot(const PartyMember& hero) const;
};

bool heals(const CHeroData& kind);

// ---- Strength: attack and health together, with all that the heroes wear. Of two sides the stronger one usually wins.
// Screens, advice and the players whom the emulation makes up ask these functions. ----

using PartyHeroes = std::vector<Shared<CharacterInformation>>;

double strengthOf(CharacterInformation& hero);
double strengthOf(const PartyHeroes& party, const PartyRules& rules); // empty places may be null
double strengthOf(const WorldDungeonRewardData& stage); // of its enemies; 0: none that the party has to beat

using FoeGroup = std::vector<CharacterStatInfo>; // who fight together
FoeGroup foesOf(const SWaveInfo& wave);
double strengthOf(const std::vector<FoeGroup>& groups); // who come one after the other

struct LentHero {
    Shared<CharacterInformation> hero;
    PartyMember::Owner owner = PartyMember::Player; // that of a guest
};

// The strongest party of the player's heroes and of those who are lent to him, the best hero first. Two heroes of the same
// character are chosen only if there is no other hero.
PartyHeroes strongestHeroes(const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes, const PartyRules& rules,
                            const std::vector<LentHero>& lent = {});
// Whom the player's heroes should send into the free places of a party, one after the other.
PartyHeroes whoFills(const std::vector<LentHero>& party,
                     const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes, const PartyRules& rules);

} // namespace game
