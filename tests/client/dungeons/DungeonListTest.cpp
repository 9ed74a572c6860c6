#include "client/battle_ui/before/BattleRankingScript.h"
#include "client/battle_ui/before/BattleRankingSlot.h"
#include "client/dungeons/GoldenCatScript.h"
#include "client/dungeons/HeroAdventScript.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/FriendInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/story/HellDungeonScript.h"
#include "client/story/WorldInfoScript.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/dungeons/Dungeons.h"

using namespace game;
using enum WORLD_TYPE;

namespace {
struct DungeonLists : Dungeons {};
} // namespace

// Bosses come before elites and other monsters. Among equals the higher level counts, then the earlier row. The stage
// has two zones with two waves each.
TEST_F(DungeonLists, ShowTheStrongestMonsterOfTheLastZone) {
    const struct {
        const char *wave1, *wave2;
        int strongest;
    } cases[] = {{"900100,90,Normal", "900200,20,Elite", 900200},
                 {"900100,30,Boss", "900200,35,Boss", 900200},
                 {"900100,35,Boss", "900200,35,Boss", 900100}};
    const auto stage = GameDataTable::Instance().GetStageRewardInfo(SOUL, 1, 1, DUNGEON_DIFFICULTY::EASY);
    const auto gameTables = GameDataTable::LoadGameData;
    const std::string index = gameTables("mob_data_dict").value();
    const int row = toInt(index.substr(index.find("\n13010121,") + 10, 4));
    for (auto& [wave1, wave2, strongest] : cases) {
        GameDataTable::LoadGameData = [&](const std::string& name) -> std::optional<std::string> {
            if (name != "mob_table") return gameTables(name);
            std::string text = "No,Monster_1_No,Monster_1_Level,Monster_1_MobType\n";
            // The game finds group 13010121 by its row, so the table is filled up to this row. The bosses in the added
            // rows must not be found.
            for (int i = 0; i < row; i++) text += "1,900300,99,Boss\n";
            return text + "13010121," + wave1 + "\n13010122," + wave2 + "\n";
        };
        GameDataTable::Instance().Initialize_MobDataTable();
        const auto best = DungeonListBaseSlot::GetBestMob(stage);
        EXPECT_EQ(best ? best->No : 0, strongest);
    }
    GameDataTable::LoadGameData = gameTables;
}

TEST_F(DungeonLists, ShowVisitorsWhoseFirstStageIsOpen) {
    PlayerPrefsScript::SetInt("LastAdventTap", 2);
    player.dungeonCloseTimes.set(ADVENT, tomorrow());
    for (int stage : {1, 2}) reach(ADVENT, 1, stage);
    reach(ADVENT, 2, 2);
    HeroAdventScript& panel = open<HeroAdventScript>("HeroAdvent");
    ASSERT_EQ(panel.actToggles.size(), 1);
    EXPECT_TRUE(panel.actToggles[0]->isOn());
    ASSERT_EQ(panel.dungeonListInfos.slots.size(), 3);
    tap(panel.dungeonListInfos.slots[2]->object());
    EXPECT_EQ(entered(), "");
    tap(panel.dungeonListInfos.slots[1]->object());
    EXPECT_EQ(entered(), "ADVENT-1-2");
}

TEST_F(DungeonLists, ChooseTheVisitorOfTheLastBattle) {
    PlayerPrefsScript::SetInt("LastAdventTap", 2);
    player.dungeonCloseTimes.set(ADVENT, tomorrow());
    for (int act : {1, 2}) reach(ADVENT, act, 1);
    HeroAdventScript& panel = open<HeroAdventScript>("HeroAdvent");
    EXPECT_TRUE(panel.actToggles[1]->isOn());
    EXPECT_EQ(panel.dungeonListInfos.slots[0]->dungeonData.act, 2);

    player.dungeonCloseTimes.set(ADVENT, UserDataManager::Now());
    panel.Initialize();
    World::run(30);
    EXPECT_EQ(lastBox(), "Text_HeroAdvent_Closed");
}

TEST_F(DungeonLists, TellHowLongTheGoldenCatStays) {
    GoldenCatScript& panel = open<GoldenCatScript>("GoldenCat");
    EXPECT_TRUE(panel.places.slots.empty());
    panel.UpdateRemainTime();
    EXPECT_EQ(panel.remainTime->text, "0:0:0");

    reach(GOLDENCAT, 1, 1, false, UserDataManager::Now() + TimeSpan::seconds(24 * 3600 + 2 * 3600 + 5 * 60 + 9));
    panel.Initialize();
    World::run(30);
    EXPECT_EQ(panel.remainTime->text, "26:5:9");
    tap(panel.places.slots.at(0)->object());
    EXPECT_EQ(entered(), "GOLDENCAT-1-1");
    DateTime::advanceClock(TimeSpan::days(2));
    panel.Initialize();
    World::run(30);
    EXPECT_TRUE(panel.places.slots.empty());
}

TEST_F(DungeonLists, AnswerTouchesInTheRankingOfAStage) {
    auto first = make<DungeonRankInfo>();
    first->rank = 1;
    first->friendInfo = make<FriendInformation>();
    player.answers("GetDungeonRankInfo", true, make<std::vector<Shared<DungeonRankInfo>>>(1, first));
    auto& panel = *clone(*loadTemplate("StageRanking"), root).component<BattleRankingScript>();
    panel.Initialize(DUNGEON, 1, 1, DUNGEON_DIFFICULTY::HELL);
    World::run(30);
    tap(panel.object().below<BattleRankingSlot>()->object());
    EXPECT_TRUE(findObject("UserInfoPopup"));
}

TEST_F(DungeonLists, BeginAtTheNextStage) {
    for (int stage = 1; stage <= 5; stage++) reach(DUNGEON, 1, stage, stage < 5, tomorrow(), DUNGEON_DIFFICULTY::HELL);
    HellDungeonScript& panel = *clone(*loadTemplate("HellDungeon"), root).component<HellDungeonScript>();
    panel.Initialize(1);
    World::run(30);
    tap(panel.dungeonListInfos.slots[4]->object());
    EXPECT_EQ(entered(), "DUNGEON-1-5");
}

TEST_F(DungeonLists, FollowTheMapToAnotherAct) {
    reach(DUNGEON, 2, 1, true, tomorrow(), DUNGEON_DIFFICULTY::HELL);
    Object& map = root.addChild("Map");
    WorldInfoScript& info = map.add<WorldInfoScript>();
    info.Component::setEnabled(false);
    HellDungeonScript& panel = *clone(*loadTemplate("HellDungeon"), map).component<HellDungeonScript>();
    panel.Initialize(1);
    World::run(30);
    ASSERT_EQ(panel.dungeonListInfos.slots.size(), 8);
    info.SetAct(2);
    World::run(30);
    ASSERT_EQ(panel.dungeonListInfos.slots.size(), 8);
    tap(panel.dungeonListInfos.slots[0]->object());
    EXPECT_EQ(entered(), "DUNGEON-2-1");
}
