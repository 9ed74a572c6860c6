#include "client/model/requests/GuildRequests.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "tests/client/journey/Expedition.h"

namespace game {
namespace {

using ExplorerTest = Expedition;

TEST_F(ExplorerTest, FindsAnAnswerBehindEachButtonOfTheLobby) {
    explorer.explore();
    for (const char* panel :
         {"MyInfoPanel",    "OptionPanel",     "ShopSubMenu",  "WorldUI",    "ChapterMission", "WorldDropInfo",
          "EnterGamePanel", "PartySetupPanel", "PropDungeon",  "HeroAdvent", "GoldenCat",      "TowerOfExam_r/Ranking",
          "Culvert",        "Guild",           "Camera/Arena", "Honours",    "Store",          "CostumeShop",
          "Craft",          "UserForum"})
        EXPECT_TRUE(explorer.hasPressed(panel)) << panel << " has not been found";
}

TEST_F(ExplorerTest, FindsAnAnswerBehindEachButtonForBeginners) {
    UserDataManager& user = *UserDataManager::Instance;
    const std::string first = UserDataManager::GetActKey(WORLD_TYPE::DUNGEON, 1, DUNGEON_DIFFICULTY::EASY);
    for (auto& [key, act] : *user.GetActInfos(WORLD_TYPE::DUNGEON))
        for (int stage = 1; stage <= 8; stage++)
            if (key != first || stage > 1) act->stageInfos.remove(std::to_string(stage));
    user.GetStageInfo(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY)->clear = false;
    user.userinfo->level = 1;
    UtilFunctions::GetWorldMapScript()->ReturnMap();
    explorer.explore();
}

TEST_F(ExplorerTest, FindsAnAnswerBehindEachButtonOfAnotherTown) {
    player.visit(5);
    explorer.explore();
}

TEST_F(ExplorerTest, FindsAnAnswerBehindEachButtonOfTheHellDungeons) {
    explorer.silent.push_back("WorldUI/Touch"); // a touch of the map does nothing while the list of stages is open
    for (const char* elsewhere :
         {"Player/Visit", "Bar/Top", "Buttons/Book", "WorldUI/Mission", "QuestCompletePanel/Box/Take"})
        explorer.skipped.push_back(elsewhere);
    player.touch("SetOut");
    player.touch("Choice_Hell");
    explorer.explore();
    EXPECT_TRUE(explorer.hasPressed("HellDungeon/Sheet/List") && explorer.hasPressed("PartySetupPanel"));
}

TEST_F(ExplorerTest, FindsAnAnswerBehindEachButtonOfTheHeroes) {
    for (const char* elsewhere : {"Head/Back", "Buttons/Book", "Bar/Top", "Menu/Gear", "QuestCompletePanel/Box/Take"})
        explorer.skipped.push_back(elsewhere);
    player.touch("Bottom/Heroes");
    explorer.explore();
    EXPECT_TRUE(explorer.hasPressed("Wardrobe") && explorer.hasPressed("Beyond/Transcend"));
    player.touch("NewInventory/Head/Back");
    player.returnToTown();
    UtilFunctions::GetWorldMapScript()->object().send("OpenHeroMix");
    explorer.explore();
    EXPECT_TRUE(explorer.hasPressed("HeroMix/Mix"));
}

TEST_F(ExplorerTest, FindsAnAnswerBehindEachButtonOfTheGuild) {
    UserDataManager& user = *UserDataManager::Instance;
    const auto founding = user.start(user.guild().CreateGuild("Bakers", false));
    ASSERT_TRUE(player.until([&] { return !founding.isRunning(); }));
    player.wait(1); // until other players ask to join
    for (const char* elsewhere : {"Guild/Head/Back", "Bar/Top", "/Member/", "RaidSign", "WarSign", "Visit"})
        explorer.skipped.push_back(elsewhere);
    player.touch("Bottom/Guild");
    explorer.explore();
    for (const char* part :
         {"Book/Sign", "EmblemRows", "LetIn", "ToBlessings", "ChronicleTab", "GuildForum/Pin", "Purchase/Take"})
        EXPECT_TRUE(explorer.hasPressed(part)) << part << " has not been found";
}

TEST_F(ExplorerTest, FindsAnAnswerBehindEachButtonOfABattleAndItsResult) {
    // Between two waves, these buttons do nothing.
    for (const char* rests : {"Menus/Pause", "SkillPanel/"}) explorer.silent.push_back(rests);
    player.choose(WORLD_TYPE::DUNGEON, 3, 6); // this battle lasts long enough to press everything
    player.setOut();
    player.touch("Speed");
    explorer.explore();
    player.fight();
    for (const char* leaves : {"Map", "Inventory", "Town", "Previous", "Again", "Next"})
        explorer.skipped.push_back("Result/" + std::string(leaves));
    explorer.explore();
}

TEST_F(ExplorerTest, FindsAnAnswerBehindEachButtonOfTheArena) {
    for (const char* elsewhere : {"Arena/Head/Back", "Leaders/Hall", "Bar/Top", "Visit"})
        explorer.skipped.push_back(elsewhere);
    player.returnToTown();
    player.touch("Dungeons");
    player.touch("Arena");
    ASSERT_TRUE(player.until([] { return Journey::shown("Challenge"); }));
    explorer.explore();
    EXPECT_TRUE(explorer.hasPressed("ArenaDeck") && explorer.hasPressed("Prizes"));
}

} // namespace
} // namespace game
