#include <map>
#include <set>

#include <gtest/gtest.h>

#include "client/data/Constants.h"
#include "client/data/Guild.h"
#include "client/data/GuildRaidBosses.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/Stages.h"
#include "client/emulation/GuildWars.h"
#include "client/emulation/Guilds.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserPlayData.h"
#include "client/ui/MessageBox.h"
#include "engine/store/Settings.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;

namespace {

struct EmulatedGuild : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    BoxScript boxes;

    EmulatedGuild() {
        DateTime::setClock(DateTime(2026, 12, 23, 12));
        device.run(player.account().Login("", true, "", {}));
    }
    ~EmulatedGuild() override { DateTime::setClock({}); }

    Shared<GuildInfo> guild() { return device.ask(player.guild().GetGuildInfo(player.userinfo->guildId)); }
    void join(int number = 0) {
        const auto all = device.ask(player.guild().GetGuildRecommentList(false));
        device.run(player.guild().RequestGuildJoin(all->at(static_cast<size_t>(number))->id));
    }
    // Reports the given number of victories, and returns the points that the guild gets for them.
    int work(int victories = 1) {
        int points = 0;
        for (; victories > 0; victories--)
            points += device.ask(player.guild().RequestGuildContributionScore(WORLD_TYPE::GUILDRAID, 1, 1,
                                                                              DUNGEON_DIFFICULTY::EASY, true));
        return points;
    }
    std::string lastBox() const { return boxes.shown.empty() ? "" : boxes.shown.back().text; }
};

} // namespace

TEST_F(EmulatedGuild, AnswersForTheGuildThatThePlayerIsInNow) {
    EXPECT_FALSE(device.ask(player.guild().GetGuildInfo(0)));
    join();
    const auto first = guild();
    EXPECT_EQ(static_cast<int>(first->guild_members->size()), first->members);
    EXPECT_EQ(player.userinfo->lastUpdatedGuildInfo->id, first->id);
    // The raid screen changes the guild data that it has received. Later answers must not contain its changes.
    first->guild_members->front()->join_count = 3;
    EXPECT_EQ(guild()->guild_members->front()->join_count, 0);
    join(1);
    EXPECT_EQ(lastBox(), "Text_Guild_HasOne");
    device.run(player.guild().WithdrawalGuild());
    EXPECT_EQ(device.ask(player.guild().GetGuildInfo(first->id))->members, first->members - 1);
    EXPECT_TRUE(device.ask(player.guild().CreateGuild("Bakers", true)));
    EXPECT_EQ(guild()->name, "Bakers");
    EXPECT_TRUE(device.ask(player.guild().DeleteGuild()));
    EXPECT_FALSE(device.ask(player.guild().GetGuildSearch("Bakers")));
}

// The chronicle must agree with today's members, and its entries with each other. For example, nobody may join twice in
// a row.
TEST_F(EmulatedGuild, TheChronicleIsOneStoryThatLeadsToTodaysMembers) {
    join();
    const auto own = guild();
    std::set<std::string> members, visitors;
    std::string master, day;
    for (auto& member : *own->guild_members) {
        members.insert(member->name);
        if (member->pzguid == own->owner) master = member->name;
    }
    const auto chronicle = *device.ask(player.guild().GetGuildHistroy());
    ASSERT_GT(chronicle.size(), 50u);
    DateTime later = UserDataManager::Now();
    const auto cameOn = [&](DateTime day) {
        return std::ranges::count_if(chronicle, [day](auto& entry) {
            return entry->type == GuildHistory::Type::Attendance && entry->date.date() == day;
        });
    };
    EXPECT_EQ(cameOn(UserDataManager::Today()), own->checkCount);
    EXPECT_EQ(cameOn(UserDataManager::Today().addDays(-1)), own->prevCheckCount);
    for (auto& entry : chronicle) { // the latest entry first
        SCOPED_TRACE(format("{0} {1} {2}", enumText(entry->type), entry->user1, entry->user2));
        EXPECT_LE(entry->date, later);
        later = entry->date;
        if (const std::string date = later.date().text(); date != std::exchange(day, date)) visitors.clear();
        const bool isMember = members.contains(entry->user1);
        using enum GuildHistory::Type;
        switch (entry->type) {
            case Joined: EXPECT_TRUE(entry->user1 != master && members.erase(entry->user1)); break;
            case Leave: EXPECT_TRUE(members.insert(entry->user1).second); break;
            case Exile: EXPECT_TRUE(entry->user1 == master && members.insert(entry->user2).second); break;
            case ChangeOwner:
                EXPECT_TRUE(isMember && entry->user2 == master);
                master = entry->user1;
                break;
            case Attendance: EXPECT_TRUE(isMember && visitors.insert(entry->user1).second); break;
            default: EXPECT_EQ(entry->user1, master);
        }
    }
}

TEST_F(EmulatedGuild, HasAVisibleName) {
    const int gold = player.userinfo->gold;
    EXPECT_FALSE(device.ask(player.guild().CreateGuild("[FF0000]", true)));
    EXPECT_EQ(lastBox(), "Text_NotAllowGuildName");
    EXPECT_EQ(player.userinfo->gold, gold);
}

TEST_F(EmulatedGuild, SharesNoNameWithOthers) {
    std::set<std::string> names;
    std::set<int> emblems;
    size_t members = 0;
    const auto all = device.ask(player.guild().GetGuildRecommentList(false));
    for (auto& each : *all) {
        const auto guild = device.ask(player.guild().GetGuildInfo(each->id));
        for (auto& member : *guild->guild_members) names.insert(member->name);
        members += guild->guild_members->size();
        emblems.insert(guild->emblem);
    }
    EXPECT_GT(all->size(), 1U);
    EXPECT_EQ(emblems.size(), all->size());
    EXPECT_EQ(names.size(), members);
}

TEST_F(EmulatedGuild, RefusesAFullGuild) {
    join(9); // the last guild of the list is full
    EXPECT_EQ(lastBox(), "Text_Guild_Full");
    EXPECT_EQ(player.userinfo->guildId, 0);
}

TEST_F(EmulatedGuild, BeginsEachDayAnew) {
    join();
    EXPECT_TRUE(device.ask(player.guild().RequestGuildCheck()));
    EXPECT_FALSE(device.ask(player.guild().RequestGuildCheck()));
    const int work = this->work(10);
    DateTime::setClock(DateTime(2026, 12, 23, 23));
    const int came = guild()->checkCount;
    EXPECT_FALSE(std::get<0>(device.ask(player.guild().GetGuildPointInfo()))) << "he was no member yesterday";
    EXPECT_GT(device.ask(player.guild().RequestGuildContributionReward()), 0);
    device.run(player.account().GetLobbyNewInfo());
    EXPECT_FALSE(player.lobbyNewInfo->guildAttendance);

    DateTime::setClock(DateTime(2026, 12, 24, 12));
    device.run(player.account().GetLobbyNewInfo());
    EXPECT_TRUE(player.lobbyNewInfo->guildAttendance);
    EXPECT_EQ(guild()->prevCheckCount, came);
    EXPECT_EQ(std::get<2>(device.ask(player.guild().GetGuildPointInfo())), work);
    EXPECT_FALSE(std::get<0>(device.ask(player.guild().GetGuildPointInfo())));
    EXPECT_EQ(device.ask(player.guild().RequestGuildContributionReward()), -1) << "only once a week";
    DateTime::setClock(DateTime(2026, 12, 28, 12));
    EXPECT_GT(device.ask(player.guild().RequestGuildContributionReward()), 0);
}

TEST_F(EmulatedGuild, SendsItsThanksIfNobodyFetchesThem) {
    join();
    EXPECT_TRUE(device.ask(player.guild().RequestGuildCheck()));
    const auto thanks = [&] {
        return std::ranges::count(*player.mailInfos, "Text_GuildPopup_AttendReward_Title",
                                  [](auto& mail) { return mail.second->title; });
    };
    DateTime::setClock(DateTime(2026, 12, 23, 23));
    ASSERT_TRUE(guild()->hasReward);
    EXPECT_EQ(thanks(), 0);
    for (const int hour : {25, 49}) {
        DateTime::setClock(DateTime(2026, 12, 23).addHours(hour));
        EXPECT_FALSE(guild()->hasReward);
        EXPECT_EQ(thanks(), 1);
    }
}

TEST_F(EmulatedGuild, IsPaidForLastWeekAsItStoodWhenTheWeekEnded) {
    const auto& all = *Guilds::Of(player).All();
    const auto best = std::ranges::max_element(all, {}, [](auto& each) {
        return each->members < each->max_members ? each->weekContributionTotal : 0;
    });
    (*best)->join_free = true;
    join(static_cast<int>(best - all.begin()));
    const auto standing = [&] {
        const auto now = guild();
        return std::tuple(now->rank, now->pct(), now->weekContributionTotal);
    };
    DateTime::setClock(DateTime(2026, 12, 27, 23));
    const auto last = standing();
    EXPECT_LE(std::get<0>(last), 3);
    DateTime::setClock(DateTime(2026, 12, 28, 1));
    EXPECT_EQ(guild()->rank, std::get<0>(last)) << "nobody has worked yet";
    work(3);
    EXPECT_NE(standing(), last);
    EXPECT_LE(std::get<0>(standing()), 5) << "the other guilds also begin anew";
    EXPECT_EQ(device.ask(player.guild().RequestGuildContributionRankReward()), last);
    EXPECT_EQ(device.ask(player.guild().RequestGuildContributionReward()), std::get<2>(last));
}

TEST_F(EmulatedGuild, SendsTheRewardsOfAWeekWhenTheNextOneEnds) {
    join();
    device.ask(player.guild().RequestGuildContributionReward());
    device.ask(player.guild().RequestGuildContributionRankReward());
    player.mailInfos->clear();
    const auto weekly = [&] {
        return std::ranges::count_if(*player.mailInfos, [](auto& mail) {
            return mail.second->title.starts_with("Text_GuildPopup_Contribution") && !mail.second->rewards->empty();
        });
    };
    for (const auto& [monday, letters] : {std::pair(DateTime(2026, 12, 28, 12), 0), {DateTime(2027, 1, 4, 12), 2}}) {
        DateTime::setClock(monday);
        device.run(player.account().GetLobbyNewInfo());
        EXPECT_TRUE(player.lobbyNewInfo->guildContributionReward);
        EXPECT_EQ(weekly(), letters);
    }
}

TEST_F(EmulatedGuild, PaysNobodyForAWeekInWhichHeWasInNoGuild) {
    device.run(player.account().GetLobbyNewInfo());
    DateTime::setClock(DateTime(2026, 12, 28, 12));
    device.run(player.account().GetLobbyNewInfo());
    join();
    EXPECT_EQ(device.ask(player.guild().RequestGuildContributionReward()), -1);
    EXPECT_EQ(std::get<0>(device.ask(player.guild().RequestGuildContributionRankReward())), 0);
    DateTime::setClock(DateTime(2027, 1, 4, 12));
    EXPECT_GT(device.ask(player.guild().RequestGuildContributionReward()), 0);
}

// A new member only watches his first war, so it brings him no prize.
TEST_F(EmulatedGuild, PaysNoPrizesToWhoJoinsOnTheLastEvening) {
    const struct {
        DateTime joins; // the last evening of a season, or the evening before
        std::set<std::string> prizes;
    } cases[] = {{{2027, 1, 10, 23}, {}}, {{2027, 2, 6, 23}, {"DAILY", "WEEKLY", "SEASON"}}};
    for (auto& [joins, prizes] : cases) {
        SCOPED_TRACE(joins.text());
        DateTime::setClock(joins);
        join();
        player.mailInfos->clear();
        DateTime::setClock(UtilFunctions::WeekOf(joins).addDays(7.5));
        device.run(player.account().GetLobbyNewInfo());
        std::set<std::string> found;
        const std::string title = "Text_Mail_GuildWar_";
        for (auto& [id, mail] : *player.mailInfos)
            if (mail->title.starts_with(title)) found.insert(mail->title.substr(title.size()));
        EXPECT_EQ(found, prizes);
        EXPECT_EQ(device.ask(player.guild().RequestGuildContributionReward()) > 0, !prizes.empty());
        EXPECT_EQ(std::get<0>(device.ask(player.guild().RequestGuildContributionRankReward())) > 0, !prizes.empty());
        device.run(player.guild().WithdrawalGuild());
    }
}

// If the player cannot carry more guild coins, a box tells him so, and all rewards wait until he has room.
TEST_F(EmulatedGuild, KeepsWhatThePurseCannotTake) {
    // The player joins this guild because its members have done enough to be paid.
    Guilds::Of(player).All()->at(6)->join_free = true;
    join(6);
    const int full = player.userinfo->guildPoint = Constants::USER_GUILDPOINTMAX;
    const auto raid = [&] { return device.ask(player.guild().GetGuildRaidInfo(player.userinfo->guildId, {})); };
    ASSERT_TRUE(raid()->hasRaidReward);
    EXPECT_EQ(device.ask(player.guild().RequestGuildRaidReward()), 0);
    EXPECT_EQ(lastBox(), "Text_Exceed_UserGuildPoint");
    EXPECT_TRUE(raid()->hasRaidReward);
    EXPECT_EQ(device.ask(player.guild().RequestGuildContributionReward()), -1);

    work();
    DateTime::setClock(DateTime(2026, 12, 24, 12));
    device.run(player.account().GetLobbyNewInfo());
    const size_t mails = player.mailInfos->size();
    EXPECT_FALSE(std::get<0>(device.ask(player.guild().GetGuildPointInfo())));
    EXPECT_EQ(player.mailInfos->size(), mails + 1) << "the points of yesterday come by mail";
    EXPECT_EQ(player.userinfo->guildPoint, full);

    player.userinfo->guildPoint = 0;
    const int reward = device.ask(player.guild().RequestGuildRaidReward());
    EXPECT_GT(reward, 0);
    EXPECT_EQ(player.userinfo->guildPoint, reward);
    EXPECT_GT(device.ask(player.guild().RequestGuildContributionReward()), 0);
}

TEST_F(EmulatedGuild, GrowsByWhatItsMembersPlay) {
    device.ask(player.guild().CreateGuild("Bakers", true));
    EXPECT_FALSE(device.ask(player.guild().RequestGuildLevelUp()));
    const int points = work(334);
    EXPECT_EQ(guild()->guild_members->front()->weekContribution, points);
    EXPECT_TRUE(device.ask(player.guild().RequestGuildLevelUp()));
    EXPECT_EQ(guild()->level, 2);
    EXPECT_EQ(guild()->max_members, 16);
    EXPECT_EQ(guild()->exp, points - 1000);
}

// The guild's progress must depend only on the time, not on the number of requests.
TEST_F(EmulatedGuild, LivesByTheClock) {
    join();
    const auto all = [](const GuildInfo& guild) { // returns the guild's experience since level 1
        int sum = guild.exp;
        for (int level = 1; level < guild.level; level++)
            sum += GameDataTable::Instance().GetGuildEXPData(level)->guildExp;
        return sum;
    };
    DateTime::setClock(DateTime(2026, 12, 28)); // a Monday: the contributions of the week begin at 0
    const auto before = guild();
    EXPECT_EQ(before->checkCount + before->weekContributionTotal, 0);
    int came = 0;
    for (const int hour : {9, 10, 15, 23, 24 + 12, 4 * 24 + 23}) {
        DateTime::setClock(DateTime(2026, 12, 28).addHours(hour));
        const auto now = guild();
        int visitors = 0, today = 0, week = 0;
        for (auto& member : *now->guild_members) {
            visitors += member->bTodayAttendanced;
            today += member->todayContribution;
            week += member->weekContribution;
            EXPECT_LE(member->lastPlayTime, UserDataManager::Now());
        }
        EXPECT_EQ(std::tuple(now->checkCount, now->todayContributionTotal, now->weekContributionTotal),
                  std::tuple(visitors, today, week));
        EXPECT_EQ(all(*now) - all(*before), week) << hour;
        if (hour < 24) EXPECT_GE(now->checkCount, std::exchange(came, now->checkCount));
    }
    EXPECT_GE(came, 5) << "the first thanks are within reach";
    DateTime::setClock(DateTime(2027, 1, 25));
    EXPECT_GT(guild()->level, before->level) << "its master sees to it";
}

TEST_F(EmulatedGuild, GoesOnWhenTheClockIsSetBack) {
    join();
    EXPECT_TRUE(device.ask(player.guild().RequestGuildCheck()));
    DateTime::setClock(DateTime(2026, 12, 2, 12));
    EXPECT_TRUE(device.ask(player.guild().RequestGuildCheck()));
    EXPECT_EQ(GuildWars::Of(player).Present()->today.date, UserDataManager::Today());
    DateTime::setClock(DateTime(2026, 12, 3, 12));
    EXPECT_TRUE(device.ask(player.guild().RequestGuildCheck()));

    EXPECT_GT(std::get<0>(device.ask(player.guild().RequestGuildContributionRankReward())), 0);
    for (const int day : {6, 3}) { // the reward comes once a week, even if the clock is set back
        DateTime::setClock(DateTime(2026, 12, day, 12));
        EXPECT_EQ(std::get<0>(device.ask(player.guild().RequestGuildContributionRankReward())), 0);
    }
}

TEST_F(EmulatedGuild, IsJoinedByOthers) {
    ASSERT_TRUE(device.ask(player.guild().CreateGuild("Bakers", false)));
    DateTime::advanceClock(TimeSpan::hours(1));
    EXPECT_EQ(guild()->members, 1);
    const auto waiting = guild()->awaiting_members->size();
    EXPECT_GT(waiting, 1u);
    device.ask(player.guild().SetGuildJoinType(player.userinfo->guildId, true));
    EXPECT_EQ(guild()->members, 1 + waiting);
    EXPECT_TRUE(guild()->awaiting_members->empty());
    DateTime::advanceClock(TimeSpan::days(7));
    EXPECT_GT(guild()->members, 1 + waiting);
    EXPECT_LE(guild()->members, guild()->max_members);
    EXPECT_EQ(guild()->guild_members->size(), guild()->members);
}

TEST_F(EmulatedGuild, AnswersARequestWithinMinutes) {
    const auto all = *device.ask(player.guild().GetGuildRecommentList(true));
    const auto strict = std::ranges::find_if(all, [](auto& guild) { return !guild->join_free; });
    ASSERT_NE(strict, all.end());
    std::map<std::string, int> answers;
    for (int i = 0; i < 20; i++) {
        player.mailInfos->clear();
        EXPECT_FALSE(device.ask(player.guild().RequestGuildJoin((*strict)->id)));
        World::run(2);
        EXPECT_TRUE(player.mailInfos->empty());
        DateTime::advanceClock(TimeSpan::minutes(5));
        World::run(2);
        ASSERT_EQ(player.mailInfos->size(), 1u);
        const std::string answer = player.mailInfos->begin()->second->title;
        answers[answer]++;
        EXPECT_EQ(player.userinfo->guildId, answer == "Text_Mail_GuildYes" ? (*strict)->id : 0);
        if (player.userinfo->guildId != 0) device.run(player.guild().WithdrawalGuild());
        else EXPECT_TRUE(device.ask(player.guild().GetGuildAwaitingList())->empty());
    }
    EXPECT_EQ(answers.size(), 2u) << "another try can end differently";
}

// ---- The raid ----

TEST_F(EmulatedGuild, RemembersItsBestRaid) {
    const auto record = [&] {
        return device.ask(player.guild().GetGuildRaidInfo(player.userinfo->guildId, {}))->highscore_info;
    };
    ASSERT_TRUE(device.ask(player.guild().CreateGuild("Bakers", true)));
    EXPECT_FALSE(record());
    auto fight = make<UserPlayData>();
    fight->clear_zone = 0;
    for (const int damage : {1000, 500}) {
        fight->BOSS = damage;
        device.run(player.guild().LeaveGuildRaid(DungeonLeaveReason::DEFEATED, fight));
    }
    ASSERT_TRUE(record());
    EXPECT_EQ(record()->total_damage, 1500);
    device.run(player.guild().WithdrawalGuild());
    join();
    EXPECT_GT(record()->total_damage, 1500);
    EXPECT_GT(record()->rank, 0);
}

TEST_F(EmulatedGuild, CountsEntriesZonesAndRewardsOfItsRaid) {
    join();
    auto raid = [&] { return device.ask(player.guild().GetGuildRaidInfo(player.userinfo->guildId, {})); };
    const auto first = raid();
    const auto stage = GameDataTable::Instance().GetWorldDungeonInfo(first->raid_dungeon_id);
    ASSERT_EQ(stage.world, WORLD_TYPE::GUILDRAID);
    EXPECT_GT(GetZoneBoss(stage, first->current_number)[1]->statInfo->HPMaximum, first->current_boss_hp)
        << "the boss still stands";

    auto party = make<Party>();
    party->Set(0, player.charInfo->begin()->first);
    auto enter = [&] { return std::get<1>(device.ask(player.guild().EnterGuildRaid(party, nullptr))); };
    EXPECT_EQ(enter(), "");
    EXPECT_EQ(std::get<1>(device.ask(player.guild().EnterGuildRaidCheck(party, nullptr))),
              ""); // this request counts the entry; EnterGuildRaid only checks whether it is allowed
    EXPECT_EQ(enter(), "Text_GuildRaid_HeroUsed");

    auto fight = make<UserPlayData>();
    fight->BOSS = 1234;
    fight->clear_zone = 1;
    device.run(player.guild().LeaveGuildRaid(DungeonLeaveReason::DEFEATED, fight));
    EXPECT_EQ(raid()->current_boss_hp, first->current_boss_hp + 1234);
    auto clear = [&](int zone) { // counted from 1
        fight->clear_zone = zone;
        return device.ask(player.guild().ClearGuildRaidZone({}, fight));
    };
    EXPECT_TRUE(clear(2));
    EXPECT_TRUE(clear(2)) << "another member was faster";
    EXPECT_EQ(raid()->current_zone, 2);
    EXPECT_EQ(raid()->current_boss_hp, 0);

    const int points = player.userinfo->guildPoint;
    const int reward = device.ask(player.guild().RequestGuildRaidReward());
    EXPECT_EQ(reward, 60 + 120) << "for the zone before, and for this one";
    EXPECT_EQ(player.userinfo->guildPoint, points + reward);
    EXPECT_FALSE(raid()->hasRaidReward);
    EXPECT_EQ(device.ask(player.guild().RequestGuildRaidReward()), 0);

    for (int zone = 3; zone <= 4; zone++) clear(zone);
    const int damage = raid()->member_damage_dict.at(player.userinfo->pzguid);
    fight->clear_zone = 3;
    device.run(player.guild().LeaveGuildRaid(DungeonLeaveReason::CLEAR, fight)); // the game does so after each battle
    EXPECT_TRUE(raid()->allCleared());
    EXPECT_EQ(raid()->member_damage_dict.at(player.userinfo->pzguid), damage) << "the last zone counts once";
    EXPECT_EQ(enter(), "Text_GuildRaid_Clear");
    DateTime::setClock(DateTime(2026, 12, 24, 12));
    EXPECT_EQ(raid()->current_zone, 0);
    EXPECT_EQ(raid()->ZONE_HP(), 0) << "the next boss is unhurt";
    EXPECT_EQ(raid()->current_number, first->current_number + 1);
    EXPECT_EQ(enter(), "");
    // Late reports about zone 3 must not change the new raid, which is still in its first zone.
    clear(3);
    device.run(player.guild().LeaveGuildRaid(DungeonLeaveReason::CLEAR, fight));
    EXPECT_EQ(raid()->current_zone, 0);

    DateTime::setClock(DateTime(2026, 12, 28, 12)); // each Monday a new raid begins, even if the last one was not won
    EXPECT_EQ(raid()->ZONE_HP(), 0);
    EXPECT_EQ(raid()->current_number, first->current_number + 1);
}

TEST_F(EmulatedGuild, AFightCountsForTheRaidInWhichItBegan) {
    join();
    auto raid = [&] { return device.ask(player.guild().GetGuildRaidInfo(player.userinfo->guildId, {})); };
    DateTime::setClock(DateTime(2026, 12, 27, 23, 55)); // the next raid begins at midnight
    const auto first = raid();
    auto party = make<Party>();
    party->Set(0, player.charInfo->begin()->first);
    device.ask(player.guild().EnterGuildRaid(party, nullptr));
    ASSERT_EQ(std::get<1>(device.ask(player.guild().EnterGuildRaidCheck(party, nullptr))), "");
    DateTime::advanceClock(TimeSpan::minutes(10));
    const auto second = raid();
    ASSERT_EQ(second->ZONE_HP(), 0);
    device.ask(player.guild().RequestGuildRaidReward());

    auto fight = make<UserPlayData>();
    fight->BOSS = 1234;
    fight->clear_zone = first->current_zone + 1;
    EXPECT_TRUE(device.ask(player.guild().ClearGuildRaidZone({}, fight)));
    device.run(player.guild().LeaveGuildRaid(DungeonLeaveReason::DEFEATED, fight));
    const auto now = raid();
    const int64_t own = player.userinfo->pzguid;
    EXPECT_EQ(std::pair(now->current_zone, now->ZONE_HP()), std::pair(second->current_zone, 0));
    EXPECT_FALSE(now->member_damage_dict.contains(own));
    EXPECT_EQ(now->prev_member_damage_dict.valueOr(own, 0), first->member_damage_dict.valueOr(own, 0) + 2 * 1234);
    EXPECT_GT(device.ask(player.guild().RequestGuildRaidReward()), 0);
}

// The difficulty fits the player's heroes, so that each boss needs several fights.
TEST_F(EmulatedGuild, RaidsWhatFitsItsHeroes) {
    int number = 0;
    for (auto difficulty : {DUNGEON_DIFFICULTY::HELL, DUNGEON_DIFFICULTY::EASY}) {
        join(number++);
        EXPECT_EQ(device.ask(player.guild().GetGuildRaidInfo(player.userinfo->guildId, {}))->raid_dungeon_difficulty,
                  difficulty);
        device.run(player.guild().WithdrawalGuild());
        while (player.charInfo->size() > 1) player.charInfo->remove(player.charInfo->begin()->first);
    }
}

TEST_F(EmulatedGuild, RaidsTheStageThatWasChosenForTheWeek) {
    join();
    auto raidOfNextWeek = [&] {
        DateTime::setClock(UserDataManager::Now().addDays(7));
        return device.ask(player.guild().GetGuildRaidInfo(player.userinfo->guildId, {}))->raid_dungeon_id;
    };
    const int fitting = device.ask(player.guild().GetGuildRaidInfo(player.userinfo->guildId, {}))->raid_dungeon_id;
    constexpr int easier = 170101;
    for (int week = 0; week < 2; week++) {
        device.ask(player.guild().SetGuildRaidDungeon(easier));
        EXPECT_EQ(raidOfNextWeek(), easier);
    }
    EXPECT_EQ(raidOfNextWeek(), fitting);
}

TEST_F(EmulatedGuild, ChangingTheGuildBringsNoRewardsAndEntries) {
    int points = 0;
    for (int round = 0; round < 3; round++) {
        join();
        device.ask(player.guild().RequestGuildRaidReward());
        if (round == 0) points = player.userinfo->guildPoint;
        auto party = make<Party>();
        party->Set(0, player.charInfo->begin()->first);
        const std::string why = std::get<1>(device.ask(player.guild().EnterGuildRaidCheck(party, nullptr)));
        EXPECT_EQ(why, round == 0 ? "" : "Text_GuildRaid_HeroUsed");
        EXPECT_EQ(device.ask(player.guild().GetGuildRaidInfo(player.userinfo->guildId, {}))->join_count, 1);
        device.run(player.guild().WithdrawalGuild());
    }
    EXPECT_EQ(player.userinfo->guildPoint, points);
    player.userinfo->gold = 10'000'000;
    EXPECT_TRUE(device.ask(player.guild().CreateGuild("Bakers", true)));
    const auto raid = device.ask(player.guild().GetGuildRaidInfo(player.userinfo->guildId, {}));
    EXPECT_EQ(std::tuple(raid->current_number, raid->current_zone, raid->ZONE_HP(), raid->hasRaidReward),
              std::tuple(0, 0, 0, false));
}

TEST_F(EmulatedGuild, LeavingItLosesNothingThatWasEarned) {
    join();
    const auto raid = [&] { return device.ask(player.guild().GetGuildRaidInfo(player.userinfo->guildId, {})); };
    const auto byMail = [&] {
        int coins = 0;
        for (auto& [id, mail] : *player.mailInfos)
            if (mail->title == "Text_Guild_GetPoint_Title") coins += std::stoi(mail->rewards->front()->value0);
        return coins;
    };
    device.ask(player.guild().RequestGuildRaidReward());
    ASSERT_TRUE(device.ask(player.guild().ClearGuildRaidZone({}, nullptr)));
    const auto before = raid();
    ASSERT_TRUE(before->hasRaidReward);
    const int points = work(3);

    device.run(player.guild().WithdrawalGuild());
    EXPECT_EQ(byMail(), 120 + (points + 1) / 2) << "for the zone and for the work of the day";
    join();
    EXPECT_EQ(std::pair(raid()->current_zone, raid()->ZONE_HP()), std::pair(before->current_zone, before->ZONE_HP()));
    EXPECT_FALSE(raid()->hasRaidReward);
    device.run(player.guild().WithdrawalGuild());
    EXPECT_EQ(byMail(), 120 + (points + 1) / 2) << "everything is paid once";
}

// ---- Records ----

TEST_F(EmulatedGuild, TellsItsPlaceAndItsNews) {
    const struct {
        int rank, total, percent;
    } places[] = {{7, 1, 0}, {1, 9, 0}, {2, 9, 12}, {4, 9, 38}, {5, 9, 50}, {9, 9, 100}};
    GuildInfo info;
    for (auto& given : places) {
        info.rank = given.rank;
        info.total = given.total;
        EXPECT_EQ(info.pct(), given.percent) << given.rank;
    }
    const DateTime seen(2026, 12, 23);
    Settings::setText("GuildBoard_LastSeenTime", std::to_string(seen.ticks()));
    for (auto [seconds, isNew] : {std::pair(-5.0, false), {10.0, false}, {10.5, true}}) {
        info.guildBoardLastUpdate = seen + TimeSpan::seconds(seconds);
        EXPECT_EQ(info.IsGuildBoardUpdated(), isNew) << seconds;
    }
}

TEST_F(EmulatedGuild, RankingsOfTheGuildNameItBelowEachMember) {
    join();
    std::map<std::string, std::set<std::string>> named;
    const auto note = [&](const char* ranking, const auto& card) {
        named[ranking].insert(card.guildId != 0 && card.guildInfo ? card.guildInfo->name : "none");
    };
    const auto [isThere, winners] =
        device.ask(player.world().GetDungeonRankInfo(UserDataManager::DUNGEON_RANK_MODE::Guild, WORLD_TYPE::DUNGEON, 1,
                                                     1, DUNGEON_DIFFICULTY::EASY));
    for (auto& row : *winners) {
        note("stage", *row->friendInfo);
        note("profile", *std::get<0>(device.ask(player.social().GetUserInfo(row->pzguid))));
    }
    const auto [climbers, pages] =
        device.ask(player.world().GetTowerRank(1, 0, 50, UserDataManager::TOWER_RANK_MODE::Guild));
    for (auto& row : *climbers) note("tower", *row->friendInfo);
    const auto fighters = device.ask(player.arena().GetArenaUserRank(ARENA_RANK_TYPE::ARENA_RANK_MY_GUILD, 0));
    for (auto& row : *fighters) note("arena", *row);
    const auto [self, hunters] = device.ask(player.arena().GetWorldBossRankList(1, "WORLD_BOSS_MY_GUILD", 0));
    for (auto& row : *hunters) named["world boss"].insert(row->GuildName);
    for (const char* ranking : {"stage", "profile", "tower", "arena", "world boss"})
        EXPECT_EQ(named[ranking], std::set{guild()->name}) << ranking;
}

TEST_F(EmulatedGuild, SellsHeroesWithTheStarsOfTheirKind) {
    join();
    ASSERT_TRUE(device.ask(player.guild().BuyGuildShopGoods(PRODUCT_TYPE::GUILD_FIRE_GHOSTNASSER)));
    const int64_t letter = player.mailInfos->begin()->first;
    const auto found = device.ask(player.social().GetMailReward(letter, {}));
    EXPECT_EQ(found->HERO->front()->star_rate, found->HERO->front()->proto()->StartStarRate);
}
