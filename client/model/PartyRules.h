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
struct CHeroData;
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
    bool wantsHealer = false; // a party without one seldom wins

    // Those of a battle, without regard to heroes that are taken.
    static PartyRules Of(const WorldDungeonRewardData& stage);

    // The first reason why the hero may not join the party, which does not contain him yet.
    JoinRefusal WhyNot(std::span<const PartyMember> party, const PartyMember& hero) const;
    // The same for a hero alone, without regard to the rest of the party.
    JoinRefusal WhyNot(const PartyMember& hero) const;
};

bool heals(const CHeroData& kind);
double strengthOf(CharacterInformation& hero);
// Heroes to propose for an empty party: the strongest ones who may fight together, the best one first. Two heroes of the same
// character are proposed only if there is no other hero. Where a healer is wanted, the best one takes the last place if nobody
// else heals.
std::vector<Shared<CharacterInformation>> strongestHeroes(
    const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes, const PartyRules& rules);

} // namespace game
