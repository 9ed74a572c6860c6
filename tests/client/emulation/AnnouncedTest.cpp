#include <map>
#include <string>

#include <gtest/gtest.h>

#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"
#include "client/ui/MessageBox.h"
#include "tests/client/emulation/Emulation.h"

namespace game {

// An account that stays open from a Friday on, over Mondays and the end of a season. It counts what arrives.
struct LongStay : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    BoxScript boxes;
    std::map<std::string, int> found; // letters by their titles and gifts, and what a page offers for a time
    int letter = 0; // the hero letter that the Workshop sells

    LongStay() {
        device.run(player.account().Login("", true, "", {}));
        player.mailInfos->clear();
        const auto guilds = device.ask(player.guild().GetGuildRecommentList(true));
        device.run(player.guild().RequestGuildJoin(guilds->front()->id));
        device.run(player.shop().BuyResource(PRODUCT_TYPE::KV_ATTENDANCE_PACKAGE_1, {}, "")); // "A week of gifts"
    }
    void liveUntil(DateTime end) {
        while (UserDataManager::Now() < end) {
            look();
            const bool isAway = UserDataManager::Today() == DateTime(2026, 12, 20); // for a day of the week of gifts
            DateTime::startClock(UserDataManager::Today().addDays(isAway ? 2 : 1)); // while the town is open
            World::run(2);
        }
        look();
    }
    void look() { // as often as he likes
        for (int i = 0; i < 2; i++) {
            device.run(player.account().GetLobbyNewInfo());
            device.run(player.quests().GetAttendenceInfo());
            device.run(player.shop().GetLimitedGoodsInfo());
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
    liveUntil(DateTime(2027, 1, 13)); // a Wednesday, in the next season of the guild war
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
        {"Text_Mail_Attendance RARE_SCROLL", 1}, // the last and best one
        {"Text_Mail_GuildWar_DAILY", 26},
        {"Text_Mail_GuildWar_WEEKLY", 4},
        {"Text_Mail_GuildWar_SEASON", 1},
    };
    for (auto& [what, times] : announced) EXPECT_EQ(found[what], times) << what;
}

TEST_F(LongStay, BringsThePrizesOfTheLastMonthAfterALongSleep) {
    DateTime::startClock(DateTime(2027, 2, 1, 12)); // a Monday
    World::run(2);
    look();
    EXPECT_EQ(found["Text_Mail_GuildWar_DAILY"], 31);
    EXPECT_EQ(found["Text_Mail_GuildWar_WEEKLY"], 5);
    EXPECT_EQ(found["Text_Mail_GuildWar_SEASON"], 1);
}

} // namespace game
