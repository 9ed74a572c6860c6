// Checks that series of battles, summons and visits to screens do not need more and more memory.
#include <malloc.h>

#include "client/lobby/LobbyWay.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "tests/client/journey/Explorer.h"

namespace game {
namespace {

struct LongPlay : testing::Test {
    Journey player;

    static double usedMegabytes() { return static_cast<double>(mallinfo2().uordblks) / 1e6; }

    // Removes what the player has won meanwhile, since it would need memory, too.
    template <class Things>
    static void shrink(Things& things, size_t size) {
        while (things.size() > size) things.remove(std::prev(things.end())->first);
    }

    static void leave() {
        Explorer explorer; // a lasting explorer would keep the whole log in memory
        explorer.leave();
        for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
    }

    void fightInASeries() {
        UserDataManager::Instance->userinfo->dungeonCost = 100;
        player.choose(WORLD_TYPE::DUNGEON, 1, 1);
        player.openParty();
        player.touch("PartySetupPanel/Repeat");
        if (Toggle* stops = findObject("Stop_HeroMaxLevel")->component<Toggle>(); stops->isOn()) tap(stops->object());
        player.touch("Series/Go");
        player.touch("MessagePopup/Quit");
        for (int battle = 0; battle < 3 && !HasFailure(); battle++) player.arrive();
        player.touch("AutoStop/StopButton");
        player.fight();
        player.goHome();
    }
    void summon() {
        UserDataManager& user = *UserDataManager::Instance;
        user.userinfo->cash = 10000;
        user.userinfo->MileagePoint = 0;
        user.userinfo->heroSlotBuyCount = 100;
        const size_t heroes = user.charInfo->size();
        TellLobby("OpenSummonHero");
        player.touch("Rare/Eleven");
        player.touch("MessagePopup/Quit"); // the button that confirms
        EXPECT_TRUE(player.until([&] { return user.charInfo->size() > heroes; }));
        leave();
    }
    void visitEachPlace() {
        for (const char* way : {"OpenItemInventory", "OpenStore", "OpenArena", "OpenGuild", "OpenCraft", "OpenHeroMix",
                                "OpenTowerOfExam", "OpenQuest"}) {
            TellLobby(std::string(way));
            World::run(60);
            leave();
        }
    }
};

// MINUTES=60 plays for an hour of game time, and prints the used memory after each round.
TEST_F(LongPlay, NeedsNoMoreMemoryThanInTheBeginning) {
    const char* wanted = std::getenv("MINUTES");
    const double end = gameTime() + 60 * (wanted ? std::atof(wanted) : 0);
    double before = 0;
    UserDataManager& user = *UserDataManager::Instance;
    const size_t heroes = user.charInfo->size(), items = user.newItemInfo->size(), runes = user.runeInfo->size();
    for (int round = 1; (round <= 6 || gameTime() < end) && !HasFailure(); round++) {
        fightInASeries();
        summon();
        visitEachPlace();
        shrink(*user.charInfo, heroes);
        shrink(*user.newItemInfo, items);
        shrink(*user.runeInfo, runes);
        // Takes the baseline late, when everything that stays in memory has been loaded.
        if (round == 4 || gameTime() < end / 2) before = usedMegabytes();
        if (wanted) std::printf("%.1f minutes: %.2f MB\n", gameTime() / 60, usedMegabytes());
    }
    EXPECT_LT(usedMegabytes() - before, 1);
}

} // namespace
} // namespace game
