#include "client/lobby/LobbyWay.h"
#include "client/model/Tutorial.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/NewItemInformation.h"
#include "client/settings/StoredKeys.h"
#include "client/story/WorldInfoScript.h"
#include "engine/widgets/Localization.h"
#include "tests/client/journey/Beginner.h"

using namespace game;

TEST(NewPlayer, IsLedThroughTheFirstHour) {
    Beginner player;
    const UserDataManager& user = *UserDataManager::Instance;
    const auto isIn = [](int stage) {
        const EnterBattleInfo* fight = Battle::BATTLE_INFO();
        return fight && fight->Act == 1 && fight->Stage == stage;
    };
    for (int stage = 1; stage <= 5; stage++) {
        player.guidedTouches = 0;
        ASSERT_TRUE(player.playUntil([&] { return isIn(stage); })) << "he does not find 1-" << stage << "\n"
                                                                   << player.story();
        EXPECT_LE(player.guidedTouches, 5) << "errands before 1-" << stage;
        if (stage == 5) break;
        ASSERT_TRUE(player.playUntil([&] { return player.hasWon(stage); })) << "1-" << stage << "\n" << player.story();
    }
    EXPECT_EQ(player.hands["One"], 2) << "an invitation, and a sealed one";
    EXPECT_EQ(player.hands["Fuse"], 1);
    EXPECT_LE(player.closed, 3) << "boxes on the way to 1-5";
    EXPECT_EQ(UserDataManager::Instance->GetParty(PARTY_TYPE::DUNGEON)->Count(), 5);
    // From now on, the player trains nobody and leaves all skills to Auto. He must win stages 1-5 and 1-7 at the first
    // try. The harder stage 1-6 may take three.
    const auto hasWonByAuto = [&](int stage) { // Auto is off when a new stage begins
        if (Battle::Current()) PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
        return player.hasWon(stage);
    };
    for (int stage = 5; stage <= 7; stage++) {
        const int keys = user.userinfo->dungeonCost;
        ASSERT_TRUE(player.playUntil([&] { return hasWonByAuto(stage); })) << "1-" << stage << "\n" << player.story();
        EXPECT_GE(user.userinfo->dungeonCost, keys - (stage == 6 ? 9 : 3)) << "he has lost 1-" << stage;
    }
    EXPECT_EQ(player.hands["Wear"], 1) << "the sword lies in the bag";
}

// A player who closes the game during a tutorial gets this tutorial again, with its gifts.
TEST(NewPlayer, MissesNoLessonByClosingTheGame) {
    Beginner player;
    player.isDisturbed = true;
    UserDataManager& user = *UserDataManager::Instance;
    ASSERT_TRUE(player.playUntil([&] { return player.hands["Skill0"] == 2; })) << "the first fight\n" << player.story();
    for (int stage = 1; stage <= 4; stage++) {
        if (user.userinfo) user.userinfo->dungeonCost = 30; // keys refill by the wall clock, too slowly for a test
        ASSERT_TRUE(player.playUntil([&] { return player.hasWon(stage); })) << "1-" << stage << "\n" << player.story();
    }
    ASSERT_TRUE(player.playUntil([&] { return Battle::BATTLE_INFO() && Battle::BATTLE_INFO()->Stage == 5; }))
        << player.story();
    EXPECT_EQ(user.GetParty(PARTY_TYPE::DUNGEON)->Count(), 5) << "the sealed invitation lies about";
}

// The first fight may never end, for example if only healers fight. A player who leaves it can begin it again.
TEST(NewPlayer, LeavesAFightWithoutAnEnd) {
    Beginner player;
    ASSERT_TRUE(player.playUntil([] {
        const Battle* fight = Battle::Current();
        return fight && Battle::BATTLE_INFO()->Act == 1 && fight->IsPlaying() && fight->PlayTime() > 20 &&
               !findAny<TutorialFingerContainerScript>();
    })) << player.story();
    Battle::Current()->SetPlayTime(200);
    Journey::touch("Pause");
    Journey::touch("GiveUp");
    Journey::touch("MessagePopup/Quit");
    ASSERT_TRUE(Journey::until(Journey::isInLobby));
    EXPECT_TRUE(player.playUntil([&] { return player.hasWon(1); })) << player.story();
}

static Task<> inviteAndWin(UserDataManager& user) {
    co_await user.shop().SummonHero(SUMMON_TYPE::NORMAL_SCROLL, 0, {}, false);
    co_await Beginner::Win(user, 0, 2);
}

// If the heroes' screen is unlocked in the town, the button on a battle's result screen must open it, too.
TEST(NewPlayer, FindsHisHeroesAfterAFight) {
    Beginner player(1, inviteAndWin);
    ASSERT_TRUE(player.playUntil([&] {
        const Object* heroes = Journey::pressable("Result/Inventory");
        return player.hasWon(3) && heroes && Journey::reaches(*heroes);
    })) << player.story();
    Journey::touch("Result/Inventory");
    EXPECT_TRUE(Journey::until([] { return Journey::shown("NewInventory"); }));
    World::run(30);
    EXPECT_TRUE(Journey::shown("Fusion")) << "their gear is still locked";
}

TEST(NewPlayer, IsShownTheArena) {
    Beginner player(1, Beginner::winner(16));
    const auto hasDefence = [] { return UserDataManager::Instance->GetParty(PARTY_TYPE::ARENA_DEFENCE)->leader != -1; };
    EXPECT_FALSE(hasDefence());
    ASSERT_TRUE(player.playUntil([] { return Journey::isInLobby() && Journey::pressable("Bottom/SetOut"); }));
    TellLobby("OpenArena"); // the tutorial of the arena begins when it opens
    EXPECT_TRUE(player.playUntil(hasDefence)) << player.story();
}

// After the last stage of an act, the result screen must offer the next stage, and the map must show the new act.
struct EndOfAct : testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Acts, EndOfAct, testing::Values(1, 2, 3));

TEST_P(EndOfAct, ShowsTheWayOn) {
    const int act = GetParam();
    Beginner player(1, Beginner::winner(8 * act - 1));
    Greetings::areOn = Lessons::areOn = false;
    const Guard end([] { Greetings::areOn = Lessons::areOn = true; });
    UserDataManager& user = *UserDataManager::Instance;
    user.bTutorialEnd = true;
    const auto isInTown = Journey::isInLobby;
    ASSERT_TRUE(Journey::until(isInTown));
    for (int friends = 0; friends < 2; friends++) {
        const auto summon = user.start(user.shop().SummonHero(SUMMON_TYPE::RARE_SCROLL, 0, {}, false));
        ASSERT_TRUE(Journey::until([&] { return !summon.isRunning(); }));
    }
    for (auto& [id, hero] : *user.charInfo) {
        if (hero->proto()->Job == JOB_TYPE::Max) continue; // used only to train heroes, not to fight
        hero->star_rate = 6;
        hero->level = hero->MAX_LEVEL();
    }
    Journey::save(PARTY_TYPE::DUNGEON);
    Journey::choose(WORLD_TYPE::DUNGEON, act, 8);
    Journey::openParty();
    Journey::touch("PartySetupPanel/SetOut");
    const auto isFree = [] {
        const Object* map = Journey::pressable("Map");
        return map && Journey::reaches(*map);
    };
    ASSERT_TRUE(player.playUntil([&] {
        if (!isFree()) return false;
        World::run(48); // another notice may come over the buttons
        return isFree();
    })) << "he does not win\n"
        << player.story();
    EXPECT_TRUE(Journey::pressable("Result/Next")) << "the result knows no way on";

    Journey::touch("Map");
    ASSERT_TRUE(Journey::until([] { return Journey::pressable("MessagePopup/Quit"); })) << "nothing is announced";
    const bool isHard = act == 3;
    const std::string news =
        localized("Text_World_NewStage", localized(format("Text_StageName_Act_{0}", isHard ? 1 : act + 1)),
                  localized(isHard ? "Text_Difficulty_HARD" : "Text_Difficulty_EASY"));
    const auto labels = findObject("MessagePopup")->allBelow<Label>();
    EXPECT_TRUE(std::ranges::any_of(labels, [&](auto* label) { return label->text == news; })) << news;
    Journey::touch("MessagePopup/Quit");
    World::run(60);
    const WorldInfoScript* map = WorldMapScript::GetWorldInfo();
    EXPECT_EQ(map->ACT(), isHard ? 1 : act + 1);
    EXPECT_EQ(map->DIFFICULT(), isHard ? DUNGEON_DIFFICULTY::HARD : DUNGEON_DIFFICULTY::EASY);
    EXPECT_FALSE(Journey::pressable("MessagePopup/Quit")) << "it is announced again";
}

// Random touches between the steps of the tutorial must not hold up the player.
TEST(NewPlayer, GetsOnWhereverHeGoes) {
    for (uint64_t seed = 1; seed <= 4 && !HasFailure(); seed++) {
        Beginner player(seed);
        player.strayEvery = 3;
        for (int stage = 1; stage <= 4 && !HasFailure(); stage++)
            EXPECT_TRUE(player.playUntil([&] { return player.hasWon(stage); }))
                << "seed " << seed << ", 1-" << stage << "\n"
                << player.story();
    }
}
