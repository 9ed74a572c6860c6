#include "client/battle_ui/before/BattleRankingScript.h"
#include "client/battle_ui/before/BattleRankingSlot.h"
#include "client/records/LobbyRecords.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/model/TestUserData.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

struct StageRanking : FromTemplate {
    void SetUp() override {
        FromTemplate::SetUp();
        player.userinfo->pzguid = 57;
        ranking =
            build(
                "[Ranking] : BattleRankingScript RankBase=Row SplitLine=Split AllBtn_Toggle=All EmptyLabel=Nobody\n"
                "  [Nobody] : Label\n"
                "  [All] : Toggle group=modes onChange=OnRankAll\n"
                "  [Guild] : Toggle group=modes onChange=OnRankGuild\n"
                "  [Rows]\n    [Split]  hidden : Widget\n"
                "    [Row]  hidden : BattleRankingSlot Top10MarkObj=Top MyRankObj=Own\n"
                "      [Top] : Widget\n      [Own] : Widget\n")
                .component<BattleRankingScript>();
    }
    void answer(std::vector<int> ranks) {
        auto rows = make<std::vector<Shared<DungeonRankInfo>>>();
        for (const int rank : ranks) {
            auto row = make<DungeonRankInfo>();
            row->rank = rank;
            row->pzguid = rank;
            rows->push_back(row);
        }
        player.answers("GetDungeonRankInfo", true, ListOf<DungeonRankInfo>(rows));
    }
    std::string places() const {
        std::string all;
        for (Object& row : ranking->object().find("Rows")->children())
            if (row.isShown())
                all += format("{0} {1}; ", row.name(), static_cast<int>(row.transform().localPosition().y));
        return all;
    }

    TestUserData& player = TestUserData::make();
    BattleRankingScript* ranking = nullptr;
};

TEST_F(StageRanking, ALineSetsTheOwnPlaceApart) {
    answer({57, 2, 1});
    ranking->Initialize(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY);
    run(0.1);
    EXPECT_EQ(player.asked.size(), 1u);
    EXPECT_EQ(places(), "01_Slot 0; 02_Slot -136; Split(Clone) -272; 57_Slot -312; ");
    Object& own = *ranking->object().find("57_Slot");
    EXPECT_TRUE(own.find("Own")->isShown());
    EXPECT_FALSE(own.find("Top")->isShown());

    ranking->object().find("Guild")->component<Toggle>()->set(true);
    run(0.1);
    EXPECT_EQ(places(), "01_Slot 0; 02_Slot -136; 57_Slot -272; ");
}

TEST_F(StageRanking, NoLineWithoutAGap) {
    answer({10, 11});
    ranking->Initialize(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY);
    run(0.1);
    EXPECT_EQ(places(), "10_Slot 0; 11_Slot -136; ");
}

TEST_F(StageRanking, SaysWhyItIsEmpty) {
    const auto text = [&](const char* tab) {
        if (Toggle& mode = *ranking->object().find(tab)->component<Toggle>(); !mode.isOn()) mode.set(true);
        else ranking->Initialize(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY);
        run(0.1);
        return ranking->EmptyLabel->text;
    };
    answer({});
    ranking->Initialize(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY);
    run(0.1);
    EXPECT_EQ(text("All"), "Text_League_NobodyRanked");
    EXPECT_EQ(text("Guild"), "Text_NoGuildMember");
    player.answers("GetDungeonRankInfo", false, ListOf<DungeonRankInfo>());
    EXPECT_EQ(text("All"), "Text_BattleInfo_RankingFailed");
    answer({1});
    EXPECT_EQ(text("Guild"), "");
}

TEST(ClearTime, LeavesOutWhatIsZero) {
    Localization::merge(
        "KEY,English\nText_Hours,{0} {1}\nText_Minutes,{0} {1}\nText_Seconds,{0} {1}\nhours,h\n"
        "minutes,m\nseconds,s\nText_TimeParts,{0} {1}\n");
    EXPECT_EQ(BattleRankingSlot::MakeTimeSpanString(59), "59s");
    EXPECT_EQ(BattleRankingSlot::MakeTimeSpanString(3605), "1h 5s");
    EXPECT_EQ(BattleRankingSlot::MakeTimeSpanString(3725), "1h 2m 5s");
    Localization::clear();
}

} // namespace
