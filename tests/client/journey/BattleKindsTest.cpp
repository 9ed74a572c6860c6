#include "client/battle/EnterBattleInfo.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/records/CharacterInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "engine/widgets/Localization.h"
#include "tests/client/journey/Journey.h"

namespace game {

using enum WORLD_TYPE;
using enum DUNGEON_DIFFICULTY;

struct Kind {
    WORLD_TYPE world;
    DUNGEON_DIFFICULTY difficulty;
    std::vector<const char*> way; // the touches from the town to the stage's pop-up
};

TEST(BattleKindsJourney, LeadsFromTheTownThroughABattleOfEachKindAndHome) {
    const std::vector<Kind> kinds = {
        {DUNGEON, EASY, {"SetOut", "Choice_Easy", "1_1"}},
        {DUNGEON, HARD, {"SetOut", "Choice_Hard", "1_1"}},
        {DUNGEON, HELL, {"SetOut", "Choice_Hell", "1_1", "HellStage"}},
        {PROP, EASY, {"Dungeons", "Elements", "PropDungeon/Stage"}},
        {SOUL, EASY, {"Dungeons", "Souls", "PropDungeon/Place"}},
        {GOLDENCAT, EASY, {"Dungeons", "Cat", "GoldenCat/Place"}},
        {EXAM, EASY, {"Dungeons", "Tower", "Up", "Climb"}},
        {CULVERT, EASY, {"Dungeons", "Tower", "Down", "6_Floor", "MessagePopup/Quit"}},
        {GUERILLA, EASY, {"Guerilla", "PropDungeon/Place"}},
        {ADVENT, EASY, {"Advent", "HeroAdvent/Stage"}},
    };
    Journey player;
    const LogCapture log;
    const UserDataManager& user = *UserDataManager::Instance;
    for (auto& [world, difficulty, way] : kinds) {
        SCOPED_TRACE(enumText(world) + " " + enumText(difficulty));
        for (const char* button : way) player.touch(button);
        player.openParty();
        player.chooseHeroes();
        const int keys = user.userinfo->dungeonCost, gold = user.userinfo->gold;
        const size_t runes = user.runeInfo->size();
        player.touch("PartySetupPanel/SetOut");
        player.arrive();
        if (&way == &kinds.front().way) player.touch("Speed"); // the chosen speed is kept for the next battles
        const EnterBattleInfo& battle = *UtilFunctions::GetBattleInfo();
        EXPECT_EQ(battle.world, world);
        EXPECT_EQ(battle.difficult, difficulty);
        const auto stage = GameDataTable::Instance().GetStageRewardInfo(world, battle.Act, battle.Stage, difficulty);
        // Three of the kinds cost tickets instead of keys.
        const int price = world == SOUL || world == GOLDENCAT || world == ADVENT ? 0 : stage.cost;
        EXPECT_NEAR(user.userinfo->dungeonCost, keys - price, 1); // a key may have refilled meanwhile
        player.fight();
        const bool isWon = ResultScript::Current->BattleResultSceneWin->isActive();
        if (isWon) EXPECT_GE(user.userinfo->gold, gold + stage.gold);
        if (isWon && world == GUERILLA) EXPECT_GT(user.runeInfo->size(), runes); // a first victory brings a rune
        player.goHome();
        EXPECT_NE(WorldMapScript::currentMenu, ECurrentMenu::Town) << "the map or list does not open again";
        player.returnToTown();
        EXPECT_EQ(log.count(LogKind::Error) + log.count(LogKind::Exception), 0);
        if (HasFailure()) return;
    }
}

} // namespace game
