#include "client/records/FriendInformation.h"
#include "tests/client/journey/Journey.h"

namespace game {
namespace {

struct LobbyTest : testing::Test {
    Journey journey;
    UserDataManager& player = *UserDataManager::Instance;

    static WorldMapScript& hub() { return *UtilFunctions::GetWorldMapScript(); }
    static void waitForLobby() {
        EXPECT_TRUE(Journey::until([] {
            const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
            return lobby && lobby->IsReady() && !Journey::shown("Loading_PageDoor");
        }));
    }
};

TEST_F(LobbyTest, ReturnsFromAVisitWithAllThatThePlayerOwns) {
    auto belongings = [&] {
        std::vector<int64_t> ids;
        for (auto& [id, hero] : *player.charInfo) ids.push_back(id);
        for (auto& [id, item] : *player.newItemInfo) ids.push_back(id);
        for (auto& [id, rune] : *player.runeInfo) ids.push_back(id);
        for (int slot = 0; slot < 4; slot++) ids.push_back(player.GetParty(PARTY_TYPE::DUNGEON)->Get(slot));
        return ids;
    };
    const auto before = belongings();
    for (int64_t friendId : {5, 6}) { // from one to the next
        hub().OpenOtherUser(friendId);
        ASSERT_TRUE(journey.until(
            [&] { return WorldMapScript::visitOtherUserFI && WorldMapScript::visitOtherUserFI->pzguid == friendId; }));
        World::run(30);
        waitForLobby();
        EXPECT_NE(belongings(), before);
    }
    hub().CloseOtherUser();
    ASSERT_TRUE(journey.until([] { return !WorldMapScript::bVisitOtherUserMode; }));
    World::run(30);
    waitForLobby();
    EXPECT_EQ(belongings(), before);
}

TEST_F(LobbyTest, LeavesTheTownHiddenWhenAnotherViewIsOpenedWhileItLoads) {
    hub().InitializeThemeAndParty = false;
    hub().HideMap();
    hub().ReturnMap();
    EXPECT_TRUE(hub().bLoadingTheme);
    hub().ShowWorldMap();
    World::run(60);
    waitForLobby();
    EXPECT_TRUE(journey.shown("World"));
    EXPECT_FALSE(hub().TownMap->isShown());
}

} // namespace
} // namespace game
