#pragma once

#include <map>
#include <optional>
#include <utility>

#include "client/Game.h"
#include "client/records/GuildWarRecords.h"

namespace game {

struct GuildInfo;

// The results of all guilds in the guild war, in a game without a server. Results between made-up guilds are computed
// from guild and date. Those of the player's guild and its opponents are stored.
class GuildWarSeason {
public:
    static constexpr int days = 28;
    static DateTime BeginOf(DateTime day); // the Monday on which the season of this day began

    using Result = std::optional<BattleResult>; // empty: no war
    void Found(int64_t guild, DateTime when) { founded[guild] = when; } // a new guild has no wars before this day
    void Note(int64_t guild, DateTime day, Result result) { fought[{guild, day}] = result; }
    Result Of(int64_t guild, DateTime day) const;

    // Returns all guilds with their results from the day `from` until the day before `until`, the best guild first.
    std::vector<Shared<GuildSeasonRankingInfo>> Ranking(const std::vector<Shared<GuildInfo>>& guilds, DateTime from,
                                                        DateTime until) const;

private:
    std::map<int64_t, DateTime> founded;
    std::map<std::pair<int64_t, DateTime>, Result> fought;
};

constexpr BattleResult resultForOpponent(BattleResult result) {
    return result == BattleResult::WIN    ? BattleResult::LOSE
           : result == BattleResult::LOSE ? BattleResult::WIN
                                          : BattleResult::DRAW;
}

} // namespace game
