#include <gtest/gtest.h>

#include "client/model/Tutorial.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/EventRecords.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "tests/client/data/TestTables.h"
#include "tests/client/net/Belongings.h"

namespace game {

class QuestRequestsTest : public testing::Test {
protected:
    TestTables texts{{"quest_data", "id,category,require_type_id\n1,DAILY,0\n5,MISSION,0\n7,FESTIVAL,0\n"}};
    QuestRequestsTest() { GameDataTable::Instance().Initialize_QuestDataTable(); }
};

static void givenQuests(GameServer& server) {
    givenBelongings(server);
    fromJson(R"({"51":{"id":51,"proto_id":1},"57":{"id":57,"proto_id":7}})", *server.player.questInfos);
    server.player.festivalInfo = make<FestivalInformation>(FestivalInformation{"Spring"});
}

const std::vector<RequestRow> questRequests = {
    {"GetQuestInfo marks unseen quests as new",
     [](auto& s) {
         Tutorial::bNoTutorial = true;
         s.player.AddQuestNewFlag(51);
         s.player.SaveQuestNewFlag();
         s.forgetChanges();
         return s.player.quests().GetQuestInfo();
     },
     "getQuestInfo",
     R"("info":[{"id":51,"proto_id":1},{"id":52,"proto_id":1},{"id":55,"proto_id":5},{"id":59,"proto_id":9}])",
     "questInfos.52={id=52 proto_id=1 bNew=true}, questInfos.55={id=55 proto_id=5}, questInfos.57 gone, "
     "festivalInfo=null",
     "error ERR"},
    {"GetQuestReward", [](auto& s) { return s.player.quests().GetQuestReward(51, s.callback()); },
     "getQuestReward id=51; updateInfo", R"("rewards":{"HONOR":5},"new_quests":[{"id":52,"proto_id":1}])",
     "userinfo.honor=5, questInfos.51.status=2, questInfos.52={id=52 proto_id=1}, prev_Level=1, callback "
     "{HONOR=5}",
     "callback null, error ERR"},
    {"GetQuestReward of a festival quest", [](auto& s) { return s.player.quests().GetQuestReward(57, s.callback()); },
     "getQuestReward id=57", R"("rewards":{"HONOR":5})", "userinfo.honor=5, questInfos.57.status=2, callback null",
     "callback null, error ERR"},
    {"GetQuestReward of an unknown quest", [](auto& s) { return s.player.quests().GetQuestReward(58, s.callback()); },
     "getQuestReward id=58; updateInfo", R"("rewards":{"HONOR":5})",
     "userinfo.honor=5, prev_Level=1, callback {HONOR=5}", "callback null, error ERR"},
    {"GetAttendenceInfo", [](auto& s) { return s.player.quests().GetAttendenceInfo(); }, "getAttendanceInfo",
     R"("attendance":{"book_id":2},"new_attendance":{"progress":3})",
     "attendanceInfomation={book_id=2}, newbieAttendanceInformation={progress=3}", ""},
    {"GetInviteInfo", [](auto& s) { return s.player.social().GetInviteInfo(s.callback()); }, "getInviteInfo",
     R"("rewardCount":1,"totalCount":4,"dungeonCost":90)", "callback {totalCount=4 rewardCount=1}",
     "box ERR [Text_OK] 10000, callback null"},
    {"OpenInviteReward", [](auto& s) { return s.player.social().OpenInviteReward(s.callback()); }, "openInviteReward",
     R"("rewardCount":2,"totalCount":4)", "callback {totalCount=4 rewardCount=2}",
     "box ERR [Text_OK] 10000, callback null"},
};

TEST_F(QuestRequestsTest, SendFormsAndApplyAnswers) { check(questRequests, givenQuests); }

} // namespace game
