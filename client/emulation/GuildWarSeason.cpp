#include "client/emulation/GuildWarSeason.h"

#include <algorithm>
#include <functional>

#include "client/records/GuildInfo.h"
#include "engine/base/Random.h"

namespace game {

DateTime GuildWarSeason::BeginOf(DateTime day) {
    static const DateTime first(2001, 1, 15); // a Monday on which a season began; there are no gaps between seasons
    return day.date().addDays(-((day.date() - first).days() % days + days) % days);
}

GuildWarSeason::Result GuildWarSeason::Of(int64_t guild, DateTime day) const {
    if (const auto known = fought.find({guild, day}); known != fought.end()) return known->second;
    if (const auto since = founded.find(guild); since != founded.end() && day < since->second) return std::nullopt;
    const auto number = static_cast<uint64_t>(guild);
    const int strength = Random(number).range(35, 66); // victories in 100 wars
    const int luck = Random(number ^ static_cast<uint64_t>(day.ticks())).range(0, 100);
    return luck < strength ? BattleResult::WIN : BattleResult::LOSE;
}

std::vector<Shared<GuildSeasonRankingInfo>> GuildWarSeason::Ranking(const std::vector<Shared<GuildInfo>>& guilds,
                                                                    DateTime from, DateTime until) const {
    std::vector<Shared<GuildSeasonRankingInfo>> places;
    for (auto& guild : guilds) {
        auto place = make<GuildSeasonRankingInfo>();
        place->id = guild->id;
        place->name = guild->name;
        place->emblem = guild->emblem;
        place->level = guild->level;
        place->members = guild->members;
        for (DateTime day = from; day < until; day = day.addDays(1)) {
            const Result result = Of(guild->id, day);
            if (!result) continue;
            place->win += *result == BattleResult::WIN;
            place->draw += *result == BattleResult::DRAW;
            place->lose += *result == BattleResult::LOSE;
            place->victories = *result == BattleResult::WIN ? place->victories + 1 : 0;
        }
        place->score = 3 * place->win + place->draw;
        places.push_back(place);
    }
    std::ranges::stable_sort(places, std::greater(), [](auto& place) { return place->score; });
    for (int rank = 0; auto& place : places) place->rank = ++rank;
    return places;
}

} // namespace game
