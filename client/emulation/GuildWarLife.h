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

// The wars of the player's guild in a game without a server: one each day, against one of the other guilds. Both guilds
// send the same number of members, who attack each other in the course of the day.
struct GuildWarLife {
    // The war of one day, with its fights. Members can look up the wars of the last days.
    struct Day {
        DateTime date;
        Shared<GuildInfo> opponent; // null: no opponent was found
        GuildWarInfo own, other;
        std::vector<Shared<BattleRecordInfo>> attacks, defences; // the latest first
    };
    int64_t guild = 0, self = 0; // ids of the player's guild and of the player
    DateTime founded; // when the player founded the guild; DateTime() if another player did
    DateTime joined; // when the player joined the guild
    DateTime lastServed; // the last day on which the player took part in a war of this guild
    // Whether the player's defence party `deck` beats this attacker. Null: decided by chance, as for other members.
    std::function<bool(int64_t attacker, int deck)> holds;
    Day today;
    std::vector<Day> past; // yesterday first
    std::vector<Shared<GuildWarPlayerInfo>> players; // the participants of both guilds
    std::vector<Shared<GuildWarMemberInfo>> members;
    std::map<int64_t, std::string> reports; // statistics of the player's own fights, by battle_id
    // Defence parties of other players, by account and number of the party (0 or 1).
    std::map<std::pair<int64_t, int>, Shared<Party>> decks;

    struct Fight { // the player's present attack
        int64_t target = 0;
        int deck = 0;
        int session = 0; // PlayerSession::Number() when the attack began
    } fight;

    // Begins the war of a day. `opponent` is null if the guild has no war on this day.
    void Begin(DateTime date, const GuildInfo& own, const Shared<GuildInfo>& opponent);
    void Continue(DateTime until);
    GuildWarSeason::Result End();
    Shared<GuildWarMemberInfo> Member(int64_t player) const; // null if he does not take part
    // Whether the player gets a reward for the war of the day `today`. If he joined the guild on that day, he must have
    // attacked.
    bool HasServed() const;
    // Stores an attack that takes `flags` flags from a defence party, or fewer if the party has fewer. Returns the
    // record of the fight; null if one of the two players does not take part in the war.
    Shared<BattleRecordInfo> Attack(int64_t attacker, int64_t defender, int deck, int flags, BattleResult result,
                                    DateTime when);

private:
    using Fighters = std::vector<Shared<GuildMemberInformation>>;
    Fighters FightersOf(const GuildInfo& from) const;
    void Join(const Fighters& fighters, GuildWarInfo& side);
    void PlanAttacks(const std::vector<std::string>& attackers, const std::vector<std::string>& defenders);

    struct PlannedAttack { // a made-up member's attack that is still to come
        int64_t attacker = 0, defender = 0;
        int deck = 0, flags = 0;
        bool isHeldOff = false;
        DateTime when;
    };
    std::vector<PlannedAttack> plannedAttacks; // the next attack first
    // By account: each member's latest record in this season. It also contains totals of the season, such as
    // take_flags_season.
    std::map<int64_t, Shared<GuildWarMemberInfo>> seasonRecords;
    int64_t lastFight = 0;
};

int& flagsOf(GuildWarMemberInfo& member, int deck);

} // namespace game
