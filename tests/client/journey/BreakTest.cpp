// The player leaves the game open and comes back hours later. From each screen he can go on to a fight at once, and
// does not pay for entries that the new day has refilled.
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/EventRecords.h"
#include "client/records/UserInfo.h"
#include "tests/client/emulation/NewAccount.h"
#include "tests/client/journey/Journey.h"

namespace game {
namespace {

struct Place {
    const char* name;
    // The touches that lead from the town to this screen, and from there to the pop-up of a stage.
    std::vector<const char*> way, stage;
    std::optional<Tutorial::LOCK_CATEGORY> lock = {};
};

struct Break {
    const char* name;
    Weekday day;
    TimeSpan from;
    int hours;
};

static UserDataManager& user() { return *UserDataManager::Instance; }

static void sleepUntil(Weekday weekday, TimeSpan time) {
    DateTime day = UserDataManager::Today().addDays(1);
    while (day.weekday() != weekday) day = day.addDays(1);
    DateTime::advanceClock(day + time - UserDataManager::Now());
    World::run(60);
}

struct Breaks : testing::TestWithParam<bool> { // GetParam(): whether the account is new
    std::optional<NewAccount> isNew;
    std::optional<Journey> player;

    Breaks() {
        if (GetParam()) isNew.emplace();
        player.emplace();
        if (!GetParam()) return;
        const auto past = user().start(winTwoActs());
        EXPECT_TRUE(player->until([&] { return !past.isRunning(); }));
        // After a new login, the title leads to the town instead of the tutorial.
        user().ClearWorldInfo_Logout();
        loadScene("Title");
        World::run(2);
        player->touch("Touch");
        waitForTown();
        player->save(PARTY_TYPE::DUNGEON);
    }

    static Task<> winTwoActs() {
        for (int stage = 0; stage < 16; stage++) {
            user().userinfo->dungeonCost = 99;
            co_await user().world().DungeonEnter(WORLD_TYPE::DUNGEON, stage / 8 + 1, stage % 8 + 1, make<Party>(),
                                                 DUNGEON_DIFFICULTY::EASY, false);
            co_await user().world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr);
        }
        user().bTutorialEnd = true;
    }

    static void waitForTown() { EXPECT_TRUE(Journey::until(Journey::isInLobby)); }
};

TEST_P(Breaks, EndWithTheNextFight) {
    using enum Tutorial::LOCK_CATEGORY;
    const char* next = GetParam() ? "3_1" : "1_1"; // a stage of the act that the map shows first
    const Place places[] = {{"the town", {}, {"SetOut", "Choice_Easy", next}},
                            {"the map", {"SetOut"}, {"Choice_Easy", next}},
                            {"the elements", {"Dungeons", "Elements"}, {"PropDungeon/Stage"}, PROP_DUNGEON},
                            {"the souls", {"Dungeons", "Souls"}, {"PropDungeon/Place"}, SOUL_DUNGEON},
                            {"the cat", {"Dungeons", "Cat"}, {"GoldenCat/Place"}, CAT_DUNGEON},
                            {"the tower", {"Dungeons", "Tower", "Up"}, {"Climb"}, TOWER_OF_EXAM},
                            {"the tunnels", {"Dungeons", "Tower", "Down"}, {"1_Floor"}, TOWER_OF_EXAM},
                            {"the ambush", {"Guerilla"}, {"PropDungeon/Place"}, GUERILLA_DUNGEON},
                            {"the visitors", {"Advent"}, {"HeroAdvent/Stage"}, HEROADVENT}};
    const Break breaks[] = {{"for two hours", Weekday::Wednesday, TimeSpan::hours(12), 2},
                            {"over midnight", Weekday::Thursday, TimeSpan::hours(23.5), 1},
                            {"over a Sunday", Weekday::Sunday, TimeSpan::hours(23.5), 1}};
    int fights = 0;
    for (auto& place : places)
        for (auto& pause : breaks) {
            SCOPED_TRACE(std::string(pause.name) + " in " + place.name);
            if (place.lock && Tutorial::IsLock(*place.lock)) continue;
            sleepUntil(pause.day, pause.from);
            for (const char* button : place.way) player->touch(button);
            World::run(60);
            UserInfo& info = *user().userinfo;
            info.dungeonCost = info.goldenticket = info.adventCost = 30;
            if (pause.hours == 1) info.soulDungeonCost = info.guerillaCost = 0; // this pause refills them at midnight
            const int crystals = info.cash;
            player->wait(pause.hours);
            for (const char* button : place.stage) player->touch(button);
            World::run(30);
            // The game may ask whether the player wants to repeat a stage that he has already won.
            if (Journey::pressable("MessagePopup/Quit")) player->touch("MessagePopup/Quit");
            player->openParty();
            player->chooseHeroes();
            player->touch("PartySetupPanel/SetOut");
            player->arrive();
            EXPECT_EQ(user().userinfo->cash, crystals);
            if (HasFailure()) return;
            fights++;
            Battle::Current()->ReturnToLobby();
            LobbyMenu::current = ECurrentMenu::Town;
            waitForTown();
        }
    EXPECT_GE(fights, GetParam() ? 6 : 27);
}

TEST(BreakInTheTown, BringsTheEntriesAndOpeningsOfTheNewDay) {
    Journey player;
    const auto founding = user().start(user().guild().CreateGuild("Bakers", true));
    EXPECT_TRUE(player.until([&] { return !founding.isRunning(); }));
    sleepUntil(Weekday::Sunday, TimeSpan::hours(23.5));
    user().myRaidCost = user().userinfo->myGuildWarTodayAttackCount = user().MyWorldBossCost() = 2;
    player.wait(1);
    World::run(120);
    EXPECT_EQ(user().myRaidCost, 0);
    EXPECT_GT(user().myRaidCloseDate, UserDataManager::Now());
    EXPECT_EQ(user().userinfo->myGuildWarTodayAttackCount, 0);
    EXPECT_FALSE(user().IS_WORLDBOSS()) << "his scores are still being counted";
    player.wait(1);
    World::run(120);
    EXPECT_TRUE(user().IS_WORLDBOSS());
    EXPECT_EQ(user().MyWorldBossCost(), 0);
    player.wait(11);
    EXPECT_TRUE(std::ranges::any_of(user().hotTimeInfos, [](auto& window) { return window->IsHotTime(); }));
}

INSTANTIATE_TEST_SUITE_P(All, Breaks, testing::Bool(),
                         [](auto& test) { return test.param ? "OfANewPlayer" : "OfARichOne"; });

} // namespace
} // namespace game
