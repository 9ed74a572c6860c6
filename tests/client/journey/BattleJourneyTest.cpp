#include <malloc.h>

#include "client/battle_ui/AutoRepeatInfo.h"
#include "client/records/UserInfo.h"
#include "tests/client/journey/Journey.h"

using namespace game;

// Reports a growth after the third battle. By then everything that stays has been loaded.
class MemoryWatch {
public:
    void look(int battle) {
        const double now = static_cast<double>(mallinfo2().uordblks) / 1e6;
        if (battle == 3) before = now;
        if (battle > 3) EXPECT_LT(now - before, 2) << "megabytes more in battle " << battle;
    }

private:
    double before = 0;
};

TEST(Journey, LeadsFromStageToStage) {
    Journey player;
    MemoryWatch memory;
    const UserInfo& user = *UserDataManager::Instance->userinfo;
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    for (int battle = 1; battle <= 10 && !HasFailure(); battle++) {
        if (battle > 1) player.touch("Next");
        player.setOut();
        const int gold = user.gold;
        player.fight();
        EXPECT_EQ(ResultScript::Current->currentResultInfo->Stage, (battle - 1) % 8 + 1);
        EXPECT_GT(user.gold, gold);
        memory.look(battle);
    }
    player.goHome();
}

TEST(Journey, RepeatsABattleByItself) {
    Journey player;
    MemoryWatch memory;
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    player.touch("EnterGamePanel/Enter");
    player.touch("PartySetupPanel/Repeat");
    player.touch("Stop_HeroMaxLevel"); // not a reason to stop
    player.touch("Series/Go");
    player.touch("MessagePopup/Quit");
    for (int run = 1; run <= 10 && !HasFailure(); run++) {
        player.arrive();
        EXPECT_EQ(AutoRepeatInfo::PlayRepeatCount, run - 1);
        memory.look(run);
    }
    EXPECT_EQ(AutoRepeatInfo::PlayRepeatWin, 9);

    player.touch("AutoStop/StopButton");
    player.fight();
    EXPECT_EQ(PlayerPrefsScript::GetInt("AutoBattle"), 1);
    player.goHome();
}

TEST(Journey, CanSetOutAgainAfterARefusal) {
    Journey player;
    int& keys = UserDataManager::Instance->userinfo->dungeonCost;
    const int before = std::exchange(keys, 100);
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    player.touch("EnterGamePanel/Enter");
    player.touch("PartySetupPanel/SetOut");
    keys = 0; // the party screen has counted them already
    player.touch("MessagePopup/Quit");
    keys = std::max(before, 20);
    player.touch("PartySetupPanel/SetOut");
    player.arrive();
}
