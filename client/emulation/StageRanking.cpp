#include "client/emulation/StageRanking.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "client/emulation/Guilds.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "engine/base/Random.h"

namespace game {

static constexpr int others = 10'000, shownOthers = 10;

static Random luckOf(int64_t player, int stage) { return Random(static_cast<uint64_t>(player * 1'000'000 + stage)); }

static int fastest(int stage) { return luckOf(0, stage).range(35, 50); } // seconds
static int64_t secondsAt(int place, int first) { return first + static_cast<int64_t>(3 * std::sqrt(place)); }

// Returns the account of the made-up player at this position. Account 1 is the player himself.
static int64_t playerAt(int place, int stage) { return (place * 7 + stage % 480) % 480 + 2; }

// Returns the position of another player in the ranking, from 0. Empty: he has not won the stage.
static std::optional<int> placeOf(int64_t id, int stage) {
    for (int place = 0; place < shownOthers; place++)
        if (playerAt(place, stage) == id) return place;
    Random luck = luckOf(id, stage);
    return luck.chance(0.6f) ? std::optional(luck.range(shownOthers, others)) : std::nullopt;
}

int StageRanking::Rank() const {
    const int first = fastest(stage);
    int faster = 0;
    while (faster < others && secondsAt(faster, first) < own) faster++;
    return faster + 1;
}

static void addHero(const CharacterInformation& hero, const ById<NewItemInformation>& items, DungeonRankInfo& row) {
    auto ranked = make<CharacterInformationFriend>();
    static_cast<CharacterInformation&>(*ranked) = hero;
    for (const int64_t* slot : ranked->itemSlots())
        if (const auto item = items->valueOr(*slot, nullptr)) row.itemInfo.push_back(item);
    row.heroInfo.push_back(ranked);
}

// Returns a row of the ranking, with the same profile and heroes that other screens show for this player.
static Shared<DungeonRankInfo> rowOf(UserDataManagerStandalone& player, int64_t id, int64_t seconds, int rank) {
    auto row = make<DungeonRankInfo>();
    row->rank = rank;
    row->timespan = seconds;
    row->pzguid = id;
    if (id == player.userinfo->pzguid) {
        row->friendInfo = player.ProfileOf(id);
        for (auto& hero : player.StrongestHeroes()) addHero(*hero, player.newItemInfo, *row);
        return row;
    }
    const Party& party = *player.ArenaPartyOf(id);
    row->friendInfo = player.ProfileOf(id);
    for (int64_t hero : party.GetPartySlotArr())
        if (const auto known = player.arenaOpponentHeroes->valueOr(hero, nullptr))
            addHero(*known, player.arenaOpponentItems, *row);
    return row;
}

std::vector<Shared<DungeonRankInfo>> StageRanking::Rows(UserDataManagerStandalone& player,
                                                        UserDataManager::DUNGEON_RANK_MODE mode) const {
    using enum UserDataManager::DUNGEON_RANK_MODE;
    const int64_t self = player.userinfo->pzguid;
    const int first = fastest(stage);
    std::vector<Shared<DungeonRankInfo>> rows;
    if (mode == All) {
        const int ownRank = own > 0 ? Rank() : others + 1;
        for (int place = 0; place < shownOthers; place++) {
            const int rank = place + 1 + (ownRank <= place + 1);
            rows.push_back(rowOf(player, playerAt(place, stage), secondsAt(place, first), rank));
        }
        if (own > 0) rows.push_back(rowOf(player, self, own, ownRank));
    } else {
        std::vector<std::pair<int64_t, int64_t>> winners; // seconds, account
        auto add = [&](int64_t id) {
            const auto place = id == self ? std::nullopt : placeOf(id, stage);
            if (place) winners.emplace_back(secondsAt(*place, first), id);
        };
        player.MakeFriends();
        const auto& guild = Guilds::Of(player).own;
        if (mode == Friend)
            for (auto& [id, known] : *player.friendInfos) add(id);
        else if (guild && guild->guild_members)
            for (auto& member : *guild->guild_members) add(member->pzguid);
        if (own > 0 && (mode == Friend || guild)) winners.emplace_back(own, self);
        std::ranges::sort(winners);
        for (int rank = 1; auto& [seconds, id] : winners) rows.push_back(rowOf(player, id, seconds, rank++));
    }
    std::ranges::sort(rows, {}, [](auto& row) { return row->rank; });
    return rows;
}

} // namespace game
