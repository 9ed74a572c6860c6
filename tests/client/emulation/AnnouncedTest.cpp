#include <map>
#include <string>

#include <gtest/gtest.h>

#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/EventRecords.h"
#include "client/records/GuildInfo.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"
#include "client/ui/MessageBox.h"
#include "tests/client/emulation/Emulation.h"

namespace game {

// The player stays logged in for several weeks, in which a season ends.
struct LongStay : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    BoxScript boxes;
    std::map<std::string, int> found; // how often each letter, gift and limited offer has come
    int letter = 0; // element of the summoning letter that the shop sells this week, from 1 to 5

    LongStay() {
        device.run(player.account().Login("", true, "", {}));
        player.mailInfos->clear();
        const auto guilds = device.ask(player.guild().GetGuildRecommentList(true));
        device.run(player.guild().RequestGuildJoin(guilds->front()->id));
        // This package brings a gift on each of seven days.
        device.run(player.shop().BuyResource(PRODUCT_TYPE::KV_ATTENDANCE_PACKAGE_1, {}, ""));
    }
    void liveUntil(DateTime end) {
        while (UserDataManager::Now() < end) {
            look();
            const bool isAway = UserDataManager::Today() == DateTime(2026, 12, 20); // the player misses a day
            // Midnight passes while the town is open.
            DateTime::startClock(UserDataManager::Today().addDays(isAway ? 2 : 1));
            World::run(2);
        }
        look();
    }
    void look() { // twice: the second look must bring nothing new
        for (int i = 0; i < 2; i++) {
            device.run(player.account().GetLobbyNewInfo());
            device.run(player.quests().GetAttendenceInfo());
            device.run(player.shop().GetLimitedGoodsInfo());
            device.run(player.arena().GetWorldBossInfo());
            for (auto& [id, mail] : *player.mailInfos) {
                found[mail->title]++;
                for (auto& gift : mail->rewards.value_or(std::vector<Shared<RewardInfo>>()))
                    found[mail->title + " " + enumText(gift->reward)]++;
            }
            EXPECT_EQ(player.bHasNewMailEvent, !player.mailInfos->empty()) << "the mailbox has a badge";
            player.mailInfos->clear();
            player.bHasNewMailEvent = false;
            if (const int now = player.SoulStoneShopProperty(); std::exchange(letter, now) != now)
                found["hero letter " + std::to_string(now)]++;
        }
    }
};

TEST_F(LongStay, BringsWhatIsAnnouncedOnce) {
    liveUntil(DateTime(2027, 1, 13));
    const struct {
        const char* what;
        int times;
    } announced[] = {
        {"hero letter 1", 1},
        {"hero letter 2", 1},
        {"hero letter 3", 1},
        {"hero letter 4", 1},
        {"hero letter 5", 1},
        {"Text_Mail_Attendance", 7},
        {"Text_Mail_Attendance RARE_SCROLL", 1}, // only the seventh attendance letter contains this scroll
        {"Text_Mail_GuildWar_DAILY", 25}, // the first war brings no letter, since a new member only watches it
        {"Text_Mail_GuildWar_WEEKLY", 4},
        {"Text_Mail_GuildWar_SEASON", 1},
        {"Text_WorldBoss_RewardMail", 2}, // the player has fought in two seasons
    };
    for (auto& [what, times] : announced) EXPECT_EQ(found[what], times) << what;
}

TEST_F(LongStay, BringsThePrizesOfTheLastMonthAfterALongSleep) {
    DateTime::startClock(DateTime(2027, 2, 1, 12)); // a Monday: January has ended together with a week
    World::run(2);
    look();
    EXPECT_EQ(found["Text_Mail_GuildWar_DAILY"], 31);
    EXPECT_EQ(found["Text_Mail_GuildWar_WEEKLY"], 5);
    EXPECT_EQ(found["Text_Mail_GuildWar_SEASON"], 1);
}

// The computer's clock shows a date far ahead for a while and is then set right. What comes each day or week must not
// wait until that date.
TEST_F(LongStay, GoesOnWhenTheClockIsSetRight) {
    const auto meetBoss = [&] {
        const bool isLetIn = std::get<0>(device.ask(player.arena().EnterCheckWorldBoss(1)));
        device.ask(player.arena().LeaveWorldBoss(DungeonLeaveReason::DEFEATED, nullptr, 1));
        return isLetIn;
    };
    const auto climb = [&] {
        const bool wasOpen = !player.HasCleared(140101);
        device.ask(player.world().DungeonEnter(WORLD_TYPE::EXAM, 1, 1, nullptr, DUNGEON_DIFFICULTY::EASY, false));
        device.ask(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr));
        return wasOpen;
    };
    const auto hoursUntil = [](DateTime when) { return (when - UserDataManager::Now()).totalHours(); };
    look();
    for (const DateTime day : {DateTime(2027, 3, 2, 12), DateTime(2026, 12, 22, 12)}) {
        SCOPED_TRACE(day.text());
        DateTime::startClock(day);
        World::run(2);
        player.userinfo->friendshipScore = 0;
        EXPECT_TRUE(meetBoss());
        EXPECT_TRUE(meetBoss());
        EXPECT_FALSE(meetBoss());
        EXPECT_TRUE(climb());
        device.run(player.quests().GetQuestInfo());
        EXPECT_TRUE(player.festivalInfo->HAS_INSPECTION());
        device.run(player.social().GetGameFriendList());
        EXPECT_GT(device.ask(player.social().SendFriendshipMailsToAll())->size(), 0u);
        device.ask(player.arena().GetArenaInfo({}));
        EXPECT_LE(hoursUntil(player.arenaInfomation->nextRefreshTime), 2);
        EXPECT_LE(hoursUntil(std::get<0>(device.ask(player.shop().GetShopPackageList()))), 6);
    }
}

} // namespace game
