#pragma once

#include <map>
#include <optional>
#include <utility>

#include "client/Game.h"
#include "client/records/GuildWarRecords.h"

namespace game {

struct GuildInfo;

// How the guilds fare in the guild war, in a game without a server. The results of made-up wars follow from the guild and the
// date; those of the wars in which the player's guild took part are noted.
class GuildWarSeason {
public:
    static constexpr int days = 28;
    static DateTime BeginOf(DateTime day); // the Monday on which the season of this day began

    using Result = std::optional<BattleResult>; // empty: no war
    void Found(int64_t guild, DateTime when) { founded[guild] = when; } // it has not fought before
    void Note(int64_t guild, DateTime day, Result result) { fought[{guild, day}] = result; }
    Result Of(int64_t guild, DateTime day) const;

    // All guilds with what they have won from one day to another, without the latter; the best first.
    std::vector<Shared<GuildSeasonRankingInfo>> Ranking(const std::vector<Shared<GuildInfo>>& guilds, DateTime from,
                                                        DateTime until) const;

private:
    std::map<int64_t, DateTime> founded;
    std::map<std::pair<int64_t, DateTime>, Result> fought;
};

constexpr BattleResult forTheOther(BattleResult result) {
    return result == BattleResult::WIN    ? BattleResult::LOSE
           : result == BattleResult::LOSE ? BattleResult::WIN
                                          : BattleResult::DRAW;
}

} // namespace game
