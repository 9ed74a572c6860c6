// Tests of the arena, without a server.
#include "client/arena/ArenaDefenceScript.h"
#include "client/arena/ArenaOpponentDefenceDeckInfo.h"
#include "client/arena/ArenaOpponentUserSlot.h"
#include "client/arena/ArenaResultScript.h"
#include "client/arena/ArenaScript.h"
#include "client/arena/ArenaTwo.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/UserInfo.h"
#include "engine/widgets/Localization.h"
#include "tests/client/journey/Journey.h"

namespace game {
namespace {

using enum ARENA_BATTLE_STATUS;

struct ArenaJourney : testing::Test {
    Journey player;
    LogCapture log;
    UserDataManager& user = *UserDataManager::Instance;

    ArenaJourney() {
        ArenaScript::toggleIndex = 1; // opens the list of opponents, whichever tab the previous test has left open
        player.save(PARTY_TYPE::ARENA_OFFENSE);
        player.returnToTown();
        player.touch("Dungeons");
        player.touch("Arena");
        EXPECT_TRUE(player.until([&] { return player.shown("Challenge"); }));
    }
    ~ArenaJourney() override { EXPECT_EQ(log.count(LogKind::Error) + log.count(LogKind::Exception), 0); }

    const ArenaInfomation& standing() const { return *user.arenaInfomation; }

    void setOut() {
        player.touch("PartySetupPanel/SetOut");
        player.arrive();
    }
    // Reduces the health of the losing side to 1, and waits for the result.
    void fight(bool isWon) {
        ASSERT_TRUE(player.until([&] {
            const Battle* battle = Battle::Current();
            for (auto& object : isWon ? battle->Monsters() : battle->Players())
                if (const auto* unit = unitOf(object.get()))
                    unit->characterInfo->HP = std::min(unit->characterInfo->HP, 1);
            return player.shown("ArenaResult");
        }));
    }
};

TEST_F(ArenaJourney, ChoosesByTheDeckWinsAStreakAndClimbs) {
    const int tickets = user.userinfo->arenaCost;
    player.touch("Look"); // shows the party of the first opponent
    ASSERT_TRUE(player.until([&] { return player.shown("ArenaDeck"); }));
    const auto& deck = *player.shown("ArenaDeck")->component<ArenaOpponentDefenceDeckInfo>();
    ASSERT_TRUE(player.until([&] { return deck.goBattleBtn->isActive(); }));
    std::vector<int64_t> shown;
    for (auto& card : deck.heroSlots) shown.push_back(card->currentInfo->id);
    player.touch("ArenaDeck/Fight");
    user.userinfo->arenaCost = 0;
    user.userinfo->arenaUpdateTS = UserDataManager::Now();
    player.touch("PartySetupPanel/SetOut");
    player.touch("MessagePopup/Quit"); // closes the notice about too few tickets
    user.userinfo->arenaCost = tickets;
    setOut();
    EXPECT_EQ(user.userinfo->arenaCost, tickets - 1);
    const auto& defenders = UtilFunctions::GetBattleInfo()->arenaOpponentHeroes;
    for (size_t i = 0; i < shown.size(); i++) EXPECT_EQ(defenders.at(i)->id, shown[i]);
    fight(true);
    const auto& result = *player.shown("ArenaResult")->component<ArenaResultScript>();
    EXPECT_EQ(result.enemyTeamInfo.userNickName->text, UtilFunctions::GetBattleInfo()->arenaOpponentName);
    const auto score = [](std::string text) {
        std::erase(text, ',');
        return toInt(text.substr(0, text.find('(')));
    };
    EXPECT_GT(score(result.myTeamInfo.curScore->text), score(result.myTeamInfo.prevScore->text));

    const ARENA_TIER tier = standing().grade;
    ASSERT_LT(tier, ARENA_TIER::TITANIUM);
    // Each of these fights begins from the result screen of the previous one.
    for (int fights = 1; fights < 10 && standing().grade == tier; fights++) {
        player.touch("ArenaResult/Next");
        player.touch("League/Challenge");
        if (HasFailure()) return;
        setOut();
        fight(true);
        user.userinfo->arenaCost = 10;
        const auto request = user.start(user.arena().GetArenaInfo({}));
        player.until([&] { return !request.isRunning(); });
    }
    EXPECT_GT(standing().victories, 10);
    player.touch("ArenaResult/Exit");
    for (int rewards = 0; rewards < 2; rewards++) { // one reward for the last season, one for a higher tier
        player.touch("Own/Reward");
        player.touch("RewardPopup/Ok");
    }
}

TEST_F(ArenaJourney, LosesAFightThatIsGivenUp) {
    const int lost = standing().lose, score = standing().score;
    player.touch("Challenge");
    setOut();
    ASSERT_TRUE(player.until([] { return Battle::Current()->IsPlaying(); }));
    player.touch("Pause");
    player.touch("GiveUp");
    player.touch("MessagePopup/Quit");
    ASSERT_TRUE(player.until([&] { return player.shown("Again"); })); // the arena's list offers another try
    EXPECT_EQ(standing().lose, lost + 1);
    EXPECT_LT(standing().score, score);
}

// The list of opponents opens where the player has left it, so that the next opponent is in sight.
TEST_F(ArenaJourney, FindsTheListWhereItWasLeft) {
    const auto row = [&](size_t index) -> Object& { return *findAny<ArenaScript>()->OpponentList.at(index); };
    const auto heightOf = [](Object& row) { return Touches::screenRect(*row.below<Area>()).centre().y; };
    Input::feedPointer(Touches::screenRect(*row(1).below<Area>()).centre());
    Input::feedWheel(-3);
    World::run(60);
    size_t chosen = 9;
    while (chosen > 0 && !player.reaches(*row(chosen).find("Fight"))) chosen--;
    ASSERT_GT(chosen, 3u);
    const float before = heightOf(row(chosen));
    tap(*row(chosen).find("Fight"));
    setOut();
    fight(false);
    player.touch("ArenaResult/Exit");
    ASSERT_TRUE(player.until([&] { return findAny<ArenaScript>() && player.shown("Again"); }));
    World::run(60);
    EXPECT_NEAR(heightOf(row(chosen)), before, 3);
    EXPECT_TRUE(row(chosen).find("Challenge")->isActive());
}

TEST_F(ArenaJourney, ReadsWhoCameAndTakesRevenge) {
    player.touch("Attacks");
    player.touch("Revenge");
    setOut();
    fight(false);
    player.touch("ArenaResult/Exit");
    ASSERT_TRUE(player.until([&] { return player.shown("Avenged"); }));
}

// Only developers can open the second arena.
TEST_F(ArenaJourney, FightsInTheSecondArenaAgainAndAgain) {
    player.returnToTown();
    player.save(PARTY_TYPE::ARENATWO);
    user.start(UtilFunctions::BattleProcess(player.party()));
    player.arrive();
    fight(true);
    player.touch("ArenaResult/Repeat");
    setOut();
    EXPECT_EQ(UtilFunctions::GetBattleInfo()->world, WORLD_TYPE::ARENATWO);
}

// The scores against the world boss are reset on Mondays and Thursdays, so the tests begin on a Tuesday.
struct Tuesday {
    Tuesday() { DateTime::setClock(DateTime(2026, 12, 29, 12)); }
    ~Tuesday() { DateTime::setClock({}); }
};
struct ArenaDays : Tuesday, ArenaJourney {
    void meetTheBoss() {
        TellLobby("OpenWorldBoss");
        player.touch("WorldBoss/Enter");
        player.touch("EnterGamePanel/Enter");
        player.touch("SetOutForBoss"); // the game has already proposed heroes
        player.arrive();
        ASSERT_TRUE(player.until([] { return Battle::Current()->accumulationDamage > 0; }));
        player.touch("Pause");
        player.touch("GiveUp");
        player.touch("MessagePopup/Quit");
        player.touch("BossResult/Exit"); // a player who gives up still gets a result
        ASSERT_TRUE(player.until([&] { return player.shown("WorldBoss") && player.shown("Tries"); }));
    }
};

// The arena's screen stays open for three days, and the player fights on each of them.
TEST_F(ArenaDays, GoOnWhileTheArenaLiesOpen) {
    int64_t score = 0;
    for (int day = 1; day <= 3; day++) {
        SCOPED_TRACE(day);
        Journey::wait(24);
        ASSERT_TRUE(player.until([&] { return standing().RemainTime() > TimeSpan(); })) << "no new opponents";
        const int won = standing().win;
        player.touch("Arena/Challenge");
        setOut();
        fight(true);
        player.touch("ArenaResult/Exit");
        ASSERT_TRUE(player.until([&] { return player.shown("Challenge"); }));
        EXPECT_EQ(standing().win, won + 1);

        player.returnToTown();
        meetTheBoss();
        if (HasFailure()) return;
        const WorldBossInfo boss = *user.WORLD_BOSS_INFO();
        EXPECT_EQ(boss.EnterCount, 1);
        if (day == 2) { // Thursday: the scores have been reset
            EXPECT_LT(boss.MyScore, score);
            player.touch("WorldBoss/Reward");
            player.touch("MessagePopup/Quit");
        } else {
            EXPECT_GT(boss.MyScore, score);
        }
        score = boss.MyScore;
        player.returnToTown();
        player.touch("Dungeons");
        player.touch("Arena");
        ASSERT_TRUE(player.until([&] { return player.shown("Challenge"); }));
    }
}

} // namespace
} // namespace game
