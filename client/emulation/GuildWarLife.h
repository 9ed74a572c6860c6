#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "client/Game.h"
#include "client/emulation/GuildWarSeason.h"

namespace game {

class Party;
struct GuildInfo;
struct GuildMemberInformation;

// The wars of the player's guild in a game without a server: one each day, against one of the other guilds. Both send equally
// many members, who attack each other while the day goes by.
struct GuildWarLife {
    // A day with its fights, as members can look them up afterwards.
    struct Day {
        DateTime date;
        Shared<GuildInfo> opponent; // null: no opponent was found
        GuildWarInfo own, other;
        std::vector<Shared<BattleRecordInfo>> attacks, defences; // the latest first
    };
    int64_t guild = 0, self = 0; // the player's
    DateTime founded; // the guild
    DateTime joined; // when the player did
    DateTime lastServed; // the day of his last war in this guild
    std::function<bool(int64_t attacker, int deck)>
        holds; // asks the player's defence parties; null: they are like the others
    Day today;
    std::vector<Day> past; // yesterday first
    std::vector<Shared<GuildWarPlayerInfo>> players; // of both guilds
    std::vector<Shared<GuildWarMemberInfo>> members;
    std::map<int64_t, std::string> reports; // of the player's fights, by the number of the fight
    std::map<std::pair<int64_t, int>, Shared<Party>> decks; // two of each other player

    struct Fight { // the player's present one
        int64_t target = 0;
        int deck = 0;
        int session = 0; // of the player; a logout ends the fight
    } fight;

    void Begin(DateTime date, const GuildInfo& own, const Shared<GuildInfo>& opponent); // null: no war on this day
    void Continue(DateTime until);
    GuildWarSeason::Result End();
    Shared<GuildWarMemberInfo> Member(int64_t player) const; // null if he does not take part
    bool HasServed() const; // the player, today. New members only watch the first war, unless they attack
    // Takes flags of a defence party, at most those it has, and writes the fight down. Returns its record.
    Shared<BattleRecordInfo> Attack(int64_t attacker, int64_t defender, int deck, int flags, BattleResult result,
                                    DateTime when);

private:
    using Fighters = std::vector<Shared<GuildMemberInformation>>;
    Fighters FightersOf(const GuildInfo& from) const;
    void Join(const Fighters& fighters, GuildWarInfo& side);
    void PlanAttacks(const std::vector<std::string>& attackers, const std::vector<std::string>& defenders);

    struct Ahead { // an attack that is still to come
        int64_t attacker = 0, defender = 0;
        int deck = 0, flags = 0;
        bool isHeldOff = false;
        DateTime when;
    };
    std::vector<Ahead> ahead; // the next one first
    std::map<int64_t, Shared<GuildWarMemberInfo>> season; // when each has last taken part
    int64_t lastFight = 0;
};

int& flagsOf(GuildWarMemberInfo& member, int deck);

} // namespace game
