// Quests and attendance in a game without a server.
#include <gtest/gtest.h>

#include <algorithm>

#include "client/data/Quests.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserPlayData.h"
#include "client/ui/MessageBox.h"
#include "tests/client/check/ChangedContent.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;

namespace {

// These are row ids of the quest table, compared with proto_id. The player's own record of a quest
// has another id, and take() needs that one.
constexpr int firstStage = 101, secondStage = 102, dailyLogin = 201, dailyWins = 202, dailyTasks = 206,
              dailyMonsters = 209, weeklyWins = 301, weeklyFights = 302, levelTwenty = 402, firstSummons = 403,
              moreSummons = 407, monthlyWins = 501, festivalWins = 60011, festivalPrize = 60090, festivalGold = 60034;

// The counts that these quests require in this test, whatever the game's table says.
constexpr std::pair<int, int> required[] = {{dailyWins, 5},      {dailyTasks, 5},    {dailyMonsters, 50},
                                            {weeklyWins, 50},    {weeklyFights, 10}, {firstSummons, 10},
                                            {moreSummons, 50},   {monthlyWins, 200}, {festivalWins, 3},
                                            {festivalGold, 3000}};

// Each test begins at noon on Wednesday, 23 December 2026.
struct EmulatedQuests : testing::Test {
    // Members are set up in the order of their declaration, so device has to stand before player,
    // which refers into it. They are destroyed after the destructor's body, so the player still
    // exists while the clock and the tables are put back.
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    BoxScript boxes;
    const Shared<ChangedContent> tables = make<ChangedContent>();

    EmulatedQuests() {
        for (auto& [quest, count] : required)
            tables->change("tables/quest_data.csv", std::to_string(quest), "require_cnt", std::to_string(count));
        // The changed rows must be registered before the tables are loaded anew. Without Reset,
        // tables that an earlier test loaded in the same process could stay in use with their own
        // counts.
        content::add(tables);
        GameDataTable::Reset();
        GameDataTable::Instance().InitializeAll();
        // The date is fixed before the login, because quests, festival and attendance depend on
        // the day. The tests reckon from here: 5 days on is a Monday, 9 days on is 1 January.
        DateTime::setClock(DateTime(2026, 12, 23, 12));
        device.run(player.account().Login("", true, "", {}));
        device.run(player.quests().GetQuestInfo());
    }
    // The clock and the added content outlive the fixture, so they are given back here. Otherwise
    // the next test would start with this date.
    ~EmulatedQuests() override {
        DateTime::setClock({});
        content::remove(tables);
    }

    // Searches by the table's row id and returns null if the player does not have the quest. Tests
    // that dereference the result at once rely on the quest being there.
    Shared<QuestInformation> quest(int proto_id) const {
        for (auto& [id, quest] : *player.questInfos)
            if (quest->proto_id == proto_id) return quest;
        return nullptr;
    }
    // Returns "3/5", "done" or "paid", or "" if the player does not have the quest.
    std::string state(int proto_id) const {
        const auto found = quest(proto_id);
        if (!found) return "";
        // The status is asked before the counter, since counting may go past the requirement: 12
        // summons of 10 read "done", not "12/10".
        if (found->status == QUEST_STATUS::COMPLETED) return "done";
        if (found->status == QUEST_STATUS::FINISH) return "paid";
        return format("{0}/{1}", found->count, found->proto()->require_cnt);
    }
    Shared<RewardInformation> take(int64_t id) { return device.ask(player.quests().GetQuestReward(id)); }
    // Days add up over several calls, and the time of day is kept. With 0 the clock is not moved
    // and the quests are only asked for again.
    void passDays(int days) {
        DateTime::setClock(DateTime::localNow().addDays(days));
        device.run(player.quests().GetQuestInfo());
    }
};

} // namespace

TEST_F(EmulatedQuests, CountWhatThePlayerDoes) {
    EXPECT_EQ(state(dailyLogin), "done");
    EXPECT_EQ(state(dailyTasks), "1/5"); // the login counts as one
    EXPECT_TRUE(player.completedQuestInfos.empty());

    auto party = make<Party>(0, std::vector<int64_t>{player.charInfo->begin()->first});
    for (int battle = 0; battle < 5; battle++) {
        device.run(player.world().DungeonEnter(WORLD_TYPE::DUNGEON, 1, 4, party, DUNGEON_DIFFICULTY::EASY, false));
        device.run(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr));
    }
    device.run(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr)); // ignored, since there is no battle
    EXPECT_EQ(state(firstStage), "done");
    EXPECT_EQ(state(secondStage), "");
    EXPECT_EQ(state(dailyWins), "done");
    // The login and dailyWins make two. The finished festival and stage quests do not add to it.
    EXPECT_EQ(state(dailyTasks), "2/5");
    EXPECT_EQ(state(weeklyWins), "5/50");
    EXPECT_EQ(state(monthlyWins), "5/200");
    EXPECT_EQ(state(festivalWins), "done");
    // The three are firstStage, dailyWins and festivalWins. The list is not in the order of
    // completion: festivalWins stands last although its third win comes before the fifth of
    // dailyWins.
    ASSERT_EQ(player.completedQuestInfos.size(), 3u);
    EXPECT_EQ(player.completedQuestInfos.back()->proto_id, festivalWins); // the town announces the last entry first
}

// What the player does before he fetches a reward counts for the next quest, too.
TEST_F(EmulatedQuests, GoOnWhereTheOneBeforeHasEnded) {
    // 11 and 1 make 12, two more than firstSummons needs. The surplus is not cut off, so
    // moreSummons stands at 12 once the first reward is fetched.
    player.CountQuests(QUEST_TYPE::SUMMON_HERO, 11);
    player.CountQuests(QUEST_TYPE::SUMMON_HERO);
    ASSERT_EQ(state(firstSummons), "done");
    ASSERT_TRUE(take(quest(firstSummons)->id));
    EXPECT_EQ(state(moreSummons), "12/50");
    player.CountQuests(QUEST_TYPE::SUMMON_HERO);
    EXPECT_EQ(state(moreSummons), "13/50");

    // Clears are counted for each stage apart. 10104 completes firstStage, but the clear of 10106
    // must not pass for one of 10105 when secondStage appears.
    player.CountQuests(QUEST_TYPE::CLEAR, 1, 10104);
    player.CountQuests(QUEST_TYPE::CLEAR, 1, 10106);
    ASSERT_TRUE(take(quest(firstStage)->id));
    EXPECT_EQ(state(secondStage), "0/1"); // this quest requires stage 10105
}

// Friendly duels are free, so they do not count. Fights in the arena cost a key.
TEST_F(EmulatedQuests, CountTheArenaAndNoFriendlyDuels) {
    passDays(2); // on its third day, the festival has a quest for collecting gold
    // Two entries mean two kills. The quest counts the entries and not their values, so two arena
    // fights bring dailyMonsters to 4.
    const auto report = make<UserPlayData>(UserPlayData{.Kills = {1100, 3100}});
    device.run(player.world().DungeonEnter(WORLD_TYPE::FRIEND_BATTLE, 1, 1, make<Party>(), {}, false));
    device.run(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, report));
    EXPECT_EQ(state(dailyWins) + " " + state(dailyMonsters), "0/5 0/50");
    device.run(player.arena().GetArenaInfo({}));
    for (int outcome : {1, 0}) { // a victory, a defeat
        device.ask(player.arena().EnterArena(player.arenaInfomation->opponents[0]->pzguid, 1, false, 0));
        device.ask(player.arena().LeaveArena(outcome, {}, report, ""));
    }
    // The defeat adds no win, but its kills count, and weeklyFights counts both fights whatever
    // their outcome.
    EXPECT_EQ(state(dailyWins) + " " + state(dailyMonsters), "1/5 4/50");
    EXPECT_EQ(state(weeklyFights), "2/10");
    EXPECT_EQ(state(festivalGold), "done");
}

TEST_F(EmulatedQuests, CountHeroesWhoComeByInvitation) {
    const auto letter = [&](REWARD_TYPE kind) {
        auto mail = player.CreateMail("", "", std::vector{make<RewardInfo>(RewardInfo{kind, "4", "0"})});
        player.mailInfos->set(mail->id, mail);
        return mail->id;
    };
    device.run(player.social().GetMailReward(letter(REWARD_TYPE::JOB_SCROLL), {}, std::vector<std::string>{"Healer"}));
    device.run(player.social().GetMailRewards({letter(REWARD_TYPE::EVENT_SCROLL), letter(REWARD_TYPE::GOLD)}));
    // Each scroll brings one hero, whether its letter is opened alone or along with another. The
    // gold adds nothing.
    EXPECT_EQ(state(firstSummons), "2/10");
}

TEST_F(EmulatedQuests, ArePaidOnce) {
    // The quest for level 20 must not be there before quest 401 is paid. Otherwise, `id` is 0 and the test fails.
    const int64_t id = quest(levelTwenty) ? 0 : quest(401)->id;
    const int before = player.userinfo->cash;
    ASSERT_TRUE(take(id));
    EXPECT_EQ(player.userinfo->cash, before + 50);
    EXPECT_EQ(state(levelTwenty), "done");
    EXPECT_FALSE(take(id));
    EXPECT_FALSE(take(quest(firstStage)->id)); // not done yet
    EXPECT_EQ(player.userinfo->cash, before + 50);
    // One box for each of the two refused requests. The paid one shows none.
    EXPECT_EQ(boxes.shown.size(), 2u);
}

TEST_F(EmulatedQuests, BeginAnewWithANewAccount) {
    // Fetching makes the quest "paid", so "done" after the new login shows that the quest is a
    // fresh one.
    ASSERT_TRUE(take(quest(dailyLogin)->id));
    EXPECT_TRUE(device.run(player.account().Unregister()));
    device.run(player.account().Login("", true, "", {}));
    device.run(player.quests().GetQuestInfo());
    EXPECT_EQ(state(dailyLogin), "done");
    EXPECT_EQ(player.festivalInfo->CurrnetDay(), 1);
    EXPECT_EQ(player.attendanceInfomation->progression, 1);
}

TEST_F(EmulatedQuests, BeginAnewEachDayWeekAndMonth) {
    const int64_t yesterday = quest(dailyLogin)->id;
    player.CountQuests(QUEST_TYPE::CLEAR, 3, 10104);
    DateTime::setClock(DateTime(2026, 12, 24, 0, 1));
    EXPECT_FALSE(take(yesterday)); // a screen that was opened before midnight can still ask for this reward
    // The days add up from 24 December: 0 stays there, 4 leads to 28 December and another 4 to 1
    // January. The stage quest has no period and stays done.
    struct {
        int days;
        const char *daily, *weekly, *monthly, *story;
    } const later[] = {{0, "0/5", "3/50", "3/200", "done"},
                       {4, "0/5", "0/50", "3/200", "done"}, // Monday
                       {4, "0/5", "0/50", "0/200", "done"}}; // January
    for (auto& [days, daily, weekly, monthly, story] : later) {
        passDays(days);
        EXPECT_EQ(state(dailyWins), daily);
        EXPECT_EQ(state(weeklyWins), weekly);
        EXPECT_EQ(state(monthlyWins), monthly);
        EXPECT_EQ(state(firstStage), story);
    }
}

// Rewards that the player has not fetched come by mail when their day, week or month ends.
TEST_F(EmulatedQuests, SendTheRewardsThatWereNotFetchedInTime) {
    passDays(8); // New Year's Eve
    // Together these are 200 wins, as many as monthlyWins requires, which also covers the daily 5
    // and the weekly 50.
    for (const int wins : {1, 199}) player.CountQuests(QUEST_TYPE::CLEAR, wins, 10104);
    ASSERT_TRUE(take(quest(dailyWins)->id));
    ASSERT_EQ(state(weeklyWins) + " " + state(monthlyWins), "done done");
    // Lists the letters whose title is the name of one of the three quests, each with the number
    // of its rewards, in the order of mailInfos.
    const auto letters = [&] {
        std::string titles;
        for (auto& [id, mail] : *player.mailInfos)
            for (const int task : {dailyWins, weeklyWins, monthlyWins})
                if (mail->title == GameDataTable::Instance().GetQuestData(task)->NameDesc())
                    titles += format("{0} {1}, ", task, mail->rewards->size());
        return titles;
    };
    EXPECT_EQ(letters(), "");
    passDays(1);
    EXPECT_EQ(letters(), format("{0} 1, ", monthlyWins));
    passDays(3); // Monday
    // The weekly letter was sent three days after the monthly one but comes first in mailInfos.
    EXPECT_EQ(letters(), format("{0} 1, {1} 1, ", weeklyWins, monthlyWins));
}

TEST_F(EmulatedQuests, KeepTheFestivalWhenTheClockIsCorrected) {
    const int64_t first = quest(60011)->id;
    // This is the evening before the festival's first day. Handing out the quests anew for the
    // earlier date would remove this quest or give it another id.
    DateTime::setClock(DateTime(2026, 12, 22, 23));
    device.run(player.quests().GetQuestInfo());
    ASSERT_TRUE(quest(60011));
    EXPECT_EQ(quest(60011)->id, first);
}

TEST_F(EmulatedQuests, EntriesComeBackEachDay) {
    player.userinfo->soulDungeonCost = player.userinfo->guerillaCost = 0;
    device.run(player.quests().GetQuestInfo());
    EXPECT_EQ(player.userinfo->soulDungeonCost, 0);
    passDays(1);
    EXPECT_EQ(player.userinfo->soulDungeonCost, 1);
    EXPECT_EQ(player.userinfo->guerillaCost, 10);
}

TEST_F(EmulatedQuests, OfTheFestivalLeadToTheBigPrize) {
    EXPECT_EQ(player.festivalInfo->CurrnetDay(), 1);
    passDays(6);
    EXPECT_EQ(player.festivalInfo->CurrnetDay(), 7);
    const auto quests = player.Festival();
    ASSERT_TRUE(quest(festivalPrize));
    const int needed = quest(festivalPrize)->proto()->require_cnt;
    for (int completed = 0; auto& task : quests) {
        if (task->proto_id == festivalPrize) continue;
        // The prize is checked before each quest is completed, so completed holds the number
        // finished so far. If 3 were needed, the checks at 0, 1 and 2 would expect an open prize
        // and the one at 3 a finished one.
        EXPECT_EQ(state(festivalPrize) == "done", completed++ >= needed);
        const auto row = task->proto();
        // A count has to name the kind that the quest asks for. Quests for collecting keep it in
        // require_type, the others in the first entry of require_type_ids, which must not be empty
        // for them.
        const int kind =
            row->type == QUEST_TYPE::COLLECT ? static_cast<int>(row->require_type) : row->require_type_ids[0];
        player.CountQuests(row->type, row->require_cnt, kind); // completes the quest, without fetching its reward
    }
    EXPECT_EQ(state(festivalPrize), "done");
    passDays(9); // the next festival
    EXPECT_EQ(state(festivalPrize), format("0/{0}", needed));
    EXPECT_EQ(player.festivalInfo->CurrnetDay(), 1);
}

TEST_F(EmulatedQuests, HaveRewardsThatCanBeGiven) {
    for (auto& row : GameDataTable::Instance().GetQuestDatas())
        EXPECT_NO_THROW(player.GiveRewards(row->AllRewards())) << row->id;
    // The sizes are taken after the loop, because the rewards given there can add heroes and items
    // themselves.
    const size_t heroes = player.charInfo->size(), items = player.newItemInfo->size();
    const auto reward = player.GiveRewards({{REWARD_TYPE::HERO, "11100", "3"}, {REWARD_TYPE::ITEM, "RING", "1"}});
    EXPECT_EQ(reward->HERO->at(0)->star_rate, 3);
    EXPECT_EQ(player.charInfo->size(), heroes + 1);
    EXPECT_EQ(player.newItemInfo->size(), items + 1);
    EXPECT_THROW(player.GiveRewards({{REWARD_TYPE::GOLD, "5"}, {REWARD_TYPE::SELECT_SCROLL, "5"}}), Error);
}

TEST_F(EmulatedQuests, StampAttendanceOnceADay) {
    auto gifts = [&] {
        return std::ranges::count_if(*player.mailInfos, [](auto& mail) {
            return mail.second->title.starts_with("Text_Mail_Reward_") && !mail.second->title.ends_with("Heart");
        });
    };
    const auto mails = gifts();
    // "1.1 3.2 8" reads as book 1 with its first stamp, then progress 3 and combo 2 of the combo
    // book, then progress 8 of the newbie book.
    auto stamps = [&] {
        return format("{0}.{1} {2}.{3} {4}", player.attendanceInfomation->book_id,
                      player.attendanceInfomation->progression, player.comboAttendanceInformation->progress,
                      player.comboAttendanceInformation->combo, player.newbieAttendanceInformation->progress);
    };
    EXPECT_EQ(stamps(), "1.1 3.2 8");
    EXPECT_TRUE(player.attendanceInfomation->new_event);
    player.attendanceInfomation->new_event = false; // as if the player had seen the new stamp
    device.run(player.quests().GetAttendenceInfo());
    EXPECT_EQ(stamps(), "1.1 3.2 8");
    EXPECT_EQ(gifts(), mails);

    DateTime::setClock(DateTime(2026, 12, 24, 0, 1));
    device.run(player.quests().GetAttendenceInfo());
    // The new day adds a stamp to the first book and to the combo, hence two letters. The newbie
    // book is complete at 8 and gets none.
    EXPECT_EQ(stamps(), "1.2 3.3 8");
    EXPECT_EQ(gifts(), mails + 2); // one for each new stamp
    // Asks on every single day, so that no stamp is missed. Days are counted from 1 December: 32
    // is 1 January and 51 is 20 January. With 23 December as the first stamp, day 51 brings the
    // 29th, and the book stands at 1 again.
    for (int day = 25; day <= 51; day++) {
        DateTime::setClock(DateTime(2026, 12, 1).addDays(day - 1));
        device.run(player.quests().GetAttendenceInfo());
    }
    // After its last day, the first attendance book begins anew. The other two books stay complete.
    EXPECT_EQ(stamps(), "1.1 10.3 8");
}
