#include <optional>

#include "client/records/NewItemInformation.h"
#include "tests/client/journey/Album.h"

namespace game {
namespace {

struct GearExplorerTest : testing::Test {
    Journey player;
    Explorer explorer;
    std::optional<Album> album;

    GearExplorerTest() {
        if (Album::isWanted()) album.emplace(explorer);
        for (const char* elsewhere : {"Head/Back", "Bar/Top", "Buttons/Book", "QuestCompletePanel/Box/Take"})
            explorer.skipped.push_back(elsewhere);
        explorer.silent = {"Stage/Touch",                // the hero may still cheer from the last touch
                           "Runes/Worn",                 // the slot that is chosen already
                           "SoulShop/Shelves/Row"};      // these goods are not on sale this week
    }
    ~GearExplorerTest() override {
        for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
    }
};

TEST_F(GearExplorerTest, FindsAnAnswerBehindEachButtonOfTheGear) {
    // Improving needs items below the highest level. Changing and grinding need items at the highest level.
    auto setLevels = [](int level) {
        for (auto& [id, item] : *UserDataManager::Instance->newItemInfo) item->level = level;
    };
    setLevels(5);
    player.touch("Bottom/Heroes");
    player.touch("Menu/Gear");
    player.touch("Things/Item");
    player.touch("Chosen/Improve");
    explorer.skipped.push_back("NewInventory/Menu/");
    {
        Explorer improving; // if `explorer` pressed these slots, it would leave out slots with the same names later
        improving.skipped = explorer.skipped;
        for (const char* leaves : {"Sorting/ByType", "Sorting/BySet", "Sorting/Stones", "Sorting/Selling"})
            improving.skipped.push_back(leaves);
        improving.silent = explorer.silent;
        if (album) album->follow(improving);
        improving.explore();
        EXPECT_TRUE(improving.hasPressed("Improving/Sheet/Row/Material1"));
        explorer.faults = improving.faults;
    }
    player.touch("Improving/Back");
    setLevels(10);
    player.touch("Menu/Information");
    player.touch("Menu/Gear");
    explorer.skipped.push_back("Equipment/Chosen/Keep"); // this button locks the item, which then can't be sold
    explorer.explore();
    for (const char* part : {"Changing", "Grinding", "Sale", "Runes"})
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
