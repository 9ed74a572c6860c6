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

// The arena league of a game without a server: the player's standing, his opponents, and their attacks on him. Only the
// player's own fights change his score, and with it his tier. Every Monday he gets the reward of his tier for the past
// week. At his first promotion from each tier, he gets that tier's reward at once.
class ArenaLeague {
public:
    using Opponent = ArenaOpponentInformation;
    struct Season { // the player's standing and reward at the end of a week or at a promotion
        Shared<ArenaInfomation> standing;
        std::vector<RewardInfo> reward;
    };

    explicit ArenaLeague(UserDataManagerStandalone& player);
    // Returns the player's league, after adding his rewards for the weeks that have ended since the last call.
    static ArenaLeague& Of(const UserDataManagerStandalone& player);

    Shared<ArenaInfomation> Standing() const; // a copy, as a server would send it; topRankInfos is empty
    // Replaces the opponents if they are two hours old or all beaten. Returns whether all were beaten.
    bool RenewWhenDue();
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

    // Whether the league has results for the week before this Monday.
    bool KnowsWeekBefore(DateTime monday) const { return firstWeek < monday && monday <= unpaidWeek; }
    // Returns the player's standing if he led the best tier at the end of the week before this Monday, otherwise null.
    Shared<ArenaInfomation> VictoryBefore(DateTime monday) const;

    static int DrawScore(ARENA_TIER tier); // a random score within the limits of the tier

    static constexpr int Lost = 0, Won = 1, Drawn = 2;

private:
    struct Fight {
        int64_t opponent = 0;
        int64_t revengeFor = 0; // battle_id of the attack that the player avenges; 0: none
    };

    // Returns a copy with the opponent's present name, level and champion (the hero whom other players see).
    Shared<Opponent> Shown(const Opponent& opponent) const;
    void RememberLastSeason();
    Shared<Opponent> MakeOpponent(int score, int place); // place: 0 is the weakest opponent, 9 the strongest
    void FitLevels(const Party& party, double strength);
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
    std::set<ARENA_TIER> paidTiers; // tiers whose promotion reward the player has received
    DateTime firstWeek, unpaidWeek; // the Mondays of the league's first week and of the first unpaid week
    std::map<DateTime, Shared<ArenaInfomation>> victories;
    std::optional<Fight> fight;
    int64_t lastOpponent = 1, lastBattle = 0;
};

// Returns the chance that a party of the player's heroes wins when the party of a made-up player attacks it.
float chanceToHold(const UserDataManagerStandalone& player, const Party& defenders, const Party& attackers);

} // namespace game
