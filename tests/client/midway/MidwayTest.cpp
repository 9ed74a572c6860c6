// Players between the first stages and the end of the game: many features are still locked, and many messages that
// appear only once have already been shown.
#include "client/records/NewItemInformation.h"
#include "tests/client/emulation/NewAccount.h"
#include "tests/client/journey/Expedition.h"
#include "tests/client/midway/Midway.h"

namespace game {
namespace {

struct Midway : NewAccount, Expedition, testing::WithParamInterface<int> {
    Midway() : Expedition(wonUntil(GetParam())) {
        // These buttons may do nothing, since they lead to what is shown already.
        explorer.silent.push_back("_Place"); // an empty equipment slot; the items that fit into it are listed already
        explorer.silent.push_back("Runes/Sheet/List"); // the player's only rune, which is selected already
        explorer.silent.push_back("WorldUI/Touch"); // the icon of the hell dungeon, whose list is open already
    }
};
INSTANTIATE_TEST_SUITE_P(After, Midway, testing::Values(10105, 10204, 10308, 20308));

TEST_P(Midway, FindsAnAnswerBehindEachButton) {
    explorer.leave(); // closes what covers the town, such as messages about new features
    explorer.explore();
    for (const char* panel : {"WorldUI", "PartySetupPanel", "Equipment", "Craft", "CrystalShopPanel"})
        EXPECT_TRUE(explorer.hasPressed(panel)) << panel << " has not been found";
}

// If unused equipment would help, the panel of a stage must show a button for it, even before an easy battle.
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
