/*
 * Loads quests, attendance rewards and mileage prices from text and checks the values that are
 * derived from them. Each test fills the one shared GameDataTable before it asks for anything. The
 * last test also goes through UserInfo, whose grade follows from its points and the loaded mileage
 * table.
 */
#include "client/data/Quests.h"

#include <gtest/gtest.h>

#include "client/records/UserInfo.h"
#include "tests/client/data/TestTables.h"

using namespace game;

static GameDataTable& tables() { return GameDataTable::Instance(); }

TEST(Quests, ParseRequiredIds) {
    // Row 4 is dropped because of the empty part in "101//102", and the second row with id 3 is
    // ignored, which leaves four quests.
    TestTables texts{{"quest_data",
                      "id,category,require_type_id\n"
                      "1,DAILY,0\n2,MISSION,101/102\n3,,101\n4,DAILY,101//102\n5,DAILY,\n3,DAILY,7\n"}};
    tables().Initialize_QuestDataTable();
    ASSERT_EQ(tables().GetQuestDatas().size(), 4u);
    EXPECT_EQ(tables().GetQuestData(1)->require_type_ids, std::vector<int>{0});
    EXPECT_EQ(tables().GetQuestData(2)->require_type_ids, (std::vector<int>{101, 102}));
    // The single id is 0 when a quest requires several, so 101/102 must be read from the list.
    EXPECT_EQ(tables().GetQuestData(2)->require_type_id(), 0);
    EXPECT_EQ(tables().GetQuestData(2)->NameDesc(), "Text_Quest_T2_Name");
    EXPECT_EQ(tables().GetQuestData(3)->require_type_id(), 101);
    EXPECT_EQ(tables().GetQuestData(3)->SummaryDesc(), "Text_Quest_3_Summary");
    // An empty field gives a list with one 0, just like a written 0, and not an empty list.
    EXPECT_EQ(tables().GetQuestData(5)->require_type_ids, std::vector<int>{0});
}

TEST(Quests, SortAttendanceDays) {
    // The days are out of order and day 2 appears twice. Sorting gives a, b, c, and the first row
    // of a day wins over the later d.
    TestTables texts{{"AttendanceRewards", "book_id,progression,reward_value0\n3,2,b\n3,1,a\n3,3,c\n3,2,d\n"},
                     {"shopattendancedata", "productType,day,textKey\nMONTHLY,3,c\nMONTHLY,1,a\nMONTHLY,2,b\n"}};
    tables().Initialize_AttendanceInfo();
    tables().Initialize_AttendancePackageDataTable();
    std::string days;
    for (auto& day : tables().GetAttendanceProtos(3)) days += day->reward_value0;
    for (auto& day : tables().GetAttendancePackageDatas(PRODUCT_TYPE::MONTHLY)) days += day->TextKey;
    EXPECT_EQ(days, "abcabc");
    EXPECT_EQ(tables().GetAttendanceProto(3, 4), nullptr);
    EXPECT_TRUE(tables().GetAttendanceProtos(4).empty());
}

TEST(Quests, ComputeMileageGrades) {
    // The row without an id is left out, so LEGEND has one reward. The expected costs equal the
    // ids without their last digit: 10001 and 10002 give 1000, 70009 gives 7000 and 100001 gives
    // 10000.
    TestTables texts{{"shopmileagedata",
                      "id,Grade,per_value\n10001,RARE,1\n10002,RARE,1\n70009,HERO,1\n100001,LEGEND,1\n,LEGEND,1\n"}};
    tables().Initialize_MileageDatataTable();
    EXPECT_EQ(tables().GetMileageDataReward(REWARD_GRADE::LEGEND).size(), 1u);
    EXPECT_EQ(tables().GetMileageGradeCost(REWARD_GRADE::NONE), 0);
    UserInfo user;
    // Reaching a cost exactly is enough for its grade, while 999 is one point short of the lowest.
    for (auto [points, grade] : {std::pair{999, REWARD_GRADE::NONE},
                                 {1000, REWARD_GRADE::RARE},
                                 {7000, REWARD_GRADE::HERO},
                                 {10000, REWARD_GRADE::LEGEND}}) {
        user.MileagePoint = points;
        EXPECT_EQ(user.MILEAGE_GRADE(), grade) << points;
    }
}
