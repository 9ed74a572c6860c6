// Tests of what happens when a battle cannot begin.
#include <gtest/gtest.h>

#include "client/battle/EnterBattleInfo.h"
#include "client/battle/Units.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/model/LobbyMenu.h"
#include "client/model/RefusedEntry.h"
#include "client/presentation/UtilScene.h"
#include "client/records/ArenaRecords.h"
#include "client/records/FriendInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/MessageBox.h"
#include "engine/core/Scene.h"
#include "engine/widgets/Localization.h"
#include "tests/client/journey/Journey.h"
#include "tests/client/model/TestUserData.h"

namespace game {

// Stands in for the screen from which the player has set out. It is hidden while the battle loads.
class ScreenBehind : public Component {
public:
    void OnCancelEnterStage() { isBack = true; }
    bool isBack = false;
};
REGISTER(ScreenBehind, Component) { OPERATIONS(OnCancelEnterStage); }

namespace {

// A player with one hero, on the way into a battle.
struct Road {
    Journey lobby;
    TestUserData& data = TestUserData::make();
    ScreenBehind& screen = UtilFunctions::GetUIRoot()->addChild("Party").add<ScreenBehind>();
    Ref<EnterStageScript> loader = World::make("Loader").add<EnterStageScript>();
    Shared<Party> party = make<Party>(0, std::vector<int64_t>{7});
    BoxScript boxes;

    Road() {
        auto hero = make<CharacterInformation>(heroOf(1100));
        hero->id = 7;
        data.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
        data.charInfo->set(7, hero);
        data.userinfo->dungeonCost = 10;
        data.answers("DungeonEnter", true, false);
        screen.object().hide();
        setBattleRepeated(true);
    }

    void enter(WORLD_TYPE world = WORLD_TYPE::DUNGEON, Shared<FriendInformation> lender = {}) {
        loader->Initialize(world, 1, 1, DUNGEON_DIFFICULTY::EASY, party, data.charInfo, lender, false, 1, {}, false,
                           true);
        loader->SetEventReciever(&screen.object());
        for (int frame = 0; frame < 1200 && (loader || findObject("Loading_PageDoor")); frame++) World::frame(1.0 / 60);
        EXPECT_FALSE(findObject("Loading_PageDoor"));
    }
    std::string told() const { return boxes.shown.empty() ? "" : boxes.shown.back().text; }
    bool asked(const std::string& request) const { return std::ranges::find(data.asked, request) != data.asked.end(); }

    static CharacterInformation heroOf(int vnum) {
        CharacterInformation hero;
        hero.vnum = vnum;
        hero.star_rate = hero.level = 1;
        return hero;
    }
    static Shared<FriendInformation> lender(int vnum) {
        auto lender = make<FriendInformation>();
        lender->pzguid = 5;
        lender->leaderInfo = make<CharacterInformationFriend>();
        lender->leaderInfo->vnum = vnum;
        return lender;
    }
    void lends(int vnum) {
        data.answers("GetFriendLeaderInfo", make<CharacterInformation>(heroOf(vnum)), ById<NewItemInformation>(),
                     ById<RuneInformation>());
    }
};

TEST(EnterStageScript, GivesTheScreenBackIfTheBattleCannotBegin) {
    const struct {
        const char* why;
        std::function<void(Road&)> happens;
        int borrowed; // kind (vnum) of the hero that a friend lends; 0: none
        std::string told;
    } cases[] = {
        {"the keys are used up", [](Road& road) { road.data.userinfo->dungeonCost = 0; }, 0, "Text_NotEnoughCost"},
        {"the server refuses", [](Road& road) { road.data.answers("DungeonEnter", false, false); }, 0, ""},
        {"the friend has another leader", [](Road& road) { road.lends(28500); }, 3100, "Text_FriendLeaderChanged"},
        {"a hero has left the player", [](Road& road) { road.party->slot1 = 8; }, 0, "Text_Battle_Missing"},
        {"a hero is unknown", [](Road& road) { road.data.charInfo->at(7)->vnum = 424200; }, 0, "Text_Battle_Missing"},
        {"nobody is in the party", [](Road& road) { road.party = make<Party>(); }, 0, "Text_Battle_Missing"},
        {"the friend's hero is gone", [](Road& road) {}, 3100, "Text_FriendLeaderGone"},
    };
    for (auto& each : cases) {
        SCOPED_TRACE(each.why);
        Road road;
        each.happens(road);
        road.enter(WORLD_TYPE::DUNGEON, each.borrowed ? Road::lender(each.borrowed) : nullptr);
        EXPECT_TRUE(road.screen.isBack);
        EXPECT_EQ(localized(road.told()), localized(each.told));
        EXPECT_FALSE(isBattleRepeated()); // the refusal ends a series of battles
        // If the party cannot fight, the game must not request the battle, since the request costs keys.
        EXPECT_TRUE(road.told() != "Text_Battle_Missing" || !road.asked("DungeonEnter"));
        EXPECT_FALSE(UtilFunctions::GetBattleInfo());
        EXPECT_NE(currentScene(), "Forest");
    }
}

TEST(EnterStageScript, LeadsToTheLobbyIfTheBattleIsBrokenOrRefusedLate) {
    const struct {
        const char* why;
        WORLD_TYPE world;
        std::function<void(Road&)> happens;
        std::string told;
    } cases[] = {
        {"a hero goes meanwhile", WORLD_TYPE::DUNGEON,
         [](Road& road) { road.data.changes["DungeonEnter"] = [&road] { road.data.charInfo->at(7)->vnum = 424200; }; },
         "Text_Battle_CannotLoad"},
        {"the guild's raid has ended", WORLD_TYPE::GUILDRAID,
         [](Road& road) {
             auto raid = make<GuildRaidInfo>();
             raid->raid_dungeon_id = 170101;
             road.data.answers("EnterGuildRaid", false, std::string("too late"));
             road.data.answers("GetGuildInfo", make<GuildInfo>());
             road.data.answers("GetGuildRaidInfo", raid);
         },
         "(too late)"}, // the message ends with the server's reason in parentheses
        {"the server does not tell how the raid stands", WORLD_TYPE::GUILDRAID,
         [](Road& road) {
             for (auto* request : {"EnterGuildRaid", "EnterGuildRaidCheck"})
                 road.data.answers(request, true, std::string());
         },
         "Text_Battle_CannotLoad"},
        {"the guild has cleared the last zone meanwhile", WORLD_TYPE::GUILDRAID,
         [](Road& road) {
             auto raid = make<GuildRaidInfo>();
             raid->raid_dungeon_id = 170101;
             raid->current_zone = 99;
             road.data.answers("EnterGuildRaid", true, std::string());
             road.data.answers("EnterGuildRaidCheck", false, std::string("too late"));
             road.data.answers("GetGuildInfo", make<GuildInfo>());
             road.data.answers("GetGuildRaidInfo", raid);
         },
         "(too late)"},
    };
    for (auto& each : cases) {
        SCOPED_TRACE(each.why);
        Road road;
        each.happens(road);
        road.enter(each.world);
        EXPECT_EQ(currentScene(), "WorldMap");
        EXPECT_TRUE(road.told().ends_with(each.told)) << road.told();
        // If the server has begun a battle that cannot be loaded, the game reports that the player has left it.
        EXPECT_EQ(road.asked("DungeonLeave"), each.told == "Text_Battle_CannotLoad");
        EXPECT_FALSE(objectWithTag("Player"));
    }
    EXPECT_FALSE(RefusedEntry::bGuildRaidEnterError) << "it is told once";
}

// The server may refuse the fight against the world boss without a reason, and only after the lobby has closed.
TEST(EnterStageScript, SaysWhyTheBossCannotBeFought) {
    Road road;
    const auto boss = make<WorldBossInfo>();
    boss->boss_id = 1;
    road.data.worldBossInspectionDay.emplace();
    road.data.answers("GetWorldBossInfo", true, boss);
    road.data.answers("EnterWorldBoss", true, std::string());
    road.loader->InitializeWorldBoss(WORLD_TYPE::WORLDBOSS, 1, 1, DUNGEON_DIFFICULTY::EASY, {road.party},
                                     road.data.charInfo);
    EXPECT_TRUE(Journey::until([&] { return Journey::isInLobby() && !road.boxes.shown.empty(); }));
    EXPECT_EQ(road.told(), localized("Text_WorldBoss_Retry", localized("Error_Refused")));
}

// The borrowed hero leads the party. If the server refuses him, another hero leads.
TEST(EnterStageScript, LetsABorrowedHeroJoin) {
    for (const bool comes : {true, false}) {
        Road road;
        road.lends(3100);
        road.data.answers("UseFriendLeader", comes);
        road.boxes.keepsOpen = true; // the battle must begin although nobody answers the message box
        road.party->leader = 1;
        road.enter(WORLD_TYPE::DUNGEON, Road::lender(3100));
        ASSERT_TRUE(UtilFunctions::GetBattleInfo());
        const auto& heroes = UtilFunctions::GetBattleInfo()->heroes;
        EXPECT_EQ(heroes.at(1) != nullptr, comes);
        EXPECT_EQ(road.told(), comes ? "" : "Text_FriendLeaderGone");
        EXPECT_TRUE(unitOf(heroes.at(comes ? 1 : 0).get())->Leader);
        EXPECT_EQ(PlayerPrefsScript::GetInt("LastStage"), 1);
    }
}

// The session can end at any moment while a battle loads. Then the title must open and stay.
TEST(EnterStageScript, EndsWithThePlayersSession) {
    for (const int frames : {2, 10, 30, 60, 600}) {
        SCOPED_TRACE(frames);
        Road road;
        road.loader->Initialize(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY, road.party, road.data.charInfo,
                                nullptr, false, 0, {}, false, true);
        World::run(frames);
        loadScene(1);
        World::run(900);
        EXPECT_EQ(currentScene(), "Title");
        EXPECT_EQ(road.told(), "");
        EXPECT_FALSE(findAny<PlayerController>() || UtilFunctions::GetBattleInfo() || findObject("Loading_PageDoor"));
    }
}

TEST(EnterStageScript, TakesOneBattleAtATime) {
    Road road;
    road.loader->Initialize(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY, road.party, road.data.charInfo,
                            nullptr, false, 0, {}, false, true);
    road.enter();
    EXPECT_EQ(std::ranges::count(road.data.asked, "DungeonEnter"), 1);
}

} // namespace
} // namespace game
