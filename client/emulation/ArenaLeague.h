#pragma once

#include <deque>
#include <map>
#include <optional>
#include <set>

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/ArenaRecords.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"

namespace game {

class Translation;

// The player's season in the arena of a game without a server: the standing, the opponents and who attacks. It changes by
// fights only, and tiers change as soon as the points reach a limit. Each Monday the tier pays for the week before, and once
// when the player rises out of it.
class ArenaLeague {
public:
    using Opponent = ArenaOpponentInformation;
    struct Season { // a finished one, and what it has earned
        Shared<ArenaInfomation> standing;
        std::vector<RewardInfo> reward;
    };

    explicit ArenaLeague(UserDataManagerStandalone& player);
    static ArenaLeague& Of(const UserDataManagerStandalone& player); // in the present week

    Shared<ArenaInfomation> Standing() const; // a new record, as a server would send it, without the league's best
    bool RenewWhenDue(); // returns true if the player has beaten all opponents
    void RenewOpponents();

    Shared<Opponent> Met(int64_t player) const { // null: he was no opponent yet
        const auto met = known.find(player);
        return met == known.end() ? nullptr : met->second;
    }
    void Enter(int64_t opponent, bool isRevenge, int64_t battle);
    // Ends the fight and returns what it has changed; null if there is none. `outcome` is one of ResultScript::eRESULT.
    Shared<ArenaResultInfomation> Leave(int outcome, const std::string& statistics);

    Party Defence() const; // of the player: the saved party, or else his first hero
    std::vector<Shared<Opponent>> DefenceLog() const; // the latest attack first
    std::string Replay(int64_t battle) const;

    bool HasReward() const { return !rewards.empty(); }
    std::optional<Season> TakeReward();

    // Who led the best tier when the week before this Monday ended: the player, whose standing it was then, or else (null) the
    // first one of the rankings. The league knows only the weeks since the account began.
    bool KnowsWeekBefore(DateTime monday) const { return begun < monday && monday <= week; }
    Shared<ArenaInfomation> VictoryBefore(DateTime monday) const;

    static int DrawScore(ARENA_TIER tier); // within its limits

    static constexpr int Lost = 0, Won = 1, Drawn = 2;

private:
    struct Fight {
        int64_t opponent = 0;
        int64_t revengeFor = 0; // the number of the attack; 0: none
    };

    Shared<Opponent> Shown(const Opponent& opponent) const; // a copy with who he is now
    void RememberLastSeason();
    Shared<Opponent> MakeOpponent(int score, int place); // from 0
    void Fit(const Party& party, double strength);
    Season Finished() const;
    void MoveBetweenTiers();
    void EndWeeks();
    void BeAttacked(DateTime time, std::optional<bool> holds = {}); // by chance and strength unless it is said
    std::string Report(const Party& attackers, const Party& defenders, bool holds) const;

    UserDataManagerStandalone& player;
    ArenaInfomation standing; // without its lists
    std::vector<Shared<Opponent>> opponents; // to choose from
    std::map<int64_t, Shared<Opponent>> known; // all opponents so far
    std::deque<Shared<Opponent>> attacks;
    std::map<int64_t, std::string> replays; // by the number of the battle
    std::deque<Season> rewards;
    std::set<ARENA_TIER> paidTiers; // out of which the player has risen
    DateTime begun, week; // Mondays: of the first week, and of the present one. Earlier ones are paid
    std::map<DateTime, Shared<ArenaInfomation>> victories;
    std::optional<Fight> fight;
    int64_t lastOpponent = 1, lastBattle = 0;
};

// The chance that a party of the player's heroes defends him against one of made-up players.
float chanceToHold(const UserDataManagerStandalone& player, const Party& defenders, const Party& attackers);

} // namespace game
