// The world boss, the rankings of the arena and its hall of honour, for a player without a server.
#include <map>

#include <gtest/gtest.h>

#include "client/data/Arena.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "tests/client/emulation/Emulation.h"

namespace game {
namespace {

struct EmulatedHonour : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;

    // Logs in before each test, because the requests below are made for a player who is already in
    // the game.
    EmulatedHonour() { device.run(player.account().Login("", true, "", {})); }

    // Returns a copy, so that a test can hold an earlier state against a later one.
    WorldBossInfo boss() { return *std::get<1>(device.ask(player.arena().GetWorldBossInfo())); }
    // Returns the player's own row apart from the list, so his rank can be read even if he is not
    // among the listed players.
    std::pair<WorldBossRankInfo, std::vector<Shared<WorldBossRankInfo>>> ranking(const char* type) {
        const auto [own, rows] = device.ask(player.arena().GetWorldBossRankList(1, type, 0));
        return {*own, *rows};
    }
    // An entry takes two requests. The second is sent only if the first was accepted, and a
    // refusal of either counts as a refused entry. An empty party is enough for the emulation.
    bool enter() {
        return std::get<0>(device.ask(player.arena().EnterWorldBoss(1, {make<Party>()}))) &&
               std::get<0>(device.ask(player.arena().EnterCheckWorldBoss(1)));
    }
    // Ends the fight with a defeat, which still counts the damage. The answer is not looked at, so
    // a test may also call this when no fight is running and then check that the score has not
    // moved.
    void leave(int64_t damage) {
        device.run(player.arena().LeaveWorldBoss(DungeonLeaveReason::DEFEATED,
                                                 make<UserPlayData>(UserPlayData{.WorldBossScore = damage}), 1));
    }
    // Asks for three entries a page; the first page is 0.
    std::vector<Shared<HallOfHonorInformation>> hall(int page) {
        return *std::get<0>(
            device.ask(player.arena().GetHallOfHonor(UserDataManager::HALL_OF_HONOR_MODE::Arena, page, 3)));
    }
};

TEST_F(EmulatedHonour, DamageToTheWorldBossPassesOthersAndTwoEntriesAreAll) {
    const WorldBossInfo before = boss();
    // The player has to start outside the first ten, or some of the ten gaps to higher ranks would
    // already be closed.
    EXPECT_GT(before.MyRank, 10);
    const auto needed = *std::get<1>(device.ask(player.arena().GetWorldBossScore(1)));
    EXPECT_EQ(needed.size(), 10u);

    ASSERT_TRUE(enter());
    leave(needed.at(4) + 1); // more than the score that was missing for rank 4
    leave(1'000'000); // ignored: the fight is over
    EXPECT_EQ(boss().MyScore, before.MyScore + needed.at(4) + 1);
    EXPECT_EQ(boss().MyRank, 4);
    const auto [own, rows] = ranking("WORLD_BOSS_CURRENT_RANK");
    EXPECT_EQ(own.Rank, 4);
    EXPECT_EQ(rows[3]->userName, player.userinfo->username);
    // Sorted from the highest score down; equal scores may stand side by side.
    EXPECT_TRUE(std::ranges::is_sorted(rows, std::greater(), [](auto& row) { return row->currentScore; }));

    ASSERT_TRUE(enter());
    EXPECT_EQ(boss().EnterCount, 2);
    // The third entry of the day is refused and must not be counted, so EnterCount stays at 2.
    EXPECT_FALSE(enter());
    EXPECT_EQ(boss().EnterCount, 2);
}

TEST_F(EmulatedHonour, TheRewardOfTheWorldBossArrivesOnce) {
    const size_t mails = player.mailInfos->size();
    // Cleared first, so that the check below shows that the reward itself has raised the flag.
    player.bHasNewMailEvent = false;
    EXPECT_TRUE(std::get<0>(device.ask(player.arena().GetWorldBossReward(1))));
    EXPECT_TRUE(player.bHasNewMailEvent);
    EXPECT_FALSE(std::get<0>(device.ask(player.arena().GetWorldBossReward(1))));
    EXPECT_TRUE(boss().bReward);
    ASSERT_EQ(player.mailInfos->size(), mails + 1);
    // Takes the first mail in the order of the container, so the test counts on the new mail
    // standing in front of the older ones.
    const auto& rewards = *player.mailInfos->begin()->second->rewards;
    ASSERT_EQ(rewards.size(), 3u); // the best tenth of all players gets three rewards
    EXPECT_EQ(rewards[0]->reward, REWARD_TYPE::CASH);
    EXPECT_EQ(rewards[0]->value0, "100");
}

TEST_F(EmulatedHonour, WhoIsRankedHasThreePartiesLedByTheHeroOfHisRow) {
    const auto guilds = device.ask(player.guild().GetGuildRecommentList(false));
    // The player needs a guild before the loop, or the guild's ranking would have no fellow
    // members to look at.
    device.run(player.guild().RequestGuildJoin(guilds->at(0)->id));
    for (const char* list :
         {"WORLD_BOSS_CURRENT_RANK", "WORLD_BOSS_PREV_RANK", "WORLD_BOSS_MY_FRIEND", "WORLD_BOSS_MY_GUILD"}) {
        SCOPED_TRACE(list);
        const auto rows = ranking(list).second;
        // Picks somebody other than the player: the first row, or the second if the first is the
        // player himself. In that case the list needs at least two rows, or at() throws.
        const auto& other = *rows.at(rows.at(0)->pzguid == player.userinfo->pzguid ? 1 : 0);
        const auto [parties, heroes] = device.ask(player.arena().GetWorldBossPartyInfo(1, other.pzguid, false));
        ASSERT_EQ(parties->size(), 3u);
        EXPECT_EQ((*parties)[0]->Count(), 6);
        // The leader is a place in the party, not an ID. Get() turns the place into the hero's ID,
        // which is the key in the map of heroes.
        EXPECT_EQ(heroes->at((*parties)[0]->Get((*parties)[0]->leader))->vnum, other.leader_vnum);
    }
}

TEST_F(EmulatedHonour, WhoBecomesAFriendKeepsHisScores) {
    using Player = UserDataManager;
    using Scores = std::map<int64_t, int64_t>; // the key is the player's ID
    const int tower = device.ask(player.world().GetTowerInfo())->no - 1; // last week's tower
    // Collects four rankings under the names tower, arena, boss and stage, each as scores by
    // player ID. Both variants, among friends and among all players, have the same form, so a
    // score can be looked up by the same name and ID in either.
    const auto rankings = [&](bool ofFriends) {
        std::map<std::string, Scores> scores;
        const auto [climbers, pages] = device.ask(
            player.world().GetTowerRank(tower, 0, 1000,
                                        ofFriends ? Player::TOWER_RANK_MODE::Friend : Player::TOWER_RANK_MODE::All));
        for (auto& row : *climbers) scores["tower"][row->friendInfo->pzguid] = row->timespan;
        for (int page = 0; page < 10; page++) {
            const auto fighters = device.ask(player.arena().GetArenaUserRank(
                ofFriends ? ARENA_RANK_TYPE::ARENA_RANK_MY_FRIEND : ARENA_RANK_TYPE::ARENA_RANK_ALL, page));
            for (auto& row : *fighters) scores["arena"][row->pzguid] = row->score;
        }
        for (auto& row : ranking(ofFriends ? "WORLD_BOSS_MY_FRIEND" : "WORLD_BOSS_CURRENT_RANK").second)
            scores["boss"][row->pzguid] = row->currentScore;
        const auto winners = std::get<1>(
            device.ask(player.world().GetDungeonRankInfo(ofFriends ? Player::DUNGEON_RANK_MODE::Friend
                                                                   : Player::DUNGEON_RANK_MODE::All,
                                                         WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY)));
        for (auto& row : *winners) scores["stage"][row->pzguid] = row->timespan;
        return scores;
    };
    const auto before = rankings(false);
    std::map<std::string, int64_t> friends;
    // Befriends one player from each ranking. The inner map is ordered by ID, so its last entry is
    // the player with the highest ID, whatever his score. He is stored directly, without a friend
    // request, since only the effect on the rankings matters here.
    for (auto& [name, scores] : before) {
        friends[name] = std::prev(scores.end())->first;
        player.friendInfos->set(friends[name], player.ProfileOf(friends[name]));
    }
    // Both variants are asked again after the change: becoming a friend must neither alter a score
    // in the general ranking nor give the friend another one in the list of friends.
    const auto all = rankings(false), amongFriends = rankings(true);
    for (auto& [name, known] : friends) {
        EXPECT_EQ(all.at(name).at(known), before.at(name).at(known)) << name;
        ASSERT_TRUE(amongFriends.at(name).contains(known)) << name;
        EXPECT_EQ(amongFriends.at(name).at(known), before.at(name).at(known)) << name;
    }
}

TEST_F(EmulatedHonour, TheArenaRanksThePresentFriendsAndTheGuild) {
    // Counts the ranked players of a list by turning pages until one is empty or missing. With 34
    // players, pages 1 to 3 have 10, 10 and 4 rows, page 4 is empty, and 24 + 10 gives 34. The
    // list needs at least ten ranked players for this.
    auto countOf = [&](ARENA_RANK_TYPE list) {
        size_t count = 0;
        for (int page = 1;; page++) {
            const auto rows = device.ask(player.arena().GetArenaUserRank(list, page));
            // Page 0 is not requested. It has ten ranked players, and also the player's neighbours in the ranking, who
            // are not counted.
            if (!rows || rows->empty()) return count + 10;
            count += rows->size();
        }
    };
    const size_t friends = countOf(ARENA_RANK_TYPE::ARENA_RANK_MY_FRIEND);
    // The player himself is ranked among his friends, hence one more.
    EXPECT_EQ(friends, player.friendInfos->size() + 1);
    device.ask(player.social().DeleteFriend(player.friendInfos->begin()->first));
    EXPECT_EQ(countOf(ARENA_RANK_TYPE::ARENA_RANK_MY_FRIEND), friends - 1);

    const auto guilds = device.ask(player.guild().GetGuildRecommentList(false));
    // Looks for a guild that takes the player at once and has room for him. Ten members are needed
    // because countOf() takes the first page to be full.
    const auto open = std::ranges::find_if(*guilds, [](auto& guild) {
        return guild->join_free && guild->members >= 10 && guild->members < guild->max_members;
    });
    ASSERT_NE(open, guilds->end());
    ASSERT_TRUE(device.ask(player.guild().RequestGuildJoin((*open)->id)));
    // The number of members comes from the list fetched before joining, so the player is added to
    // it.
    EXPECT_EQ(countOf(ARENA_RANK_TYPE::ARENA_RANK_MY_GUILD), static_cast<size_t>((*open)->members) + 1);
}

TEST_F(EmulatedHonour, TheHallShowsTheSamePlayersEachTimeAndLeavesChanceAlone) {
    gameRandom().seed(5);
    // Draws from a copy, which tells the next number without moving the generator of the game
    // itself.
    const uint32_t next = Random(gameRandom()).bits();
    const auto first = hall(0);
    // The first request may have drawn numbers, so the seed is set again. If the second request
    // draws none, the next number is the one noted above.
    gameRandom().seed(5);
    const auto again = hall(0);
    EXPECT_EQ(gameRandom().bits(), next) << "a known page has changed the generator of the game";
    ASSERT_EQ(first.size(), 3u);
    for (size_t i = 0; i < 3; i++) {
        EXPECT_EQ(first[i]->name, again[i]->name);
        EXPECT_EQ(first[i]->score, again[i]->score);
        // An ID of 0 marks a row without a player, which has no party to check.
        if (first[i]->pzguid == 0) continue;
        const int64_t places[] = {first[i]->party_slot0, first[i]->party_slot1, first[i]->party_slot2,
                                  first[i]->party_slot3, first[i]->party_slot4};
        EXPECT_EQ(first[i]->heroInfo.size(), 5u);
        EXPECT_EQ(first[i]->itemInfo.size(), 30u);
        // The leader is an index from 0 to 4 that serves both the slots and the list of heroes, so
        // the two must have the same order.
        EXPECT_EQ(first[i]->heroInfo[static_cast<size_t>(first[i]->partyLeader)]->id, places[first[i]->partyLeader]);
        EXPECT_EQ(first[i]->heroInfo[static_cast<size_t>(first[i]->partyLeader)]->vnum, first[i]->leader_vnum);
    }
    // With three entries a page, two on page 2 mean that the hall ends there. The page after it is
    // empty, not an error.
    EXPECT_EQ(hall(2).size(), 2u);
    EXPECT_EQ(hall(3).size(), 0u);
}

TEST_F(EmulatedHonour, TheHallKeepsTheWinnerOfEachWeek) {
    const auto before = hall(0);
    DateTime::advanceClock(TimeSpan::days(7));
    const auto after = hall(0);
    EXPECT_NE(after[0]->pzguid, before[0]->pzguid);
    // A week later each entry has moved down by one row: the former row 0 is now row 1, and row 1
    // is now row 2. The former row 2 has gone to the next page and is not compared.
    for (size_t week = 0; week < 2; week++) {
        EXPECT_EQ(after[week + 1]->date, before[week]->date);
        EXPECT_EQ(after[week + 1]->pzguid, before[week]->pzguid);
        EXPECT_EQ(after[week + 1]->score, before[week]->score);
    }
}

TEST_F(EmulatedHonour, EachPlayerIsTheSameOnAllScreens) {
    std::map<int64_t, std::string> players;
    std::map<std::string, int64_t> names;
    // Notes each player at the first meeting and compares at later ones. emplace() leaves an
    // existing entry alone and returns it, so the result is the first description of this ID, or
    // the first ID of this name. Two maps are needed to find both one player with two faces and
    // two players with one name.
    const auto meet = [&](int64_t id, const std::string& name, int level, const FriendGuidlInfo* guild, int64_t look) {
        const std::string seen = format("{0} {1} {2} {3}", name, level, guild ? guild->name : "", look);
        EXPECT_EQ(players.emplace(id, seen).first->second, seen);
        EXPECT_EQ(names.emplace(name, id).first->second, id) << name << " is two players";
    };
    const auto meetAll = [&](const auto& rows) {
        for (auto& row : rows)
            if (row->pzguid != 0) meet(row->pzguid, row->name, row->level, row->guildInfo.get(), row->leader_vnum);
    };
    const auto meetCard = [&](const FriendInformation& card) {
        meet(card.pzguid, card.name, card.level, card.guildInfo.get(), card.leaderInfo->vnum);
    };
    const auto meetCards = [&](const auto& rows) {
        for (auto& row : rows) meetCard(*row->friendInfo);
    };
    using Player = UserDataManager;
    const int tower = device.ask(player.world().GetTowerInfo())->no;
    meetCards(*std::get<0>(device.ask(player.world().GetTowerRank(tower, 0, 500, Player::TOWER_RANK_MODE::All))));
    // Fills arenaInfomation, from which the opponents and the best players are read next.
    device.run(player.arena().GetArenaInfo({}));
    meetAll(player.arenaInfomation->opponents);
    meetAll(player.arenaInfomation->topRankInfos);
    for (int page = 0; page < 3; page++) meetAll(hall(page));
    for (const auto list : {ARENA_RANK_TYPE::ARENA_RANK_ALL, ARENA_RANK_TYPE::ARENA_RANK_MY_FRIEND})
        meetAll(*device.ask(player.arena().GetArenaUserRank(list, 0)));
    meetCards(
        *std::get<1>(device.ask(player.world().GetDungeonRankInfo(Player::DUNGEON_RANK_MODE::All, WORLD_TYPE::DUNGEON,
                                                                  3, 8, DUNGEON_DIFFICULTY::HELL))));
    const auto hunters = ranking("WORLD_BOSS_CURRENT_RANK").second;
    for (auto& row : hunters) {
        // Rows of the world boss carry the guild in fields of their own, so it is wrapped for
        // meet(). A pointer to this local object is enough, because meet() keeps just the text. An
        // empty guild name reads the same there as no guild.
        const FriendGuidlInfo guild{row->GuildEmblem, row->GuildName};
        meet(row->pzguid, row->userName, row->userLevel, &guild, row->leader_vnum);
    }
    for (auto& [id, card] : *player.friendInfos) meetCard(*card);
    for (const auto& cards :
         {device.ask(player.social().GetRecommendFriendList()), device.ask(player.social().GetAddAwaitingList())})
        for (auto& card : *cards) meetCard(*card);
    for (int64_t id : {2, 40, 9998}) meetCard(*std::get<0>(device.ask(player.social().GetUserInfo(id))));
    // Makes sure that the screens really showed many different players; with empty lists the
    // comparisons above would pass without checking anything.
    EXPECT_GT(players.size(), 400u);
}

TEST_F(EmulatedHonour, RanksPlayersOfEachListFromTheFirstRequestOn) {
    using enum ARENA_RANK_TYPE;
    struct {
        ARENA_RANK_TYPE list;
        int page;
        size_t count;
    } cases[] = {{ARENA_RANK_MY_LEAGUE, 1, 10}, {ARENA_RANK_MY_LEAGUE, 20, 1}, {ARENA_RANK_MY_FRIEND, 5, 1},
                 {ARENA_RANK_ALL, 99, 10},      {ARENA_RANK_ALL, 121, 0},      {ARENA_RANK_MY_GUILD, 0, 0}};
    for (auto& [list, page, count] : cases) {
        SCOPED_TRACE(enumText(list));
        const auto rankers = device.ask(player.arena().GetArenaUserRank(list, page));
        ASSERT_EQ(rankers->size(), count);
        for (int rank = page * 10 + 1; auto& ranker : *rankers) {
            EXPECT_EQ(ranker->rank, rank++);
        }
    }
}

// The points of all players fit their tiers, and the player is listed only in his own tier.
TEST_F(EmulatedHonour, RanksEachTierWithinItsLimits) {
    device.run(player.arena().GetArenaInfo({}));
    const ArenaInfomation& standing = *player.arenaInfomation;
    // A place among all players cannot be better than the place within the league, which has fewer
    // rivals.
    EXPECT_GE(standing.rank, standing.league_rank);
    for (int tier = 1; tier <= 6; tier++) {
        // The lists of the tiers follow one another in the enum, so tier 1 is ARENA_RANK_LINEN
        // itself and tier 6 lies five values later.
        const auto list = static_cast<ARENA_RANK_TYPE>(static_cast<int>(ARENA_RANK_TYPE::ARENA_RANK_LINEN) + tier - 1);
        const auto rankers = device.ask(player.arena().GetArenaUserRank(list, 0));
        ASSERT_GE(rankers->size(), 10u);
        const auto limits = GameDataTable::Instance().GetArenaInfo(static_cast<ARENA_TIER>(tier));
        int found = 0;
        for (auto& ranker : *rankers) {
            EXPECT_EQ(static_cast<int>(ranker->tier), tier);
            EXPECT_GE(ranker->score, limits->StayPoint);
            // The lower limit belongs to the tier, the upper one already to the next. An UpPoint
            // of 0 means no upper limit.
            if (limits->UpPoint > 0) EXPECT_LT(ranker->score, limits->UpPoint);
            if (ranker->pzguid != player.userinfo->pzguid) continue;
            found++;
            EXPECT_EQ(ranker->rank, standing.league_rank);
            EXPECT_EQ(ranker->score, standing.score);
        }
        EXPECT_EQ(found, static_cast<int>(standing.grade) == tier ? 1 : 0);
    }
}

// The player gets new tries each day. When a season ends, his result is paid, and all players begin anew.
TEST_F(EmulatedHonour, TheWorldBossGoesOnFromDayToDay) {
    DateTime::setClock(DateTime(2026, 12, 29, 12)); // Tuesday; the season ends on Thursday
    const auto sleep = [] { DateTime::advanceClock(TimeSpan::days(1)); };
    boss();
    // Takes the waiting reward first, so that the mail counted at the end can only come from the
    // season that ends below.
    device.run(player.arena().GetWorldBossReward(1));
    const size_t mails = player.mailInfos->size();
    int64_t rivals = ranking("WORLD_BOSS_CURRENT_RANK").second.front()->currentScore;
    for (int day = 0; day < 2; day++) {
        ASSERT_TRUE(enter());
        leave(1'000'000);
        ASSERT_TRUE(enter());
        // The gap is asked for after the first fight of the day has been counted, so it starts
        // from the current score. One point more passes the rival instead of drawing level with
        // him.
        leave(std::get<1>(device.ask(player.arena().GetWorldBossScore(1)))->at(4) + 1);
        EXPECT_FALSE(enter());
        EXPECT_TRUE(boss().bReward) << "nothing to take yet";
        // Sleeps only between the two days. After the loop it is still Wednesday, so the checks
        // that follow see the last day of the season.
        if (day == 0) sleep();
    }
    EXPECT_GT(ranking("WORLD_BOSS_CURRENT_RANK").second.front()->currentScore, rivals) << "the others fight, too";
    const WorldBossInfo last = boss();
    sleep();
    EXPECT_EQ(boss().MyScore, 0);
    EXPECT_EQ(boss().EnterCount, 0);
    EXPECT_FALSE(boss().bReward);
    const auto [own, rows] = ranking("WORLD_BOSS_PREV_RANK");
    // The final score has moved to the previous season, while the new one starts with no score, no
    // entries and a reward to take.
    EXPECT_EQ(own.currentScore, last.MyScore);
    EXPECT_EQ(own.Rank, 4);
    EXPECT_EQ(ranking("WORLD_BOSS_CURRENT_RANK").first.MaxScore, last.MyScore) << "the best of all seasons";
    EXPECT_EQ(rows[3]->pzguid, player.userinfo->pzguid);
    EXPECT_TRUE(std::get<0>(device.ask(player.arena().GetWorldBossReward(1))));
    EXPECT_EQ(player.mailInfos->size(), mails + 1);
    DateTime::setClock({});
}

TEST_F(EmulatedHonour, AFightWithTheWorldBossCountsForTheSeasonInWhichItBegan) {
    DateTime::setClock(DateTime(2026, 12, 30, 23, 55)); // the season ends at midnight
    // Sets the clock back even if an ASSERT leaves the test early, so later tests do not run in
    // this year.
    const Guard runs([] { DateTime::setClock({}); });
    const int64_t before = boss().MyScore;
    ASSERT_TRUE(enter());
    // From 23:55 to 0:05 on Thursday. The running fight holds the change of season back, so the
    // old score still shows; leaving books the damage to the old season, and then the new one
    // begins at 0.
    DateTime::advanceClock(TimeSpan::minutes(10));
    EXPECT_EQ(boss().MyScore, before);
    leave(1'000'000);
    EXPECT_EQ(boss().MyScore, 0);
    EXPECT_EQ(ranking("WORLD_BOSS_PREV_RANK").first.currentScore, before + 1'000'000);

    // A fight in the new season that is never left. The logout has to end it, or the change of day
    // would wait for it and the entry would still be counted a day later.
    ASSERT_TRUE(enter());
    player.ClearWorldInfo_Logout();
    ASSERT_TRUE(device.run(player.account().Login("", true, "", {})));
    DateTime::advanceClock(TimeSpan::days(1));
    EXPECT_EQ(boss().EnterCount, 0) << "a fight that a logout has ended holds up the season";
}

} // namespace
} // namespace game
