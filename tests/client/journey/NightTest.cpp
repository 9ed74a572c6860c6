// The game stays open for a night, on each screen. In the morning there are other quests, other dungeons are open, and
// the server may have ended the session.
#include "client/lobby/LobbyWay.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/UserInfo.h"
#include "tests/client/journey/Explorer.h"

namespace game {
namespace {

struct Night : testing::Test {
    Journey player;
    Explorer explorer;
    Random whims{1};

    ~Night() override {
        for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
        DateTime::setClock({});
    }

    static void sleep() { Journey::wait(24); }
    void foundGuild() {
        UserDataManager& user = *UserDataManager::Instance;
        const auto founding = user.start(user.guild().CreateGuild("Bakers", true));
        EXPECT_TRUE(player.until([&] { return !founding.isRunning(); }));
    }
};

TEST_F(Night, PassesInEachPlace) {
    foundGuild();
    sleep(); // in the town
    for (auto& place : Explorer::ways()) {
        explorer.leave();
        TellLobby(Name(place));
        World::run(60);
        sleep();
        explorer.wander(8, whims);
    }
    explorer.leave();
}

TEST_F(Night, PassesInABattleAndAtItsResult) {
    player.choose(WORLD_TYPE::DUNGEON, 3, 6);
    player.setOut();
    EXPECT_TRUE(player.until([] { return Battle::Current()->IsPlaying(); }));
    player.touch("Pause");
    sleep();
    player.touch("Resume");
    player.fight();
    sleep();
    player.goHome();
}

// Loads the title over an open screen, as the game does when the server has ended the session.
TEST_F(Night, EndsTheSessionInEachPlace) {
    for (auto& place : Explorer::ways()) {
        TellLobby(Name(place));
        World::run(whims.range(1, 90)); // the screen may still be opening
        loadScene("Title");
        EXPECT_TRUE(player.until([] { return Journey::shown("Touch"); })) << place;
        explorer.leave();
    }
}

} // namespace
} // namespace game
