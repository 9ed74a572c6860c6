#include "client/emulation/TowerSeason.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/Guilds.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"
#include "engine/base/Random.h"

namespace game {

constexpr int elements = 5;

// Results with which an account begins if Beginning::HasPast() is true: the number of earlier weeks, and the floors of
// the tower and of the tunnels that are cleared this week.
constexpr int towersBefore = 8, floorsWon = 20, tunnelFloorsWon = 6;

constexpr int64_t week = 7 * 24 * 60 * 60;

// Made-up players who climb in addition to friends and guild members. All of them reach the last floor each week: the
// fastest one after `fastest` seconds, and one more after every `arrivalInterval` seconds.
constexpr int strangers = 480;
constexpr int64_t fastest = 20'000, arrivalInterval = 1'100;
constexpr int64_t firstStranger = 2; // account 1 is the player
constexpr bool isStranger(int64_t player) { return player >= firstStranger && player < firstStranger + strangers; }

static int weeksBetween(DateTime first, DateTime second) {
    return static_cast<int>((second - first).totalDays() / 7 + 0.5);
}

static WorldDungeonRewardData lastFloor() {
    WorldDungeonRewardData last;
    for (auto& floor : GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::EXAM))
        if (floor.stage > last.stage) last = floor;
    return last;
}

// Returns random numbers that are the same at each call for the same player and tower. `no` is the tower's number.
static Random luckOf(int64_t player, int no) { return Random(static_cast<uint64_t>(player * 1000 + no)); }

TowerSeason::TowerSeason(const UserDataManagerStandalone& player)
    : player(player), hasPast(player.beginning->HasPast()), firstWeek(UtilFunctions::WeekOf(UserDataManager::Now())) {}

TowerSeason& TowerSeason::Of(const UserDataManagerStandalone& player) {
    TowerSeason& season = player.State<TowerSeason>();
    season.firstWeek = std::min(season.firstWeek, season.Begin()); // the clock may have been set back
    return season;
}

// ---- The week ----

DateTime TowerSeason::Begin() const { return UtilFunctions::WeekOf(UserDataManager::Now()); }
int TowerSeason::No() const { return (hasPast ? towersBefore : 0) + weeksBetween(firstWeek, Begin()) + 1; }
int TowerSeason::Element() const { return weeksBetween(DateTime(2024, 1, 1), Begin()) % elements; }
int64_t TowerSeason::Elapsed(int no) const {
    return no < No() ? week : static_cast<int64_t>((UserDataManager::Now() - Begin()).totalSeconds());
}

bool TowerSeason::IsNew(WORLD_TYPE world) const {
    const auto last = seen.find(world);
    return Begin() != (last == seen.end() ? firstWeek : last->second);
}

// ---- The player ----

static bool isTunnel(const WorldDungeonRewardData& floor) { return floor.world == WORLD_TYPE::CULVERT; }

bool TowerSeason::HasCleared(int floor) const {
    if (const auto clear = clears.find(floor); clear != clears.end())
        return Begin() <= clear->second && clear->second < End();
    if (!hasPast || Begin() != firstWeek) return false;
    const auto row = GameDataTable::Instance().GetWorldDungeonInfo(floor);
    return isTunnel(row) ? !hasClosedTunnels && row.stage <= tunnelFloorsWon : row.stage <= floorsWon;
}

int TowerSeason::Clear(const WorldDungeonRewardData& floor, DateTime entered) {
    const int no = entered < Begin() ? No() - 1 : No();
    clears[floor.id] = entered;
    const Record present = RecordOf(no), reached = {floor.stage, Elapsed(no)};
    const bool isBetter =
        present.floor < reached.floor || (present.floor == reached.floor && reached.seconds < present.seconds);
    if (floor.world == WORLD_TYPE::EXAM && isBetter) records[no] = reached;
    return no;
}

void TowerSeason::CloseTunnels() {
    hasClosedTunnels = true;
    std::erase_if(clears,
                  [](auto& clear) { return isTunnel(GameDataTable::Instance().GetWorldDungeonInfo(clear.first)); });
}

TowerSeason::Record TowerSeason::RecordOf(int no) const {
    if (const auto known = records.find(no); known != records.end()) return known->second;
    if (!hasPast || no > towersBefore + 1) return {};
    if (no > towersBefore) return {floorsWon, fastest};
    Random luck = luckOf(player.userinfo->pzguid, no);
    const int last = lastFloor().stage, floor = luck.range(last / 2, last + 1);
    return {floor, fastest + luck.range(20, strangers) * arrivalInterval};
}

int TowerSeason::RankOf(int no) const {
    const auto finished = Finished(no);
    const auto own = std::ranges::find(finished, player.userinfo->pzguid, &Finisher::id);
    return own == finished.end() ? 0 : static_cast<int>(own - finished.begin()) + 1;
}

Shared<TowerHistoryInfo> TowerSeason::OwnIn(int no) const {
    const Record record = RecordOf(no);
    return make<TowerHistoryInfo>(TowerHistoryInfo{no, RankOf(no), record.floor, record.seconds});
}

Shared<TowerMyInfo> TowerSeason::Own() const {
    const auto present = OwnIn(No());
    auto best = present;
    for (int no = 1; no < No(); no++) {
        const auto earlier = OwnIn(no);
        const bool isFaster = earlier->stage == best->stage &&
                              (earlier->timespan < best->timespan || (earlier->rank > 0 && best->rank == 0));
        if (earlier->stage > best->stage || isFaster) best = earlier;
    }
    return make<TowerMyInfo>(TowerMyInfo{present->rank, present->stage, static_cast<int>(present->timespan), best->rank,
                                         best->stage, static_cast<int>(best->timespan)});
}

// ---- Other players ----

std::set<int64_t> TowerSeason::GuildMembers() const {
    std::set<int64_t> members;
    const auto& guild = Guilds::Of(player).own;
    if (guild && guild->guild_members)
        for (auto& member : *guild->guild_members) members.insert(member->pzguid);
    members.erase(player.userinfo->pzguid);
    return members;
}

// Returns after how many seconds another player reaches the last floor. Strangers arrive at regular intervals.
static int64_t secondsToTop(int64_t other, int no, int last) {
    Random luck = luckOf(other, no);
    if (!isStranger(other)) return luck.range(8'000, 40'000) * int64_t{last};
    const int64_t place = (other * 7 + no * 11) % strangers;
    return fastest + place * arrivalInterval + luck.range(0, static_cast<int>(arrivalInterval));
}

TowerSeason::Record TowerSeason::ClimbOf(int64_t other, int no, int last) const {
    const int64_t toTop = secondsToTop(other, no, last), floor = std::min<int64_t>(last, Elapsed(no) * last / toTop);
    return {static_cast<int>(floor), toTop * floor / last};
}

std::vector<Shared<FriendStageInfo>> TowerSeason::Friends() const {
    std::vector<Shared<FriendStageInfo>> climbers;
    if (!player.friendInfos) return climbers;
    const auto floors = GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::EXAM);
    const int last = lastFloor().stage;
    for (auto& [id, known] : *player.friendInfos) {
        const Record climb = ClimbOf(id, No(), last);
        const auto floor = std::ranges::find(floors, climb.floor, &WorldDungeonRewardData::stage);
        if (floor == floors.end()) continue;
        auto climber = make<FriendStageInfo>();
        climber->dungeon_id = floor->id;
        climber->clearTS = Begin().addSeconds(static_cast<double>(climb.seconds));
        climber->friendInfo = known;
        climbers.push_back(climber);
    }
    return climbers;
}

std::vector<TowerSeason::Finisher> TowerSeason::Finished(int no) const {
    const int last = lastFloor().stage;
    std::set<int64_t> others = GuildMembers(); // a set, since a friend may also be in the guild
    if (player.friendInfos)
        for (auto& [id, friendly] : *player.friendInfos) others.insert(id);
    for (int64_t id = firstStranger; isStranger(id); id++) others.insert(id);
    std::vector<Finisher> finished;
    for (const int64_t id : others)
        if (const Record climb = ClimbOf(id, no, last); climb.floor == last) finished.push_back({climb.seconds, id});
    if (const Record own = RecordOf(no); own.floor > 0 && own.floor == last)
        finished.push_back({own.seconds, player.userinfo->pzguid});
    std::ranges::stable_sort(finished, {}, &Finisher::seconds);
    return finished;
}

std::vector<Shared<TowerRankInfo>> TowerSeason::FullRanking(int no) const {
    const int last = lastFloor().id;
    const DateTime begin = Begin().addDays(-7 * (No() - no));
    std::vector<Shared<TowerRankInfo>> ranking;
    for (const Finisher& one : Finished(no)) {
        auto entry = make<TowerRankInfo>();
        entry->dungeon_id = last;
        entry->clearTS = begin.addSeconds(static_cast<double>(one.seconds));
        entry->friendInfo = make<FriendInformation>();
        entry->friendInfo->pzguid = one.id;
        entry->timespan = one.seconds;
        entry->rank = static_cast<int>(ranking.size()) + 1;
        ranking.push_back(entry);
    }
    return ranking;
}

std::vector<Shared<TowerRankInfo>> TowerSeason::Ranking(int no, UserDataManager::TOWER_RANK_MODE mode) const {
    auto ranking = FullRanking(no);
    if (mode == UserDataManager::TOWER_RANK_MODE::All) return ranking;
    const auto members = GuildMembers();
    std::erase_if(ranking, [&](auto& one) {
        const int64_t id = one->friendInfo->pzguid;
        if (id == player.userinfo->pzguid) return false;
        if (mode == UserDataManager::TOWER_RANK_MODE::Friend)
            return !player.friendInfos || !player.friendInfos->contains(id);
        return !members.contains(id);
    });
    for (int rank = 1; auto& one : ranking) one->worldRank = std::exchange(one->rank, rank++);
    return ranking;
}

} // namespace game
