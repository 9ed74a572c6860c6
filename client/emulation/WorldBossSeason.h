#pragma once

#include <map>
#include <optional>

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/ArenaRecords.h"
#include "client/records/Party.h"

namespace game {

// The fight of all players against the world boss, in a game without a server: the player's entries and score, those of the
// others, and the reward of the last season. A season lasts until the scores are counted. Its players are about as strong as
// this one was when it began, and fight every day as he can.
class WorldBossSeason {
public:
    using Row = Shared<WorldBossRankInfo>;
    struct Decks {
        std::vector<Shared<Party>> parties;
        ById<CharacterInformation> heroes;
    };

    explicit WorldBossSeason(UserDataManagerStandalone& player);
    static WorldBossSeason& Of(const UserDataManagerStandalone& player); // as it is today

    Shared<WorldBossInfo> Info() const; // a new record, as a server would send it
    bool HasEntries() const;
    void Enter();
    void Leave(int64_t score); // the scores of all entries add up
    OrderedMap<int64_t, int64_t> Missing() const; // what the player still needs for each of the first ten ranks
    bool TakeReward(); // sends it by mail; returns false if he has it

    Row Own() const;
    Row OwnBefore() const; // in the last season
    std::vector<Row> Ranking() const; // of all players, also of this one
    std::vector<Row> RankingBefore() const;
    std::vector<Row> RankingOf(const std::vector<Shared<FriendInformation>>& players) const;
    const Decks& DecksOf(int64_t player); // made at the first call

private:
    struct Place { // of the player, in a finished season
        int rank = 0; // 0: he has not fought
        double percent = 0;
        int64_t score = 0;
    };

    void Follow(); // what the days since the last call have changed
    void Begin();
    void PassDay();
    void End();
    Place PlaceOf(int64_t score) const;
    Row MakeRival(int64_t number) const;
    Row MakeFighter(int64_t number) const;
    std::vector<Row> Shown(const std::vector<Row>& rows) const; // copies, with who they are now
    void Rank(std::vector<Row>& rows) const;

    UserDataManagerStandalone& player;
    WorldBossInfo state;
    Place before;
    DateTime today;
    int days = 0; // of this season, also the present one
    int64_t usualDamage = 0; // of one entry
    std::optional<int> fight; // the session in which the player has entered it; empty: he does not fight
    std::vector<Row> rivals, rankingBefore; // the best one first; the latter has the player as well
    std::map<int64_t, int64_t> bests; // scores of the others in the seasons before, by account
    int64_t best = 0; // the player's
    std::map<int64_t, Decks> decks;
};

} // namespace game
