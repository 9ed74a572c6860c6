#pragma once

#include <map>
#include <set>
#include <vector>

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/LobbyRecords.h"

namespace game {

struct WorldDungeonRewardData;

// The tower and the tunnels below it, in a game without a server. On Mondays all floors close, the next tower begins, and the
// next element may enter the tunnels. How far other players come follows from their number and the tower's, so that each visit
// shows the same. They climb while the week goes by.
class TowerSeason {
public:
    explicit TowerSeason(const UserDataManagerStandalone& player);
    static TowerSeason& Of(const UserDataManagerStandalone& player);

    int No() const; // of the present tower, from 1
    DateTime Begin() const; // of this week
    DateTime End() const { return Begin().addDays(7); }
    int Element() const; // that may enter the tunnels, from 0

    bool HasCleared(int floor) const; // this week; `floor` is the id of a stage
    // Counts for the tower in which the fight began, and returns its number.
    int Clear(const WorldDungeonRewardData& floor, DateTime entered);
    void CloseTunnels();

    // Whether a week has begun since the player has seen the floors of this world.
    bool IsNew(WORLD_TYPE world) const;
    void See(WORLD_TYPE world) { seen[world] = Begin(); }

    Shared<TowerMyInfo> Own() const;
    Shared<TowerHistoryInfo> OwnIn(int no) const; // in this or an earlier tower
    std::vector<Shared<FriendStageInfo>> Friends() const;
    // The cards only tell the players' numbers: to make hundreds takes long.
    std::vector<Shared<TowerRankInfo>> Ranking(int no, UserDataManager::TOWER_RANK_MODE mode) const;

private:
    struct Record {
        int floor = 0;
        int64_t seconds = 0; // from the beginning of the tower until the floor was reached
    };
    Record RecordOf(int no) const; // the player's
    int RankOf(int no) const; // the player's; 0: he has not reached the last floor
    Record ClimbOf(int64_t other, int no, int last) const; // of so many floors
    struct Finisher {
        int64_t seconds, id;
    };
    std::vector<Finisher> Finished(int no) const; // who has reached the last floor, the fastest first
    std::vector<Shared<TowerRankInfo>> FullRanking(int no) const;
    int64_t Elapsed(int no) const; // seconds since a tower began; a week for earlier ones
    std::set<int64_t> GuildMembers() const; // without the player

    const UserDataManagerStandalone& player;
    const bool hasPast; // has won most floors of the first week
    DateTime firstWeek;
    bool hasClosedTunnels = false;
    std::map<int, DateTime> clears; // when a floor was won last
    std::map<int, Record> records; // the player's since the login, by tower
    std::map<WORLD_TYPE, DateTime> seen;
};

} // namespace game
