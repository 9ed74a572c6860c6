#pragma once

#include <map>
#include <set>
#include <vector>

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/LobbyRecords.h"

namespace game {

struct WorldDungeonRewardData;

// The tower and the tunnels below it, in a game without a server. Each Monday all floors close, a new tower begins, and
// heroes of another element may enter the tunnels. Other players climb in the course of the week. Their results are
// computed from their account and the tower's number, so they are the same at each visit.
class TowerSeason {
public:
    explicit TowerSeason(const UserDataManagerStandalone& player);
    static TowerSeason& Of(const UserDataManagerStandalone& player);

    int No() const; // number of the present tower, from 1
    DateTime Begin() const; // the Monday of this week
    DateTime End() const { return Begin().addDays(7); }
    int Element() const; // 0 to 4: the element whose heroes may enter the tunnels this week

    bool HasCleared(int floor) const; // this week; `floor` is the id of a stage
    // Stores a victory for the tower of the week in which the fight began. Returns the number of that tower.
    int Clear(const WorldDungeonRewardData& floor, DateTime entered);
    void CloseTunnels();

    // Whether a new week has begun since the player has last seen the floors of this world.
    bool IsNew(WORLD_TYPE world) const;
    void See(WORLD_TYPE world) { seen[world] = Begin(); }

    Shared<TowerMyInfo> Own() const;
    Shared<TowerHistoryInfo> OwnIn(int no) const; // the player's result in this or an earlier tower
    std::vector<Shared<FriendStageInfo>> Friends() const;
    // Returns the players who have reached the last floor. Their friendInfo contains only the account (pzguid), since
    // hundreds of full profiles take long. The caller completes the profiles that it shows.
    std::vector<Shared<TowerRankInfo>> Ranking(int no, UserDataManager::TOWER_RANK_MODE mode) const;

private:
    struct Record {
        int floor = 0;
        int64_t seconds = 0; // from the beginning of the tower until the floor was reached
    };
    Record RecordOf(int no) const; // the player's result
    int RankOf(int no) const; // the player's rank; 0: he has not reached the last floor
    Record ClimbOf(int64_t other, int no, int last) const; // how far another player has come; `last`: number of floors
    struct Finisher {
        int64_t seconds, id;
    };
    std::vector<Finisher> Finished(int no) const; // all players who have reached the last floor, the fastest first
    std::vector<Shared<TowerRankInfo>> FullRanking(int no) const;
    int64_t Elapsed(int no) const; // seconds since this tower began; a whole week for earlier towers
    std::set<int64_t> GuildMembers() const; // the other members of the player's guild

    const UserDataManagerStandalone& player;
    const bool hasPast; // whether the account begins with made-up results of earlier towers
    DateTime firstWeek;
    bool hasClosedTunnels = false;
    std::map<int, DateTime> clears; // by id of the floor: when the player entered the last fight that he won there
    std::map<int, Record> records; // by number of the tower: the player's results since the account was created
    std::map<WORLD_TYPE, DateTime> seen;
};

} // namespace game
