#include <gtest/gtest.h>

#include "client/model/OpenedNews.h"
#include "client/model/PlayerSession.h"
#include "client/settings/PlayerPrefsScript.h"
#include "tests/client/data/TestTables.h"
#include "tests/client/model/TestUserData.h"

namespace game {
namespace {

TEST(OpenedNews, WaitUntilThePlayerComesHomeAlsoAfterHeHasLeftTheGame) {
    PlayerPrefsScript::BelongTo(5);
    OpenedNews::add({"Text_Open_Tower"});
    OpenedNews::add({"Text_Open_Guild", "Text_Open_Visitors"});
    PlayerSession::End();
    PlayerPrefsScript::BelongTo(5);
    EXPECT_EQ(OpenedNews::take(), "Text_Open_Tower\n\nText_Open_Guild\n\nText_Open_Visitors");
    EXPECT_EQ(OpenedNews::take(), "") << "told twice";

    OpenedNews::add({"Text_Open_Tower"});
    PlayerPrefsScript::BelongTo(6);
    EXPECT_EQ(OpenedNews::take(), "") << "to somebody else";
}

// During a series of repeated battles, no screen shows the player's new levels. The news about features that these
// levels have unlocked must still be kept for later.
TEST(OpenedNews, WaitAlsoIfNobodyHasToldTheNewLevels) {
    const TestTables tables{{"ContentsOpenFlag",
                             "id,flag,localKey,value00\n"
                             "1,USER_LEVELUP,Text_Open_Visitors,9\n"
                             "2,USER_LEVELUP,Text_Open_Tower,10\n"
                             "3,USER_LEVELUP,Text_Open_Guild,12\n"},
                            {"userExpDataProto", "Level\n9\n10\n11\n12\n"}};
    GameDataTable::Instance().Initialize_ContentsOpenFlageTable();
    GameDataTable::Instance().Initialize_UserExpData();
    TestUserData& player = TestUserData::make();
    player.userinfo->level = 11;
    player.NoteNewLevels(9);
    PlayerSession::End();
    EXPECT_EQ(OpenedNews::take(), "Text_Open_Tower");
}

} // namespace
} // namespace game
