// Players between the first stages and the end of the game: half of it is still locked, and much has been seen once.
#include "client/records/NewItemInformation.h"
#include "tests/client/emulation/NewAccount.h"
#include "tests/client/journey/Expedition.h"
#include "tests/client/midway/Midway.h"

namespace game {
namespace {

struct Midway : NewAccount, Expedition, testing::WithParamInterface<int> {
    Midway() : Expedition(wonUntil(GetParam())) {
        explorer.silent.push_back("_Place");          // what fits there is listed already
        explorer.silent.push_back("Runes/Sheet/List"); // the only rune, which is chosen
        explorer.silent.push_back("WorldUI/Touch"); // the gate to hell, while its list stays open
    }
};
INSTANTIATE_TEST_SUITE_P(After, Midway, testing::Values(10105, 10204, 10308, 20308));

TEST_P(Midway, FindsAnAnswerBehindEachButton) {
    explorer.leave(); // what has just been reached lies over the town
    explorer.explore();
    for (const char* panel : {"WorldUI", "PartySetupPanel", "Equipment", "Craft", "CrystalShopPanel"})
        EXPECT_TRUE(explorer.hasPressed(panel)) << panel << " has not been found";
}

// "Light work" or not: a thing that nobody wears is of use in no fight.
TEST(HalfWay, TheSheetOfAnEasyStageLeadsToAFindAndBack) {
    const NewAccount isNew;
    Journey player(wonUntil(10106));
    auto& items = *UserDataManager::Instance->newItemInfo;
    for (auto type : {ITEM_TYPE::PLATE, ITEM_TYPE::EARRING}) {
        const auto find = UserDataManagerStandalone::CreateItemNew(ITEM_SET::SetHP, type, ITEM_GRADE::MAGIC, 2, 1);
        items.set(find->id, find);
    }
    player.touch("Bottom/SetOut");
    player.choose(WORLD_TYPE::DUNGEON, 1, 6);
    player.touch("EnterGamePanel/Improve");
    EXPECT_TRUE(player.until([] { return Journey::shown("Equipment") != nullptr; }));
    player.touch("NewInventory/Back");
    EXPECT_TRUE(player.until([] { return Journey::shown("WorldUI") != nullptr; }));
}

} // namespace
} // namespace game
