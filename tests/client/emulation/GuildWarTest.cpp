#include <gtest/gtest.h>

#include "client/emulation/GuildWars.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserPlayData.h"
#include "client/ui/MessageBox.h"
#include "tests/client/emulation/Emulation.h"

namespace game {

// A game without a server, in which the player's guild is at war.
struct GuildAtWar : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    BoxScript boxes;

    GuildAtWar() {
        device.run(player.account().Login("", true, "", {}));
        join();
        device.complaints();
    }
    void join(int64_t except = 0) {
        const auto guilds = device.ask<ListOf<GuildInfo>>(player.guild().GetGuildRecommentList(true));
        for (auto& guild : *guilds)
            if (guild->join_free && guild->id != except && player.userinfo->guildId == 0)
                device.run(player.guild().RequestGuildJoin(guild->id));
    }
    Shared<GuildWarSituation> map() {
        return device.ask<Shared<GuildWarSituation>>(player.guild().GetGuildWarBattleInfo(2));
    }
    Shared<GuildWarMemberInfo> target() { // returns an enemy whose first party has all its flags
        const auto situation = map();
        for (auto& member : situation->memberInfos)
            if (member->guild_id != player.userinfo->guildId && member->defence_deck_flags0 == 3) return member;
        return nullptr;
    }
    Shared<Party> party(int first) { // returns two heroes of the account, from this index on
        std::vector<int64_t> ids;
        for (auto& [id, hero] : *player.charInfo)
            if (first-- <= 0 && ids.size() < 2) ids.push_back(id);
        return make<Party>(0, ids);
    }
    bool attack(int64_t whom, const Shared<Party>& party, int result, int seconds = 30, int fallen = 0) {
        if (!device.ask<bool>(player.guild().EnterGuildWarBattle(whom, 0, party))) return false;
        device.run(player.guild().EnterCheckGuildWarBattle(whom, 0, party));
        auto fight = make<UserPlayData>();
        fight->play_time = seconds;
        fight->characters.resize(2);
        fight->remainMyHeroCount = 2 - fallen;
        device.run(player.guild().LeaveGuildWarBattle(result, {}, fight, "report"));
        return true;
    }
    std::string told() { return boxes.shown.empty() ? "" : boxes.shown.back().text; }
};

TEST_F(GuildAtWar, CountsTheSameFlagsOnTheMapAndInTheRecords) {
    const auto situation = map();
    ASSERT_TRUE(situation && situation->opponentGuildWarInfo);
    int missing = 0;
    for (auto& member : situation->memberInfos)
        if (member->guild_id != player.userinfo->guildId)
            missing += 6 - member->defence_deck_flags0 - member->defence_deck_flags1;
    EXPECT_EQ(situation->myGuildWarInfo->take_flags, missing);
    EXPECT_EQ(situation->opponentGuildWarInfo->lost_flags, missing);
    int written = 0;
    std::vector<Shared<BattleRecordInfo>> records;
    device.run(player.guild().GetGuildWarOffenceBattleRecords(0, [&](auto, auto fights, auto) { records = *fights; }));
    for (auto& fight : records) written += fight->take_flags;
    EXPECT_EQ(written, missing);
    EXPECT_EQ(static_cast<int>(records.size()), situation->myGuildWarInfo->attack_cnt);
}

TEST_F(GuildAtWar, CountsAttacksAndRefusesWhatTheRulesForbid) {
    const auto first = target();
    ASSERT_TRUE(first);
    const int before = map()->myGuildWarInfo->take_flags;
    ASSERT_TRUE(attack(first->member, party(0), 1));
    const int taken = map()->myGuildWarInfo->take_flags - before;
    EXPECT_EQ(taken, 3);
    EXPECT_EQ(player.userinfo->myGuildWarTodayAttackCount, 1);
    const auto after = map();
    for (auto& member : after->memberInfos)
        if (member->member == first->member) EXPECT_EQ(member->defence_deck_flags0, 3 - taken);

    std::vector<Shared<BattleRecordInfo>> records;
    device.run(player.guild().GetGuildWarOffenceBattleRecords(0, [&](auto, auto fights, auto) { records = *fights; }));
    ASSERT_FALSE(records.empty());
    EXPECT_EQ(records.front()->pzguid, player.userinfo->pzguid);
    EXPECT_EQ(device.ask<std::optional<std::string>>(
                  player.guild().GetGuildWarBattleReplayData(records.front()->battle_id)),
              "report");

    EXPECT_FALSE(attack(target()->member, party(0), 1));
    EXPECT_EQ(told(), "Text_GuildWar_NotAvailableHeroInOffenceParty");
    const auto second = party(10);
    ASSERT_TRUE(device.ask<bool>(player.guild().EnterGuildWarBattle(target()->member, 0, second)));
    device.run(player.guild().EnterCheckGuildWarBattle(target()->member, 0, second));
    device.run(player.world().DungeonLeave(DungeonLeaveReason::SURRENDER, nullptr)); // surrenders count as attacks, too
    EXPECT_EQ(player.userinfo->myGuildWarTodayAttackCount, 2);
    EXPECT_FALSE(attack(target()->member, party(20), 1));
    EXPECT_EQ(told(), "Text_GuildWar_AlreadyUsedAllAttackCount");

    DateTime::setClock(UserDataManager::Now().addDays(1)); // the season goes on
    const auto next = device.ask(player.guild().GetGuildWarInfo());
    DateTime::setClock({});
    for (auto& member : next->members) {
        if (member->playerInfo->pzguid != player.userinfo->pzguid) continue;
        EXPECT_EQ(member->memberWarInfo->take_flags_today, 0);
        EXPECT_EQ(member->memberWarInfo->take_flags_season, taken);
    }
}

TEST_F(GuildAtWar, GivesAFlagForEachGoalOfAVictory) {
    const struct {
        int seconds, fallen, flags;
    } fights[] = {{60, 1, 2}, {61, 1, 1}};
    for (int first = 0; auto& [seconds, fallen, flags] : fights) {
        const int before = map()->myGuildWarInfo->take_flags;
        ASSERT_TRUE(attack(target()->member, party(first), 1, seconds, fallen));
        EXPECT_EQ(map()->myGuildWarInfo->take_flags - before, flags) << seconds << " s";
        first += 10;
    }
}

TEST_F(GuildAtWar, CountsAFightForTheDayOnWhichItBegan) {
    DateTime::setClock(UserDataManager::Today().addHours(23.9));
    const Guard runs([] { DateTime::setClock({}); });
    const int64_t whom = target()->member;
    ASSERT_TRUE(device.ask<bool>(player.guild().EnterGuildWarBattle(whom, 0, party(0))));
    device.run(player.guild().EnterCheckGuildWarBattle(whom, 0, party(0)));
    DateTime::advanceClock(TimeSpan::hours(0.2));
    const auto result =
        std::get<1>(device.ask(player.guild().LeaveGuildWarBattle(1, {}, make<UserPlayData>(), "report")));
    EXPECT_GT(result->take_flags, 0);
    device.run(player.guild().GetGuildWarInfo());
    EXPECT_EQ(player.userinfo->myGuildWarTodayAttackCount, 0);
}

TEST_F(GuildAtWar, GivesNoMoreAttacksToWhoChangesTheGuild) {
    for (int first : {0, 10}) ASSERT_TRUE(attack(target()->member, party(first), 1));
    const int64_t before = player.userinfo->guildId;
    device.run(player.guild().WithdrawalGuild());
    join(before);
    ASSERT_NE(player.userinfo->guildId, 0);
    EXPECT_FALSE(attack(target()->member, party(20), 1));
    EXPECT_EQ(told(), "Text_GuildWar_AlreadyUsedAllAttackCount");
    DateTime::setClock(UserDataManager::Now().addDays(1));
    EXPECT_TRUE(attack(target()->member, party(0), 1));
    DateTime::setClock({});
}

TEST_F(GuildAtWar, DependsOnThePlayerWhateverTheSizeOfHisGuild) {
    auto guildOf = [](int members) {
        auto guild = make<GuildInfo>();
        guild->id = members;
        guild->guild_members.emplace();
        for (int i = 0; i < members; i++) {
            auto member = make<GuildMemberInformation>();
            member->pzguid = members * 100 + i;
            guild->guild_members->push_back(member);
        }
        return guild;
    };
    for (const int size : {2, 5, 12}) {
        for (const bool fights : {false, true}) {
            GuildWarLife war;
            war.self = size * 100;
            int won = 0;
            for (int day = 0; day < 100; day++) {
                war.Begin(DateTime(2024, 5, 10, 0).addDays(day), *guildOf(size), guildOf(20));
                EXPECT_EQ(war.today.own.members, war.today.other.members);
                for (int i = 0; fights && i < 2; i++)
                    war.Attack(war.self, 2000 + i % size, 1, 3, BattleResult::WIN, war.today.date);
                won += war.End() == BattleResult::WIN;
            }
            EXPECT_TRUE(fights ? won > 50 && won < 100 : won > 3 && won < 50) << size << " members won " << won;
        }
    }
}

TEST_F(GuildAtWar, EndsTheWarOfTheDayBeforeItStaysOut) {
    device.run(player.guild().WithdrawalGuild());
    ASSERT_TRUE(device.ask(player.guild().CreateGuild("Bakers", true)));
    auto war = [&] { return device.ask(player.guild().GetGuildWarInfo()); };
    device.run(player.guild().SetGuildWarJoinIn(false));
    const auto first = war();
    EXPECT_TRUE(first->opponentGuildInfo);
    EXPECT_EQ(first->myGuildWarInfo->lost_flags, 0) << "it was not there in the morning";
    DateTime::setClock(UserDataManager::Now().addDays(1));
    const auto next = war();
    DateTime::setClock({});
    EXPECT_FALSE(next->opponentGuildInfo);
    EXPECT_EQ(next->myGuildWarInfo->opponent_guild_id, 0);
}

TEST_F(GuildAtWar, RemembersTheFaceOfAPlayerWhoNeverLooked) {
    int fights = 0;
    for (int day = 0; day < 20; day++) {
        DateTime::startClock(UserDataManager::Today().addDays(1));
        device.run(player.guild().GetGuildWarDefenceBattleRecords(1, [&](auto, auto records, auto) {
            for (auto& fight : *records)
                if (fight->pzguid == player.userinfo->pzguid) {
                    fights++;
                    EXPECT_NE(fight->leader_vnum, 0);
                }
        }));
    }
    EXPECT_GT(fights, 0);
}

TEST_F(GuildAtWar, IsDefendedByThePlayersParties) {
    const auto shareHeld = [&] { // share of two months' attacks that the player's parties have repelled
        int attacks = 0, held = 0;
        for (int day = 0; day < 60; day++) {
            DateTime::startClock(UserDataManager::Today().addDays(1));
            device.run(player.guild().GetGuildWarInfo());
            for (auto& fight : GuildWars::Of(player).war->past.front().defences) {
                if (fight->pzguid != player.userinfo->pzguid) continue;
                attacks++;
                held += fight->status == "WIN";
            }
        }
        EXPECT_GT(attacks, 10);
        return static_cast<double>(held) / attacks;
    };
    EXPECT_EQ(shareHeld(), 0) << "nobody defends";
    std::vector<int64_t> best;
    for (auto& hero : player.StrongestHeroes()) best.push_back(hero->id);
    for (int deck : {0, 1})
        device.run(player.parties().SetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, deck, make<Party>(0, best)));
    EXPECT_GT(shareHeld(), 0.3);
}

TEST_F(GuildAtWar, DefendsWithAllowedHeroesOnly) {
    const auto banned = *device.ask<Shared<std::vector<int>>>(player.guild().GetGuildWarBannedHeroesInfo());
    ASSERT_FALSE(banned.empty());
    device.run(player.guild().GetGuildWarDefenceParty(1));
    const auto allowed = party(0);
    const auto isSaved = device.ask<bool>(player.guild().SetGuildWarDefenceParty(allowed, 0));
    EXPECT_EQ(isSaved, *player.GetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, 0) == *allowed);
    EXPECT_EQ(isSaved, boxes.shown.empty()) << "either saved, or told why not";

    const auto hero = player.CreateHero(banned.front(), 0);
    EXPECT_FALSE(
        device.ask<bool>(player.guild().SetGuildWarDefenceParty(make<Party>(0, std::vector<int64_t>{hero->id}), 1)));
    EXPECT_EQ(told(), "Text_NotAvailableHeroForGuildWarDefenceParty");
    EXPECT_EQ(player.GetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, 1)->Count(), 0);
}

} // namespace game
