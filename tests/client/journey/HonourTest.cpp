// Tests fights against the world boss and in the hall of honour, and the screens that lead there and back.
#include "client/arena/HallOfArenaScript.h"
#include "client/arena/WorldBossResultScript.h"
#include "client/battle/PlayerController.h"
#include "client/data/UtilRewards.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/UserInfo.h"
#include "engine/widgets/Localization.h"
#include "tests/client/journey/Explorer.h"

namespace game {

// Goes from the town to the loading screen of a fight against the world boss.
static void challengeWorldBoss(Journey& player) {
    UserDataManager& user = *UserDataManager::Instance;
    std::vector<int64_t> ids;
    std::set<int> kinds;
    // Takes at most six heroes, each of a different kind. The kind is vnum / 100, so 80100 and
    // 80102 both give 801 and only the first joins. The insertion stands last, so that a hero
    // without SKILL_INFO does not use up his kind.
    for (auto& [id, hero] : *user.charInfo)
        if (ids.size() < 6 && hero->SKILL_INFO() && kinds.insert(hero->vnum / 100).second) ids.push_back(id);
    const auto request =
        user.start(user.parties().SetParty(UtilFunctions::GetWorldBossPartyType(1), 0, make<Party>(0, ids)));
    // The party must be stored before the screens below are opened, and the request is awaited by
    // running frames.
    ASSERT_TRUE(player.until([&] { return !request.isRunning(); }));

    player.touch("Middle/Boss");
    player.touch("WorldBoss/Enter");
    player.touch("EnterGamePanel/Enter");
    player.touch("SetOutForBoss");
    player.touch("MessagePopup/Quit"); // agrees to leave slots of the other parties empty
}

TEST(WorldBossJourney, AFightCountsAndLeadsBackToHim) {
    Journey player;
    const UserDataManager& user = *UserDataManager::Instance;
    challengeWorldBoss(player);
    // The helper stops while the fight is still loading. This matters because arrive() notes the
    // current battle when called, and waits for a different one.
    player.arrive();
    // Read before the result, because the end of the test compares the growth of the score and not
    // its total.
    const int64_t before = user.WORLD_BOSS_INFO()->MyScore;
    ASSERT_EQ(Battle::World(), WORLD_TYPE::WORLDBOSS);
    // Gives the heroes time to deal damage, which must be above 0 below.
    World::run(600);
    for (auto& hero : Battle::Current()->Players()) // otherwise the fight would last ten minutes
        if (auto* unit = unitOf(hero.get())) unit->characterInfo->HP = 1;
    // until() gives up after 180 * 60 frames, three minutes of game time, so a fight of full
    // length would fail here.
    ASSERT_TRUE(player.until([&] { return player.shown("BossResult"); }));
    player.touch("BossResult/Heroes"); // while the result still counts up its numbers
    player.touch("NewInventory/Back");
    player.touch("Owned/Money");
    player.touch("CrystalShopPanel/Back");
    World::run(120);
    const auto& result = *player.shown("BossResult")->component<WorldBossResultScript>();
    EXPECT_EQ(result.HeroSlots.size(), 6u);
    // Copied now, since `result` refers to a component of the panel that the next touch leaves.
    const auto damage = result.worldbossDamage;
    EXPECT_GT(damage, 0);
    player.touch("BossResult/Exit");
    // Succeeds only once the boss's screen takes touches again, so it also checks the way back.
    player.touch("WorldBoss/Rankings");
    EXPECT_EQ(user.WORLD_BOSS_INFO()->MyScore, before + damage);
    EXPECT_EQ(user.WORLD_BOSS_INFO()->EnterCount, 1);
}

TEST(WorldBossJourney, ARefusedEntryLeadsBackToHimAndTellsWhy) {
    Journey player;
    UserDataManager& user = *UserDataManager::Instance;
    challengeWorldBoss(player);
    ASSERT_TRUE(player.until([&] { return player.shown("Loading_PageDoor"); }));
    // Both entries must be counted before the game makes its own, which is then refused. The count
    // of 2 at the end shows that the refused one is not added.
    for (int entry = 0; entry < 2; entry++) { // as if the player fought on another device meanwhile
        const auto request = user.start(user.arena().EnterCheckWorldBoss(1));
        ASSERT_TRUE(player.until([&] { return !request.isRunning(); }));
    }
    ASSERT_TRUE(player.until([&] { return player.shown("MessagePopup"); }));
    EXPECT_EQ(player.shown("MessagePopup")->below<Label>()->text,
              localized("Text_WorldBoss_Retry", localized("Text_WorldBoss_EnterFail")));
    player.touch("MessagePopup/Quit");
    EXPECT_TRUE(player.shown("WorldBoss"));
    EXPECT_EQ(user.WORLD_BOSS_INFO()->EnterCount, 2);
    player.touch("WorldBoss/Rankings");
}

TEST(WorldBossJourney, EachButtonOfHisScreensHasAnAnswer) {
    Journey player;
    Explorer explorer;
    // These buttons lead away from the screens under test; the last one opens the pop-up for
    // setting out.
    for (const char* elsewhere : {"Head/Back", "Bar/Top", "WorldBoss/Enter"}) explorer.skipped.push_back(elsewhere);
    explorer.silent = {"Deck/Hero"}; // the slots of an empty party do nothing
    player.touch("Middle/Boss");
    World::run(120);
    explorer.explore();
    // Without this, an exploration that pressed hardly anything would pass with an empty list of
    // faults.
    for (const char* panel : {"Ranking", "Deck", "Help_WORLDBOSS"}) EXPECT_TRUE(explorer.hasPressed(panel)) << panel;
    for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
}

TEST(HonourJourney, TheHallOfHonourIsAPlaceToWalkThroughAndToFightIn) {
    Journey player;
    player.touch("Dungeons");
    player.touch("Arena");
    player.touch("Arena/Hall");
    // Serves for the first arrival and for the return from the fight. The script must have
    // finished initializing, not merely exist.
    auto isThere = [&] {
        const Object* hall =
            currentScene() == "ArenaGlory" && !player.shown("Loading_PageDoor") ? findObject("Honours") : nullptr;
        return hall && hall->component<HallOfArenaScript>() && hall->component<HallOfArenaScript>()->bInitialized;
    };
    ASSERT_TRUE(player.until(isThere));
    // Looks the script up anew at each call and does not check for null, so call it only after
    // isThere has held.
    auto hall = [] { return findObject("Honours")->component<HallOfArenaScript>(); };
    // Each touch goes one spot further, to index 1, 2 and 3, and brings that spot to x = 0. Its
    // position counts only once the movement has ended.
    for (int entry = 1; entry < 4; entry++) {
        player.touch("Earlier");
        ASSERT_TRUE(player.until([&] { return hall()->bInitialized && !hall()->bMoving; }));
        EXPECT_EQ(hall()->CurSpotIdx, entry);
        EXPECT_NEAR(hall()->HeroSpots[static_cast<size_t>(entry)]->transform().position().x, 0, 0.01f);
    }
    EXPECT_EQ(hall()->Page, 1);
    // Not every week has a winner who can be challenged.
    for (int i = 0; i < 8 && !player.shown("Challenge"); i++) player.touch("Later");
    // If eight steps have not shown the button, this touch waits in vain and fails the test.
    player.touch("Challenge");
    player.chooseHeroes();
    player.touch("PartySetupPanel/SetOut");
    player.arrive();
    EXPECT_TRUE(HallOfArenaScript::BattleMode());
    player.fight();
    // fight() has already closed the notices over the result, so the button can be reached.
    player.touch("Leave");
    ASSERT_TRUE(player.until(isThere)) << "the fight does not lead back to the hall";
    EXPECT_FALSE(HallOfArenaScript::BattleMode());
    player.touch("Honours/Back");
    ASSERT_TRUE(player.until([&] { return player.shown("Arena"); }));
}

} // namespace game
