#include <gtest/gtest.h>

#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/records/GuildInfo.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"
#include "tests/client/data/TestHeroes.h"
#include "tests/client/items/TestEquipment.h"
#include "tests/client/net/GameServer.h"

namespace game {

TEST(Answer, EnvelopeIsApplied) {
    struct {
        const char* name;
        const char* answer;
        const char* changes;
    } rows[] = {
        {"money and guild", R"("cash":5,"soulDungeonCost":6,"guildId":7)",
         "userinfo.cash=5, userinfo.soulDungeonCost=6, userinfo.guildId=7"},
        {"a refusal", R"("r":false,"cash":5,"now":"2024-05-01 12:01:00")", ""},
        {"a clock ahead", R"("now":"2024-05-01T12:01:30.7Z")", "serverAdjustTime=90"},
        {"a clock behind", R"("now":"05/01/2024 11:58:29.3")", "serverAdjustTime=-90"},
        {"an empty clock", R"("now":"")", ""},
        {"an invalid clock", R"("now":"0001-01-01 00:00:00")", "serverAdjustTime=-2147483647"},
        {"unknown members", R"("more":[{"cash":1}],"version":{"status":"x"},"completed_quests":null)", ""},
    };
    for (auto& row : rows) {
        SCOPED_TRACE(row.name);
        GameServer server;
        server.answers["dungeonRevive"] = row.answer;
        server.run(server.player.world().DungeonRevive({}));
        EXPECT_EQ(server.changes(), row.changes);
    }
}

TEST(Answer, GuildsAndNoticesCountWhateverItSaysOfItself) {
    GameServer server;
    UserDataManager& player = server.player;
    server.answers["getGuildRecommendList"] = server.answers["getGuildAwaitingList"] = R"("r":false,"list":[{"id":6}])";
    server.answers["getCurrentNotice"] = R"("r":false,"notices":[{"id":6}])";
    server.run(player.guild().GetGuildRecommentList(true, server.callback()));
    server.run(player.guild().GetGuildAwaitingList(server.callback()));
    server.run(player.account().RequestNotice(server.callback()));
    EXPECT_EQ(server.events(), "callback [{id=6}], callback [{id=6}], callback [{id=6}]");
}

// The quest with the highest id, which is the newest, comes first. Festival quests come last.
TEST(Answer, CompletedQuestsAreStoredAndSorted) {
    GameServer server;
    TestTables tables{{"quest_data", "id,category,require_type_id\n1,DAILY,1\n2,FESTIVAL,1\n"}};
    GameDataTable::Instance().Initialize_QuestDataTable();
    server.answers["dungeonRevive"] =
        R"("r":false,"completed_quests":[{"id":5,"proto_id":1,"status":"COMPLETED"},{"id":12,"proto_id":2,"status":1},
           {"id":9,"proto_id":1}])";
    server.run(server.player.world().DungeonRevive({}));
    std::vector<int64_t> ids;
    for (auto& quest : server.player.completedQuestInfos) ids.push_back(quest->id);
    EXPECT_EQ(ids, (std::vector<int64_t>{9, 5, 12}));
    EXPECT_EQ(server.player.questInfos->at(12), server.player.completedQuestInfos[2]);
}

TEST(Answer, LacksWhatTheTablesDoNotKnow) {
    GameServer server;
    TestHeroes tables;
    tables.load();
    LogCapture log;
    server.answers["getCharInfo"] =
        R"("charInfos":{"7":{"id":7,"vnum":1200},"8":{"id":8,"vnum":4711},"9":{"id":9,"vnum":1201,"star_rate":99}})";
    server.run(server.player.heroes().GetCharacterInfo());
    EXPECT_EQ(server.player.charInfo->size(), 1u);
    EXPECT_TRUE(server.player.charInfo->contains(7));
    EXPECT_TRUE(log.contains("The tables lack what an answer contains: hero 4711, hero 1201"));
}

TEST(Answer, LacksEquipmentOfUnknownKinds) {
    GameServer server;
    TestEquipment tables;
    server.answers["getItemInfo"] =
        R"("itemInfo":{"1":{"id":1,"itemType":"RING","main_stat":"HpPercent","grade":"HEROIC","star_rate":5},
           "2":{"id":2,"itemType":77,"grade":"HEROIC","star_rate":5},
           "3":{"id":3,"itemType":1,"set_type":77,"grade":"HEROIC","star_rate":5},
           "4":{"id":4,"itemType":1,"opt3_stat":77,"grade":"HEROIC","star_rate":5}})";
    server.answers["rune/getInfo"] =
        R"("RuneInfo":{"1":{"id":1,"itemType":1,"grade":"RARE"},"2":{"id":2,"itemType":77,"grade":"RARE"},
           "3":{"id":3,"itemType":1,"opt1_stat":77,"grade":"RARE"}})";
    server.run(server.player.items().GetItems());
    server.run(server.player.items().GetRunes());
    const auto idsOf = [](auto& things) {
        std::string ids;
        for (auto& [id, thing] : *things) ids += std::to_string(id) + " ";
        return ids;
    };
    EXPECT_EQ(idsOf(server.player.newItemInfo), "1 ");
    EXPECT_EQ(idsOf(server.player.runeInfo), "1 ");
}

TEST(Answer, UnreadableAnswerQuitsWithoutLoggingTheKey) {
    GameServer server;
    LogCapture log;
    server.answers["getWorldBuffInfo"] =
        R"("new_key":"TopSecretKeyOfTheNextSession0000","cash":5,"world_buff":{"x":{"buff_type":"GUILD_LUCK"}})";
    EXPECT_FALSE(server.run(server.player.world().GetWorldBuffInfo()));
    EXPECT_TRUE(server.events().ends_with("box Error_NetworkUnknown [Text_Quit] 200000, quits"));
    EXPECT_EQ(server.changes(), "");
    EXPECT_TRUE(log.contains("GUILD_LUCK"));
    EXPECT_FALSE(log.contains("TopSecret"));
}

TEST(Answer, RequestNumbersAreUnique) {
    GameServer server;
    for (int i = 0; i < 5; i++) server.player.start(server.player.world().DungeonRevive({}));
    std::set<std::string> numbers;
    for (auto& request : server.sent) numbers.insert(request.reqKey);
    EXPECT_EQ(numbers.size(), 5u);
}

} // namespace game
