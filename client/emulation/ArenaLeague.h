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

// The arena league of a game without a server: the player's standing, his opponents, and their attacks on him. Only
// fights change the standing, and the tier changes as soon as the score reaches a limit. Every Monday the tier pays for
// the week before. It also pays at once when the player rises out of it for the first time.
class ArenaLeague {
public:
    using Opponent = ArenaOpponentInformation;
    struct Season { // a standing that has earned a reward
        Shared<ArenaInfomation> standing;
        std::vector<RewardInfo> reward;
    };

    explicit ArenaLeague(UserDataManagerStandalone& player);
    static ArenaLeague& Of(const UserDataManagerStandalone& player); // ends the weeks that are over first

    Shared<ArenaInfomation> Standing() const; // a copy, as a server would send it; topRankInfos is empty
    bool RenewWhenDue(); // makes new opponents if it is time; returns true if the player had beaten all
    void RenewOpponents();

    Shared<Opponent> Met(int64_t player) const { // null: he was never an opponent
        const auto met = known.find(player);
        return met == known.end() ? nullptr : met->second;
    }
    void Enter(int64_t opponent, bool isRevenge, int64_t battle);
    // Ends the fight and returns how it has changed the scores; null if no fight was entered. `outcome` is Lost, Won or
    // Drawn, the values of ResultScript::eRESULT.
    Shared<ArenaResultInfomation> Leave(int outcome, const std::string& statistics);

    Party Defence() const; // the player's saved defence party; his first hero alone if there is none
    std::vector<Shared<Opponent>> DefenceLog() const; // the latest attack first
    std::string Replay(int64_t battle) const;

    bool HasReward() const { return !rewards.empty(); }
    std::optional<Season> TakeReward();

    // VictoryBefore returns the player's standing if he led the best tier at the end of the week before this Monday,
    // otherwise null. KnowsWeekBefore returns false for weeks before the account began.
    bool KnowsWeekBefore(DateTime monday) const { return begun < monday && monday <= week; }
    Shared<ArenaInfomation> VictoryBefore(DateTime monday) const;

    static int DrawScore(ARENA_TIER tier); // a random score within the limits of the tier

    static constexpr int Lost = 0, Won = 1, Drawn = 2;

private:
    struct Fight {
        int64_t opponent = 0;
        int64_t revengeFor = 0; // battle_id of the attack that the player avenges; 0: none
    };

    Shared<Opponent> Shown(const Opponent& opponent) const; // a copy with his present name, level and champion
    void RememberLastSeason();
    Shared<Opponent> MakeOpponent(int score, int place); // place: 0 is the weakest opponent, 9 the strongest
    void Fit(const Party& party, double strength);
    Season Finished() const;
    void MoveBetweenTiers();
    void EndWeeks();
    void BeAttacked(DateTime time, std::optional<bool> holds = {}); // holds: the player wins; empty: chance decides
    std::string Report(const Party& attackers, const Party& defenders, bool holds) const;

    UserDataManagerStandalone& player;
    ArenaInfomation standing; // its lists of players stay empty
    std::vector<Shared<Opponent>> opponents; // the ten players whom the player can attack now
    std::map<int64_t, Shared<Opponent>> known; // by account: everybody who has been an opponent
    std::deque<Shared<Opponent>> attacks;
    std::map<int64_t, std::string> replays; // statistics of fights, by battle_id
    std::deque<Season> rewards;
    std::set<ARENA_TIER> paidTiers; // tiers that have paid the player for rising out of them
    DateTime begun, week; // Mondays: of the first week, and of the first week that is not paid yet
    std::map<DateTime, Shared<ArenaInfomation>> victories;
    std::optional<Fight> fight;
    int64_t lastOpponent = 1, lastBattle = 0;
};

// Returns the chance that a party of the player's heroes wins against an attack by a party of made-up players.
float chanceToHold(const UserDataManagerStandalone& player, const Party& defenders, const Party& attackers);

} // namespace game
