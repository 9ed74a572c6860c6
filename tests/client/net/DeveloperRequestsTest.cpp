#include <gtest/gtest.h>

#include "client/model/requests/AccountRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/settings/Keys.h"
#include "tests/client/net/Belongings.h"

namespace game {

const std::vector<RequestRow> developerRequests = {
    {"TestGetHero", [](auto& s) { return s.player.account().TestGetHero(700010, s.callback()); },
     "testGetHeroOne vnum=700010", R"("newCharacter":{"id":3,"runeSlot1":-1,"vnum":700010})",
     "charInfo.3.vnum=700010, callback true", "error ERR, callback false"},
    {"TestGetHero without a hero", [](auto& s) { return s.player.account().TestGetHero(700010, s.callback()); },
     "testGetHeroOne vnum=700010", "", "callback false", "error ERR, callback false"},
};

TEST(DeveloperRequests, SendFormsAndApplyAnswers) { check(developerRequests, givenBelongings); }

// Editions for players contain neither the developer key nor the address of the table server.
class DeveloperKeys : public testing::Test {
protected:
    Keys& keys = const_cast<Keys&>(Keys::Get());
    const Keys packaged = keys;
    ~DeveloperKeys() override { keys = packaged; }
};

TEST_F(DeveloperKeys, AreNeededForCheats) {
    GameServer server;
    server.run(server.player.account().TestSetup("hero", "700010", "", "", "", server.callback()));
    EXPECT_EQ(server.sentText() + server.events(), "callback false");
    keys.developer = "key@1234@test";
    server.run(server.player.account().TestSetup("hero", "700010", "", "5", "", server.callback()));
    server.answers["test/testCheat"] = R"("r":false,"e":"ERR")";
    server.run(server.player.account().TestSetup("", "", "", "", "", server.callback()));
    EXPECT_EQ(server.sentText(),
              "test/testCheat testId=key@1234@test cheat=hero cheat_args[]=700010 cheat_args[]= cheat_args[]=5 "
              "cheat_args[]=; test/testCheat testId=key@1234@test cheat= cheat_args[]= cheat_args[]= cheat_args[]= "
              "cheat_args[]=");
    EXPECT_EQ(server.events(), "callback true, error ERR, callback false");
}

TEST_F(DeveloperKeys, AreNeededForTableDownloads) {
    GameServer server;
    server.run(server.player.account().GetTableDatas(server.callback()));
    EXPECT_EQ(server.sentText() + server.events(), "callback {}");
    keys.developerTables = "https://tables.example/cdn/tables/download.php";
    server.answers[""] = R"("data":{"Hero":"aWQsTmFtZQ==","Item":"?"})";
    server.run(server.player.account().GetTableDatas(server.callback()));
    EXPECT_EQ(server.sent[0].address, keys.developerTables);
    EXPECT_EQ(server.sent[0].pzguid, "1000");
    EXPECT_EQ(server.player.csv_tables->valueOr("Hero", ""), "id,Name");
    EXPECT_EQ(server.player.csv_tables->size(), 1u);
    server.answers[""] = R"("r":false,"e":"ERR")";
    server.events();
    server.run(server.player.account().GetTableDatas(server.callback()));
    EXPECT_EQ(server.events(), "error ERR, callback {}");
    EXPECT_EQ(server.player.csv_tables->size(), 1u);
}

} // namespace game
