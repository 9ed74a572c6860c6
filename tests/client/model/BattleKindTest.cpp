#include "client/model/BattleKind.h"

#include <gtest/gtest.h>

#include "client/model/DungeonRules.h"
#include "tests/client/emulation/Emulation.h"

namespace game {
namespace {

// A new kind of battle, as a feature would declare it in its own source file.
const WORLD_TYPE MINE = addMember<WORLD_TYPE>("TEST_MINE");
const PARTY_TYPE MINE_PARTY = addMember<PARTY_TYPE>("TEST_MINE");
const ECurrentMenu MINE_MENU = addMember<ECurrentMenu>("TestMine");
UserDataManager::ActInfos mines;
const BattleKinds kinds({{.world = MINE,
                          .party = MINE_PARTY,
                          .menu = MINE_MENU,
                          .price = &EntryPrice::AdventKey,
                          .progress = [](UserDataManager&) { return &mines; }}});

TEST(BattleKind, IsAddedByAFeature) {
    Emulation device;
    EXPECT_EQ(partyTypeOf(toEnum<WORLD_TYPE>("TEST_MINE"), 1), MINE_PARTY);
    EXPECT_EQ(device.player.GetActInfos(MINE), &mines);
    LobbyMenu::current = ECurrentMenu::Town;
    LobbyMenu::SetWorldMapForDungeon(MINE);
    EXPECT_EQ(LobbyMenu::current, MINE_MENU);
    LobbyMenu::SetWorldMapForDungeon(WORLD_TYPE::ARENATWO); // has no menu, so the current one stays
    EXPECT_EQ(LobbyMenu::current, MINE_MENU);
    LobbyMenu::current = ECurrentMenu::Town;
    EXPECT_THROW(BattleKinds({{.world = MINE}}), ArgumentError);
}

TEST(BattleKind, HasARowForEachWorld) {
    for (WORLD_TYPE world : enumValues<WORLD_TYPE>()) {
        EXPECT_EQ(kindOf(world).world, world) << enumText(world);
        EXPECT_NE(partyTypeOf(world, 1), PARTY_TYPE::NONE) << enumText(world);
    }
    EXPECT_EQ(partyTypeOf(WORLD_TYPE::WORLDBOSS, 2), PARTY_TYPE::WORLDBOSS_WATER);
}

} // namespace
} // namespace game
