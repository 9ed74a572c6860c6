#pragma once

#include <map>
#include <optional>

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/ArenaRecords.h"
#include "client/records/Party.h"

namespace game {

// The fight of all players against the world boss, in a game without a server. The 99 best other players are the
// rivals. They are about as strong as the player was when the season began, and fight every day. Seasons end on the
// weekdays that `worldBossInspectionDay` lists.
class WorldBossSeason {
public:
    using Row = Shared<WorldBossRankInfo>;
    struct Decks {
        std::vector<Shared<Party>> parties;
        ById<CharacterInformation> heroes;
    };

    explicit WorldBossSeason(UserDataManagerStandalone& player);
    static WorldBossSeason& Of(const UserDataManagerStandalone& player); // brings the season up to today

    Shared<WorldBossInfo> Info() const; // a new record, as a server would send it
    bool HasEntries() const;
    void Enter();
    void Leave(int64_t score); // adds the score of a fight to the season's score
    // Returns how many points the player needs for each better rank among the first ten.
    OrderedMap<int64_t, int64_t> Missing() const;
    bool TakeReward(); // sends the reward by mail; false: it was collected already, or there is none

    Row Own() const;
    Row OwnBefore() const; // the player's row in the last season
    std::vector<Row> Ranking() const; // the 99 rivals, and the player if his rank is 100 or better
    std::vector<Row> RankingBefore() const;
    std::vector<Row> RankingOf(const std::vector<Shared<FriendInformation>>& players) const;
    const Decks& DecksOf(int64_t player); // created by the first call

private:
    struct Place { // the rank that a score brings the player
        int rank = 0; // 0: he has not fought
        double percent = 0;
        int64_t score = 0;
    };

    void Follow(); // simulates the days since the last call
    void Begin();
    void PassDay();
    void End();
    Place PlaceOf(int64_t score) const;
    Row MakeRival(int64_t number) const;
    Row MakeFighter(int64_t number) const;
    std::vector<Row> Shown(const std::vector<Row>& rows) const; // copies with the players' present profiles
    void Rank(std::vector<Row>& rows) const;

    UserDataManagerStandalone& player;
    WorldBossInfo state;
    Place lastPlace; // the player's result in the last season
    DateTime today;
    int days = 0; // number of days in this season so far, today included
    int64_t usualDamage = 0; // the damage that the player's heroes usually deal in one fight
    std::optional<int> fight; // number of the login in which the player's present fight began; empty: he does not fight
    // Both lists are sorted, the best player first. `rankingBefore` is the ranking of the last season, which can also
    // contain the player.
    std::vector<Row> rivals, rankingBefore;
    std::map<int64_t, int64_t> othersBest; // by account: the best scores of other players in earlier seasons
    int64_t ownBest = 0; // the player's best score in earlier seasons
    std::map<int64_t, Decks> decks;
};

} // namespace game
