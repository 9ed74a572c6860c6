#include <gtest/gtest.h>

#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/store/Files.h"
#include "tests/client/net/Belongings.h"

namespace game {

static void givenMails(GameServer& server) {
    givenBelongings(server);
    fromJson(R"({"41":{"id":41,"ExpiredTS":"2024-06-01"},"42":{"id":42,"ExpiredTS":"2024-06-01"}})",
             *server.player.mailInfos);
}

const std::vector<RequestRow> mailRequests = {
    {"UpdateMailInfo", [](auto& s) { return s.player.social().UpdateMailInfo(); }, "getMailList",
     R"("mails":[{"id":41,"ExpiredTS":"2024-06-01","isRead":true},{"id":43,"ExpiredTS":"2024-05-01 12:00:00"},
        {"id":44,"ExpiredTS":"2024-05-01 12:00:01"}])",
     "mailInfos.41.isRead=true, mailInfos.44={id=44 ExpiredTS=05/01/2024 12:00:01}, mailInfos.42 gone, "
     "bHasNewMailEvent=true",
     "error ERR"},
    {"UpdateMailInfo without a list", [](auto& s) { return s.player.social().UpdateMailInfo(); }, "getMailList", "", "",
     "error ERR"},
    {"ReadMail", [](auto& s) { return s.player.social().ReadMail(41); }, "openMail id=41", "",
     "mailInfos.41.isRead=true", "error ERR"},
    {"ReadMail of a missing mail", [](auto& s) { return s.player.social().ReadMail(49); }, "openMail id=49", "",
     "error The player owns nothing with the uid 49", "error ERR"},
    {"DeleteMail", [](auto& s) { return s.player.social().DeleteMail(41); }, "removeMail id=41", "",
     "mailInfos.41 gone", "error ERR"},
    {"GetMailReward", [](auto& s) { return s.player.social().GetMailReward(41, s.callback(), {{"", "700010"}}); },
     "getMailReward id=41 optional_values[]= optional_values[]=700010; updateInfo", R"("rewards":{"HONOR":5})",
     "userinfo.honor=5, mailInfos.41 gone, prev_Level=1, callback {HONOR=5}", "box ERR [] 10000, error ERR"},
    {"GetMailReward without a reward", [](auto& s) { return s.player.social().GetMailReward(41, s.callback(), {}); },
     "getMailReward id=41", "",
     "error The answer to getMailReward lacks \"rewards\", box Error_BadAnswer [] 10000, error Error_BadAnswer",
     "box ERR [] 10000, error ERR"},
    {"GetMailRewards",
     [](auto& s) { return s.player.social().GetMailRewards(std::vector<int64_t>{41, 42}, s.callback()); },
     "getMailRewardAll id[]=41 id[]=42; updateInfo",
     R"("received_mail_ids":[42],"rewards":{"HONOR":5,"HERO":[{"id":3,"runeSlot1":-1}]})",
     "userinfo.honor=5, charInfo.3.bNewItem=true, mailInfos.42 gone, prev_Level=1, "
     "callback {HONOR=5 HERO=[{id=3 bNewItem=true}]}",
     "box ERR [] 10000, error ERR"},
    {"GetMailRewards without rewards", [](auto& s) { return s.player.social().GetMailRewards({41}, s.callback()); },
     "getMailRewardAll id[]=41", R"("received_mail_ids":[41])", "mailInfos.41 gone, callback {}",
     "box ERR [] 10000, error ERR"},
    {"GetFriendshipMailsToAll", [](auto& s) { return s.player.social().GetFriendshipMailsToAll(s.callback()); },
     "requestAllFriendshipMailReward", R"("recv_ids":["41","49"],"rewards":{"FRIENDSHIP":1030,"HONOR":5})",
     // The server's points are added in full, although the game's own limit is 1000.
     "userinfo.friendshipScore=1040, mailInfos.41 gone, callback true [41 49] {FRIENDSHIP=1030 HONOR=5}",
     "box ERR [] 10000, error ERR, callback false null null"},
};

TEST(MailRequests, SendFormsAndApplyAnswers) { check(mailRequests, givenMails); }

TEST(MailRequests, OnlyOneRefreshRunsAtATime) {
    GameServer server;
    auto first = server.player.start(server.player.social().UpdateMailInfo());
    server.run(server.player.social().UpdateMailInfo());
    EXPECT_TRUE(first.isRunning());
    EXPECT_EQ(server.sent.size(), 1u);
    first.stop(); // a stopped refresh must not block later ones
    server.run(server.player.social().UpdateMailInfo());
    server.run(server.player.social().UpdateMailInfo());
    EXPECT_EQ(server.sentText(), "getMailList; getMailList; getMailList");
}

TEST(MailBoxFile, KeepsMailsThatHaveNotExpired) {
    GameServer server;
    givenMails(server);
    auto& player = server.player;
    player.mailInfos->at(41)->rewards = {make<RewardInfo>(RewardInfo{REWARD_TYPE::GOLD, "500"})};
    player.mailInfos->at(42)->title = "Grüße, \"Ann\"";
    server.forgetChanges();
    player.SaveMailBoxToLocal();
    player.mailInfos->clear();
    player.LoadMailBoxFromLocal();
    EXPECT_EQ(server.changes(), "");

    player.mailInfos->at(41)->ExpiredTS = DateTime(2024, 5, 1);
    player.SaveMailBoxToLocal();
    LogCapture log;
    player.LoadMailBoxFromLocal();
    EXPECT_TRUE(log.contains("Mail Cached : 42"));
    EXPECT_EQ(server.changes(), "mailInfos.41 gone");

    Files::write(Files::dataFolder() + "/mail.json", "[{\"id\":");
    player.LoadMailBoxFromLocal();
    EXPECT_TRUE(player.mailInfos->empty());
    player.DeleteMailBoxLocal();
    player.DeleteMailBoxLocal();
    player.LoadMailBoxFromLocal();
    EXPECT_TRUE(player.mailInfos->empty());

    // A folder in place of the file: it can be neither read nor written.
    Files::write(Files::dataFolder() + "/mail.json/in", "the way");
    player.SaveMailBoxToLocal();
    player.LoadMailBoxFromLocal();
    player.DeleteMailBoxLocal();
    EXPECT_TRUE(player.mailInfos->empty());
}

} // namespace game
