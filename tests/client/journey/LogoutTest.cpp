#include "client/lobby/LobbyWay.h"
#include "tests/client/journey/Journey.h"

namespace game {

// Logs out as the settings do, and logs in again at the title.
static void logOutAndIn(const std::string& place) {
    SCOPED_TRACE(place);
    std::string complaints;
    const int receiver = log::addReceiver([&](const LogEntry& entry) {
        if (entry.kind != LogKind::Log && entry.kind != LogKind::Warning) complaints += entry.message + "\n";
    });
    UserDataManager& user = *UserDataManager::Instance;
    const size_t heroes = user.charInfo->size();
    user.ClearWorldInfo_Logout();
    EXPECT_TRUE(user.charInfo->empty());
    World::run(20); // as long as the title may take to load
    if (Object* battle = findObject("battleObject")) battle->send("SetLevelEnded");
    loadScene(1);
    EXPECT_TRUE(Journey::until([] { return currentScene() == "Title"; }));
    Journey::touch("Touch");
    EXPECT_TRUE(Journey::until(Journey::isInLobby));
    EXPECT_EQ(user.charInfo->size(), heroes);
    log::removeReceiver(receiver);
    EXPECT_EQ(complaints, "");
}

// After the logout, open screens still run for some frames, without the player's data. This must cause no errors.
TEST(Logout, LeavesEveryScreenAndTheBattle) {
    Journey player;
    int opened = 0;
    for (const LobbyWay* way : LobbyWay::all()) {
        if (!way->open.name || !*way->panel) continue;
        TellLobby(Name(std::string(way->open.name)));
        World::run(120);
        std::string panel = way->panel;
        panel = panel.substr(panel.rfind('/') + 1);
        if (Journey::shown(panel) || Journey::shown(panel + "(Clone)")) opened++;
        logOutAndIn(way->open.name);
    }
    EXPECT_GT(opened, 15);
    Journey::choose(WORLD_TYPE::DUNGEON, 1, 1);
    Journey::setOut();
    World::run(120);
    logOutAndIn("a battle");
}

} // namespace game
