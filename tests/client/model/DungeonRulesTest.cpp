#include <gtest/gtest.h>

#include "client/model/DungeonRules.h"
#include "client/model/requests/AccountRequests.h"
#include "engine/widgets/Localization.h"
#include "tests/client/emulation/Emulation.h"

namespace game {
namespace {

using enum WORLD_TYPE;

TEST(DungeonCosts, NameWhatIsMissing) {
    Emulation device;
    UserInfo& user = *device.player.userinfo;
    struct {
        WORLD_TYPE world;
        std::function<void()> spend;
        const char* key;
        PopupType box;
    } cases[] = {
        {DUNGEON, [&] { user.dungeonCost = 0; }, "Text_NotEnoughCost", PopupType::POPUP_OK},
        {GUERILLA, [&] { user.guerillaCost = 0; }, "Text_GuerillaReset_01", PopupType::POPUP_YESNO},
        {SOUL, [&] { user.soulDungeonCost = 0; }, "Text_Soul_Cash", PopupType::POPUP_YESNO},
        {ADVENT, [&] { user.adventCost = 0; }, "Text_NotEnoughAdvent", PopupType::POPUP_OK},
        {WORLDBOSS, [&] { device.player.myWorldBossCostCnt = 2; }, "Text_NotEnoughWorldBossCount", PopupType::POPUP_OK},
    };
    for (auto& [world, spend, key, box] : cases) {
        SCOPED_TRACE(key);
        user = UserInfo();
        user.dungeonCost = 100;
        std::string error = "old";
        PopupType type{};
        EXPECT_TRUE(UtilFunctions::CheckDungeonCost(world, 1, 1, DUNGEON_DIFFICULTY::EASY, error, type));
        EXPECT_EQ(error, "");
        spend();
        EXPECT_FALSE(UtilFunctions::CheckDungeonCost(world, 1, 1, DUNGEON_DIFFICULTY::EASY, error, type));
        EXPECT_EQ(error, localized(key));
        EXPECT_EQ(type, box);
    }
    std::string error;
    PopupType type{};
    EXPECT_FALSE(UtilFunctions::CheckDungeonCost(DUNGEON, 99, 1, DUNGEON_DIFFICULTY::EASY, error, type));
    EXPECT_TRUE(UtilFunctions::CheckDungeonCost(GUILDPRACTICE, 99, 1, DUNGEON_DIFFICULTY::EASY, error, type));
}

TEST(DungeonRules, SayWhatIsOpen) {
    Emulation device;
    std::string message;
    EXPECT_FALSE(UtilFunctions::CheckDungeonOpen(DUNGEON, 99, 1, DUNGEON_DIFFICULTY::EASY, message));
    EXPECT_EQ(message, "Text_Not_Found_StageInfo");
    EXPECT_FALSE(UtilFunctions::CheckDungeonOpen(PROP, 1, 1, DUNGEON_DIFFICULTY::EASY, message));
    EXPECT_EQ(message, localized("Text_Prop_Closed"));
    EXPECT_TRUE(UtilFunctions::CheckDungeonOpen(WORLDBOSS, 1, 1, DUNGEON_DIFFICULTY::EASY, message));
    EXPECT_FALSE(UtilFunctions::AvailAutoButton(DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY)); // stage 1-1 is not won yet
    EXPECT_EQ(UtilFunctions::CheckDungeonLevel(11), "");
    EXPECT_EQ(UtilFunctions::EnterCulvertProp(3), PROPERTY_TYPE::Fire);
    EXPECT_EQ(UtilFunctions::EnterCulvertProp(6), PROPERTY_TYPE::None);
}

// The player's data can be from the day before, so the server is asked before a stage is called closed.
TEST(DungeonRules, AskTheServerBeforeTheyRefuse) {
    using UtilFunctions::WhyClosed;
    using enum DUNGEON_DIFFICULTY;
    Emulation device;
    DateTime::setClock(DateTime(2027, 3, 7, 23)); // a Sunday, when the dungeons of all elements are open
    device.run(device.player.account().Login("", true, "", {}));
    for (WORLD_TYPE world : {DUNGEON, PROP, EXAM}) EXPECT_EQ(device.ask(WhyClosed(world, 1, 3, EASY)), "");
    EXPECT_EQ(device.ask(WhyClosed(PROP, 2, 1, EASY)), "");
    DateTime::advanceClock(TimeSpan::hours(2));
    EXPECT_EQ(device.ask(WhyClosed(DUNGEON, 1, 3, EASY)), "");
    EXPECT_EQ(device.ask(WhyClosed(PROP, 1, 3, EASY)), "");
    EXPECT_EQ(device.ask(WhyClosed(PROP, 2, 1, EASY)), localized("Text_Prop_Closed"));
    EXPECT_EQ(device.ask(WhyClosed(EXAM, 1, 1, EASY)), "");
    // A new tower has begun, in which the player has not reached stage 3.
    EXPECT_EQ(device.ask(WhyClosed(EXAM, 1, 3, EASY)), localized("Text_Tower_Not_Opened"));
    DateTime::setClock({});
}

} // namespace
} // namespace game
