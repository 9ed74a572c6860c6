#include "tests/client/journey/Explorer.h"

namespace game {
namespace {

struct GearExplorerTest : testing::Test {
    Journey player;
    Explorer explorer;

    GearExplorerTest() {
        for (const char* elsewhere : {"Head/Back", "Bar/Top", "Buttons/Book", "QuestCompletePanel/Box/Take"})
            explorer.skipped.push_back(elsewhere);
        explorer.silent = {"Runes/Worn",                 // the chosen place
                           "SoulShop/Shelves/Row",       // what waits for its week
                           "SoulShop/Guests/Window/By"}; // a hero in two lists
    }
    ~GearExplorerTest() override {
        for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
    }
};

TEST_F(GearExplorerTest, FindsAnAnswerBehindEachButtonOfTheGear) {
    player.touch("Bottom/Heroes");
    player.touch("Menu/Gear");
    explorer.skipped.push_back("NewInventory/Menu/");
    explorer.explore();
    for (const char* part : {"Improving", "Changing", "Grinding", "Sale", "Runes"})
        EXPECT_TRUE(explorer.hasPressed(part)) << part << " has not been found";
}

TEST_F(GearExplorerTest, FindsAnAnswerBehindEachButtonOfTheWorkshop) {
    UtilFunctions::GetWorldMapScript()->object().send("OpenCraft");
    explorer.explore();
    for (const char* part : {"Refine", "Make", "Extract", "SoulShop"})
        EXPECT_TRUE(explorer.hasPressed(part)) << part << " has not been found";
}

} // namespace
} // namespace game
