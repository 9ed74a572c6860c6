#include <algorithm>
#include <map>

#include <gtest/gtest.h>

#include "client/battle/dangers/PlayerController_GoldenCat.h"
#include "client/battle/dangers/PlayerController_WorldBoss.h"
#include "client/battle/signs/BattleCamera.h"
#include "client/battle/stage/BattlePlayData.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle/units/LeaderScript.h"
#include "client/data/GuildRaidBosses.h"
#include "client/data/Stages.h"
#include "client/model/GuildChat.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserPlayData.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Number.h"
#include "engine/draw/Camera.h"
#include "engine/store/Json.h"
#include "engine/widgets/Localization.h"
#include "tests/client/battle/BattleGround.h"
#include "tests/client/battle/RaidServer.h"

namespace game {
namespace {

// Whole battles of special kinds, such as the arena and the guild raid, and their reports for the server.

static void makeStrong(PlayerController& unit) {
    unit.characterInfo->HPMaximum = 50'000'000;
    unit.characterInfo->ATK = 2'000'000;
}

// ---- Arena ----

class Arena : public testing::Test {
protected:
    explicit Arena(WORLD_TYPE world = WORLD_TYPE::ARENA_OFFENSE) : ground(1, world) {}

    std::vector<int> fight(float limit = 400) {
        battle = ground.begin();
        ground.run(*battle, limit);
        return ground.screen->results;
    }

    BattleGround ground;
    Ref<Battle> battle;
};

TEST_F(Arena, IsWonByTheStrongerParty) {
    for (int hero : {1100, 3100}) ground.oppose(BattleGround::recordOf(hero, 3, 1));
    for (int place = 0; place < 3; place++) ground.realHero(1100, 6, 60, place);
    EXPECT_EQ(fight(), std::vector<int>{Battle::WIN});
    const auto report = BuildPlayData();
    EXPECT_EQ(report->characters.size(), 3u);
    ASSERT_EQ(report->opponents.size(), 2u); // the arena reports all opponents, not only bosses
    EXPECT_LE(report->opponents[0]->hp, 0);
    EXPECT_GT(battle->ArenaOwnerDeals, battle->ArenaEnemyDeals);
    EXPECT_EQ(ground.device.complaints(), "");
}

TEST_F(Arena, IsLostByTheWeakerParty) {
    for (int hero : {1100, 32500, 11100}) ground.oppose(BattleGround::recordOf(hero, 3, 1));
    ground.realHero(3100, 1, 1, 0);
    EXPECT_EQ(fight(), std::vector<int>{Battle::LOSE});
}

TEST_F(Arena, WithoutOpponentsIsWon) {
    ground.realHero(1100, 3, 1, 0);
    EXPECT_EQ(fight(), std::vector<int>{Battle::WIN});
}

// When the time is over, the party with more survivors must win. If both have the same number, the party that has dealt
// more damage must win.
TEST_F(Arena, EndsAfterThreeMinutes) {
    struct Case {
        const char* name;
        int heroes, ours, theirs;
        Battle::Result result;
    };
    for (const Case& each :
         {Case{"more heroes", 3, 0, 9000, Battle::WIN}, Case{"fewer heroes", 1, 9000, 0, Battle::LOSE},
          Case{"more damage", 2, 5000, 4999, Battle::WIN}, Case{"the same", 2, 5, 5, Battle::DRAW}}) {
        SCOPED_TRACE(each.name);
        World::reset();
        BattleGround again(1, WORLD_TYPE::ARENA_OFFENSE);
        for (int place = 0; place < each.heroes; place++) again.hero(1100, 1, place);
        for (int place = 0; place < 2; place++) again.monster(1100, 1, place);
        Battle& peace = again.begin();
        for (Object& object : objectsWithTag(names::Monster)) peace.AddPlayer(&object);
        peace.bNoDamage = true;
        for (PlayerController& unit : componentsOf<PlayerController>()) unit.IgnoreAttackTarget = true;
        peace.ArenaOwnerDeals = each.ours;
        peace.ArenaEnemyDeals = each.theirs;
        again.run(peace, 178);
        EXPECT_TRUE(again.screen->results.empty());
        again.run(peace, 60);
        EXPECT_EQ(again.screen->results, std::vector<int>{each.result});
        EXPECT_EQ(peace.ArenaResultByDeals, each.heroes == 2);
    }
}

// One of the winners is stuck, and cannot return to his place. The result must be shown all the same.
TEST_F(Arena, EndsThoughSomebodyCannotGoHome) {
    for (const bool isWon : {false, true}) {
        SCOPED_TRACE(isWon ? "won" : "lost");
        World::reset();
        BattleGround again(1, WORLD_TYPE::ARENA_OFFENSE);
        for (int hero : {1100, 3100}) again.oppose(BattleGround::recordOf(hero, 3, 1));
        for (int place = 0; place < 2; place++) again.realHero(1100, 3, 1, place);
        const Battle& fight = again.begin();
        while (!fight.IsPlaying()) World::frame(1.0 / 60);
        auto &winners = isWon ? fight.Players() : fight.Monsters(),
             &losers = isWon ? fight.Monsters() : fight.Players();
        PlayerController& stuck = *unitOf(winners.front().get());
        stuck.ManualDeltaPositionMode = true;
        stuck.transform().setPosition({0, 0, 4.9f});
        stuck.SetState(stuck.GoInside());
        World::run(3);
        for (auto& unit : losers) unitOf(unit.get())->characterInfo->HP = 0;
        again.run(fight, 9);
        EXPECT_EQ(again.screen->results, std::vector<int>{isWon ? Battle::WIN : Battle::LOSE});
        EXPECT_EQ(again.device.complaints(), "");
    }
}

class GuildWar : public Arena {
protected:
    GuildWar() : Arena(WORLD_TYPE::GUILDARENA) {}
};
TEST_F(GuildWar, LastsEquallyLongAtAnySpeed) {
    ground.realHero(1100, 3, 1, 0);
    ground.oppose(BattleGround::recordOf(1100, 3, 1));
    battle = ground.begin();
    battle->bNoDamage = true;
    ground.run(*battle, 10);
    auto passed = [&] {
        const float before = battle->PlayTime();
        ground.run(*battle, 6);
        return battle->PlayTime() - before;
    };
    EXPECT_NEAR(passed(), 6, 0.1);
    PlayerPrefsScript::SetInt("GUILDARENA_SpeedMode", 1);
    EXPECT_NEAR(passed(), 6, 0.1);
    battle->SetSlomo(0.2f, 30);
    EXPECT_NEAR(passed(), 6, 0.1);
    battle->PauseGame();
    EXPECT_NEAR(passed(), 6, 0.1);
}

// ---- World boss ----

struct SeveralParties {
    SeveralParties() : ground(1, WORLD_TYPE::WORLDBOSS) {
        ground.device.player.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    }
    void addParty(std::vector<int64_t> ids) {
        for (int64_t id : ids) {
            if (id == 0) continue;
            auto info = make<CharacterInformation>();
            info->id = id;
            info->vnum = numbers.at(id);
            info->star_rate = 3;
            info->skill_level_0 = info->skill_level_1 = info->passive_level = info->leader_level = 1;
            ground.device.player.charInfo->set(id, info);
            ground.loadHero(*info);
        }
        ids.resize(8);
        ground.entry.WorldBossParties.push_back(make<Party>(0, ids));
    }
    const std::map<int64_t, int> numbers{{1, 1100}, {2, 3100}, {11, 11100}, {21, 32500}, {22, 31300}};
    static std::vector<int64_t> standing() {
        std::vector<int64_t> ids;
        eachUnit(names::Player, [&](PlayerController& hero) {
            if (!hero.IsDead()) ids.push_back(hero.characterInfo->Id);
        });
        return ids;
    }
    static void kill(int64_t id) {
        eachUnit(names::Player, [&](PlayerController& hero) {
            if (hero.characterInfo->Id == id && !hero.IsDead())
                hero.SetDie(Battle::Current()->Monsters().front().get());
        });
    }
    BattleGround ground;
};
class AgainstTheWorldBoss : public testing::Test, protected SeveralParties {};

TEST_F(AgainstTheWorldBoss, PartiesReplaceEachOther) {
    addParty({1, 2});
    addParty({11, 0});
    addParty({21, 22});
    ground.realHero(1100, 3, 1, 0);
    ground.realHero(3100, 3, 1, 1);
    Battle& battle = ground.begin();
    World::run(3);
    Object* boss = battle.Monsters().front().get();
    unitOf(boss)->characterInfo->ATK = 0;
    ground.run(battle, 8);
    EXPECT_EQ(standing(), (std::vector<int64_t>{1, 2}));
    auto kill = [&](int64_t id) {
        SeveralParties::kill(id);
        ground.run(battle, 6);
    };
    kill(2);
    // The second party has nobody in the slot of hero 2, so hero 22 of the third party comes.
    EXPECT_EQ(standing(), (std::vector<int64_t>{1, 22}));
    kill(1);
    EXPECT_EQ(standing(), (std::vector<int64_t>{22, 11}));
    kill(22);
    EXPECT_EQ(standing(), std::vector<int64_t>{11});
    kill(11);
    kill(21);
    EXPECT_TRUE(standing().empty());
    ground.run(battle, 20);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::LOSE});
    std::vector<std::string> told;
    const auto report = BuildPlayData();
    for (auto& hero : report->characters) told.push_back(hero->id);
    EXPECT_EQ(told, (std::vector<std::string>{"2", "1", "22", "11", "21"})); // each hero is reported once
    EXPECT_EQ(BattleReportTableScript::Instance()->PlayerDamage(),
              battle.accumulationDamage); // the death of a hero doesn't count as damage that he has dealt
    EXPECT_EQ(ground.device.complaints(), "");
}

// Returns the time and damage of each hit. After two deaths, the game frees memory for some frames, which must not
// delay the fight.
static std::vector<std::string> blowsOfSeveralParties(int framesPerSecond) {
    SeveralParties fight;
    fight.addParty({1, 2});
    fight.addParty({11, 22});
    fight.ground.realHero(1100, 3, 1, 0);
    fight.ground.realHero(3100, 3, 1, 1);
    const Battle& battle = fight.ground.begin();
    fight.ground.screen->play = [&] {
        unitOf(battle.Monsters().front().get())->characterInfo->ATK = 0;
        if (battleTime() > 10) fight.kill(1);
        if (battleTime() > 13.05f) fight.kill(2);
    };
    fight.ground.run(battle, 30, framesPerSecond);
    EXPECT_EQ(SeveralParties::standing(), (std::vector<int64_t>{11, 22}));
    EXPECT_EQ(fight.ground.device.complaints(), "");
    return fight.ground.screen->damage;
}
TEST(SeveralPartiesAgainstTheWorldBoss, DealTheSameAtAnyFrameRate) {
    const auto blows = blowsOfSeveralParties(60);
    EXPECT_GT(blows.size(), 20u);
    for (int rate : {25, 10}) EXPECT_EQ(blowsOfSeveralParties(rate), blows) << rate;
}

TEST_F(AgainstTheWorldBoss, TheTimeEndsIt) {
    addParty({1, 2});
    makeStrong(ground.realHero(1100, 6, 60, 0));
    makeStrong(ground.realHero(1100, 6, 60, 1));
    Battle& battle = ground.begin();
    ground.run(battle, 30);
    auto* boss = battle.Monsters().front()->component<PlayerController_WorldBoss>();
    ASSERT_TRUE(boss);
    boss->specialDieHeroTime = 10'000;
    EXPECT_GT(ground.run(battle, 700), 500);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::LOSE});
    const auto report = BuildPlayData();
    EXPECT_EQ(report->characters.size(), 2u);
    EXPECT_EQ(report->WorldBossScore, battle.accumulationDamage);
    EXPECT_GT(report->WorldBossScore, 1'000'000);
    EXPECT_GT(boss->curCrazyStep, 0);
    EXPECT_FALSE(boss->IsDead());
}

// ---- Guild raid and practice ----

class Raid : public testing::Test {
protected:
    explicit Raid(WORLD_TYPE world = WORLD_TYPE::GUILDRAID)
        : ground(1, WORLD_TYPE::GUILDRAID), server(World::make("Server").add<RaidServer>()) {
        ground.entry.world = world;
        ground.entry.raidInfo = make<GuildRaidInfo>();
        server.userinfo = make<UserInfo>();
        server.userinfo->username = "Mia";
        GuildChat::send = [this](int64_t, const std::string& text) { chat.push_back(text); };
    }
    Battle& begin(int zone, bool isStrong) {
        ground.entry.raidInfo->current_zone = zone - 1;
        for (int place = 0; place < 3; place++) {
            PlayerController& hero = ground.hero(1100, 1, place);
            if (isStrong) makeStrong(hero);
        }
        return ground.begin();
    }

    BattleGround ground;
    RaidServer& server;
    std::vector<std::string> chat;
};

TEST_F(Raid, AClearedZoneIsReported) {
    Localization::clear();
    Localization::merge(
        "Key,English\n"
        "Text_GuildChat_LeaveGuildRaid,{0} leaves {1} after {2}\n"
        "Text_GuildChat_ClearRaidZone,{0} clears {1}\n");
    begin(1, true);
    for (int frame = 0; frame < 120 * 60 && server.reports.empty(); frame++) World::frame(1.0 / 60);
    World::run(3);
    ASSERT_EQ(server.reports.size(), 1u);
    const UserPlayData& report = *server.reports[0];
    EXPECT_EQ(report.clear_zone, 1);
    EXPECT_GT(report.BOSS, 100'000);
    EXPECT_GT(report.ELITE_2, 0);
    EXPECT_EQ(report.ELITE_3, 0);
    const int damage = report.BOSS + report.ELITE_1 + report.ELITE_2;
    EXPECT_EQ(chat, (std::vector{format("Mia leaves 1 after {0}", damage), std::string("Mia clears 1")}));
    EXPECT_EQ(ground.entry.raidInfo->current_zone, 1);
}

TEST_F(Raid, ARefusedReportChangesNothingAndEndsTheBattle) {
    server.accepts = false;
    const Battle& battle = begin(1, true);
    ground.run(battle, 120);
    EXPECT_EQ(server.reports.size(), 1u);
    EXPECT_TRUE(chat.empty());
    EXPECT_EQ(ground.entry.raidInfo->current_zone, 0);
    EXPECT_TRUE(ground.screen->results.empty());
    EXPECT_EQ(Battle::Zone, 1);
}

TEST_F(Raid, ALostFightKeepsTheWoundsOfItsBoss) {
    ground.entry.raidInfo->current_boss_hp = 1000;
    ground.entry.raidInfo->current_elite_1 = 1 << 30;
    const Battle& battle = begin(1, false);
    ground.run(battle, 120);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::LOSE});
    EXPECT_TRUE(server.reports.empty());
    EXPECT_EQ(battle.start_raid_boss_hp, battle.RaidBoss->HPMaximum - 1000);
    EXPECT_EQ(battle.Monsters().size(), 2u); // one of the elites had been killed before
    EXPECT_GE(BuildPlayData()->BOSS, 0);
}

// A real camera starts the fight after it has shown the monsters. This one doesn't, to test that a fight without living
// monsters starts by itself.
class CameraWithoutOpening : public BattleCamera {};
REGISTER(CameraWithoutOpening, BattleCamera) {}

static void leaveNobody(GuildRaidInfo& raid) {
    raid.current_boss_hp = raid.current_elite_1 = raid.current_elite_2 = raid.current_elite_3 = raid.current_elite_4 =
        1 << 30;
}
TEST_F(Raid, AZoneWithoutSurvivorsEnds) {
    Object& camera = World::make("Camera");
    camera.setTag("MainCamera");
    camera.add<Camera>();
    camera.add<CameraWithoutOpening>();
    leaveNobody(*ground.entry.raidInfo);
    begin(1, false);
    for (int frame = 0; frame < 30 * 60 && server.reports.empty(); frame++) World::frame(1.0 / 60);
    EXPECT_EQ(server.reports.size(), 1u);
}

// All monsters of the last zone are dead already: another member of the guild has killed them, but left the game before
// the server had counted this.
TEST_F(Raid, ALastZoneWithoutSurvivorsIsWon) {
    leaveNobody(*ground.entry.raidInfo);
    ground.entry.raidInfo->current_zone = 3;
    Battle::Zone = 4;
    server.object().keep();
    ground.hero(1100, 1, 0).SetDontDestroyOnLoad(true);
    ground.runStage(60);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
    EXPECT_EQ(ground.device.complaints(), "");
}

// Both sides die at the same moment.
TEST_F(Raid, ADrawnZoneCountsAsCleared) {
    for (int zone : {2, 4}) {
        SCOPED_TRACE(zone);
        ground.screen->results.clear();
        server.reports.clear();
        Battle& battle = begin(zone, false);
        ground.run(battle, 6);
        for (auto* side : {&battle.players_objects, &battle.monsters_objects})
            for (auto& object : *side) unitOf(object.get())->characterInfo->HP = 0;
        battle.bTestInfinite = true; // the battle expects another wave, so it can't end by the monsters' death
        ground.run(battle, 30);
        const bool isLast = zone == 4;
        EXPECT_EQ(ground.screen->results, std::vector<int>{isLast ? Battle::WIN : Battle::LOSE});
        ASSERT_EQ(server.reports.size(), isLast ? 0u : 1u);
        if (isLast) continue;
        EXPECT_GT(server.reports[0]->BOSS, 0);
        EXPECT_EQ(server.reports[0]->clear_zone, zone);
        EXPECT_EQ(chat.size(), 2u);
        EXPECT_EQ(ground.entry.raidInfo->current_zone, zone);
        EXPECT_EQ(ground.entry.raidInfo->current_boss_hp, 0);
        EXPECT_EQ(BuildPlayData()->BOSS, 0); // the boss of the next zone has suffered no damage yet
        EXPECT_FALSE(battle.RaidElite[3]);
        battle.object().destroyNow();
        for (Object* object : {findObject(Battle::battle_key)}) EXPECT_FALSE(object);
    }
}

class Practice : public Raid {
protected:
    Practice() : Raid(WORLD_TYPE::GUILDPRACTICE) {}
};
TEST_F(Practice, EndsWithoutAReport) {
    Battle::Zone = 4;
    const Battle& battle = begin(1, true);
    ground.run(battle, 200);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
    EXPECT_TRUE(server.reports.empty());
}

TEST(RaidBosses, GrowWithEachClear) {
    Emulation device;
    auto boss = make<SMonsterInfo>();
    boss->No = 902300;
    boss->usedSkills = {1, 2};
    boss->usedSkillLevel = {4, 1};
    boss->statInfo = make<CharacterStatInfo>();
    boss->statInfo->ATK = 1005;
    boss->statInfo->HPMaximum = 1'000'000'000;
    EXPECT_EQ(GetModifyBossInfo(boss, 0), boss);
    const auto once = GetModifyBossInfo(boss, 1), often = GetModifyBossInfo(boss, 25);
    EXPECT_EQ(once->statInfo->ATK, 1105);
    EXPECT_EQ(once->statInfo->HP, 1'100'000'000);
    EXPECT_EQ(once->usedSkillLevel, (std::vector{2, 2}));
    EXPECT_EQ(often->statInfo->HP, std::numeric_limits<int>::max());
    EXPECT_EQ(often->usedSkillLevel, (std::vector{3, 3})); // the highest level
    EXPECT_EQ(boss->statInfo->ATK, 1005);

    const auto stage = GameDataTable::Instance().GetWorldDungeonInfo(170101);
    EXPECT_EQ(GetZoneBoss(stage, 1).size(), 4u);
    EXPECT_GT(GetAllBossHP(stage, 1), GetAllBossHP(stage, 0));
    EXPECT_EQ(GetAllZoneHP(stage, 0), GetAllBossHP(stage, 0) + GetAllEliteHP(stage));
}

// ---- The golden cat ----

class CatHunt : public testing::Test {
protected:
    BattleGround ground{1, WORLD_TYPE::GOLDENCAT};
};

TEST_F(CatHunt, IsWonWhenTheCatFalls) {
    for (int place = 0; place < 4; place++) ground.realHero(1100, 6, 60, place);
    const Battle& battle = ground.begin();
    ground.run(battle, 120);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
    const auto report = BuildPlayData();
    EXPECT_EQ(report->Kills, std::vector{902400});
    EXPECT_EQ(ground.device.player.loot_battle_coins, report->opponents[0]->hp_maximum);
}

TEST_F(CatHunt, IsLostAfterNinetySeconds) {
    ground.hero(1100, 1, 0);
    const Battle& battle = ground.begin();
    const float time = ground.run(battle, 120);
    EXPECT_GT(time, 90);
    EXPECT_LT(time, 100);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::LOSE});
    const auto report = BuildPlayData();
    const auto& cat = *report->opponents.at(0);
    EXPECT_EQ(ground.device.player.loot_battle_coins, cat.hp_maximum - cat.hp);
    EXPECT_GT(cat.hp, 0);
}

// A golden cat comes into an ordinary stage if the rewards of the stage contain a golden ticket.
TEST(AWanderingCat, VisitsABattle) {
    BattleGround ground;
    for (int place = 0; place < 4; place++) makeStrong(ground.hero(1100, 30, place));
    auto ticket = make<RewardInfo>();
    ticket->reward = REWARD_TYPE::GOLDEN_TICKET;
    ground.device.player.battleRewards = {ticket};
    ground.addTemplate("H902301_ThiefCatOn");
    Battle& battle = ground.begin();
    World::run(2);
    Battle::GoldenCatZone = 1;
    for (auto& wave : battle.waveInfos) wave->waveDelayTime = 30; // seconds: time for the cat to come
    ground.run(battle, 90);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
    EXPECT_TRUE(battle.KillTheCat);
    EXPECT_TRUE(BuildPlayData()->cat_died);
    EXPECT_EQ(ground.device.complaints(), "");
}

// If gold is the only reward of a stage, no box drops. A golden ticket doesn't count, since the golden cat brings it.
TEST(TheBoxOfAStage, HoldsMoreThanGoldAndATicket) {
    using enum REWARD_TYPE;
    BattleGround ground;
    const auto boxesFor = [&](std::initializer_list<REWARD_TYPE> kinds) {
        auto& rewards = ground.device.player.battleRewards.emplace();
        for (const REWARD_TYPE kind : kinds) rewards.push_back(make<RewardInfo>(RewardInfo{kind, "1"}));
        Battle& battle = ground.begin();
        battle.object().send("InvokeTreasureBox");
        const int boxes = battle.boxCount;
        battle.object().destroy();
        return boxes;
    };
    EXPECT_EQ(boxesFor({GOLD}), 0);
    EXPECT_EQ(boxesFor({GOLD, GOLDEN_TICKET}), 0);
    EXPECT_EQ(boxesFor({GOLD, GOLDEN_TICKET, ITEM}), 1);
}

TEST(ABrokenFight, EndsOnTheServerToo) {
    BattleGround ground;
    auto& player = ground.device.player;
    ground.device.ask(
        player.world().DungeonEnter(WORLD_TYPE::DUNGEON, 1, 1, make<Party>(), DUNGEON_DIFFICULTY::EASY, false));
    EXPECT_TRUE(player.battleRewards);
    ground.hero(1100, 1, 0);
    ground.entry.Stage = 99; // the tables have no such stage
    const BoxScript boxes;
    ground.begin();
    World::run(120);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "TEXT_DUNGEON_NOTENTER");
    // Rewards that are left over from this battle could make a golden cat appear in the next one.
    EXPECT_FALSE(player.battleRewards);
}

TEST(AFallenParty, IsReplacedForAPrice) {
    BattleGround ground;
    ground.realHero(1100, 3, 1, 0);
    Battle& battle = ground.begin();
    World::run(120);
    auto& player = ground.device.player;
    auto fresh = make<CharacterInformation>();
    fresh->id = 7;
    fresh->vnum = 3100;
    fresh->star_rate = 3;
    ground.loadHero(*fresh);
    player.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    player.charInfo->set(7, fresh);
    EXPECT_TRUE(std::get<0>(ground.device.ask(
        player.world().DungeonEnter(WORLD_TYPE::DUNGEON, 1, 1, make<Party>(), DUNGEON_DIFFICULTY::EASY, false))));
    player.userinfo->cash = 500;
    const auto answer = make<Battle::NewParty>();
    answer->isChosen = true;
    Battle::chooseNewParty = [=](Battle&) { return answer; };
    EXPECT_FALSE(ground.device.ask(battle.ContinueGame())); // the player has declined: `party` is null
    answer->party = make<Party>(0, std::vector<int64_t>{7, 0, 0, 0, 0, 0, 0, 0});
    {
        const BoxScript boxes;
        UserDataManagerStandalone::latency = []() -> Task<> { throw std::runtime_error("refused"); };
        const Guard accepts([] { UserDataManagerStandalone::latency = {}; });
        EXPECT_FALSE(ground.device.ask(battle.ContinueGame()));
        ASSERT_EQ(boxes.shown.size(), 1u); // the player has agreed to pay, so he must learn that nothing was bought
        EXPECT_EQ(boxes.shown[0].text, "Text_NotBought");
    }
    EXPECT_TRUE(ground.device.ask(battle.ContinueGame()));
    EXPECT_EQ(player.userinfo->cash, 480);
    ASSERT_EQ(battle.Players().size(), 1u);
    EXPECT_EQ(unitOf(battle.Players()[0].get())->characterInfo->Id, 7);
    EXPECT_TRUE(unitOf(battle.Players()[0].get())->reviveNoDamage);
}

// ---- Every kind of battle, with its three ends ----

enum class End { Won, Lost, GivenUp };

class SpecialBattles : public testing::TestWithParam<std::tuple<WORLD_TYPE, End>> {
protected:
    static bool isArena(WORLD_TYPE world) {
        using enum WORLD_TYPE;
        return world == ARENA_OFFENSE || world == ARENATWO || world == FRIEND_BATTLE || world == GUILDARENA;
    }
};

TEST_P(SpecialBattles, EndAsTheyShould) {
    const auto [world, end] = GetParam();
    BattleGround ground(1, world == WORLD_TYPE::GUILDPRACTICE || world == WORLD_TYPE::GUILDPRACTICE_CONTINUE
                               ? WORLD_TYPE::GUILDRAID
                               : world);
    ground.entry.world = world;
    ground.entry.raidInfo = make<GuildRaidInfo>();
    ground.entry.raidInfo->current_zone = 3; // the last zone
    if (world == WORLD_TYPE::GUILDPRACTICE) Battle::Zone = 4;
    if (world == WORLD_TYPE::GUILDRAID) World::make("Server").add<RaidServer>().userinfo = make<UserInfo>();
    if (isArena(world))
        for (int hero : {1100, 32500}) ground.oppose(BattleGround::recordOf(hero, 3, 1));
    if (end == End::Won)
        for (int place = 0; place < 3; place++) {
            PlayerController& hero = ground.hero(1100, 60, place);
            makeStrong(hero);
            hero.AreaAttackEnable = true; // also hits the guards of the raid, who make other monsters invincible
        }
    else ground.realHero(3100, 1, 1, 0).characterInfo->ATK = 1;
    Battle& battle = ground.begin();
    if (end != End::GivenUp) {
        ground.run(battle, 700);
        // The world boss cannot be killed.
        const bool isWon = end == End::Won && world != WORLD_TYPE::WORLDBOSS;
        EXPECT_EQ(ground.screen->results, std::vector<int>{isWon ? Battle::WIN : Battle::LOSE});
        EXPECT_EQ(ground.device.complaints(), "");
        return;
    }
    ground.run(battle, 4);
    battle.object().send("SetLevelEnded");
    battle.object().destroy();
    World::run(3);
    EXPECT_FALSE(findAny<PlayerController>());
    EXPECT_TRUE(ground.screen->results.empty());
}

static std::string nameOf(const testing::TestParamInfo<std::tuple<WORLD_TYPE, End>>& info) {
    const auto [world, end] = info.param;
    return std::string(enumText(world)) + (end == End::Won ? "_Won" : end == End::Lost ? "_Lost" : "_GivenUp");
}
INSTANTIATE_TEST_SUITE_P(
    Each, SpecialBattles,
    testing::Combine(testing::Values(WORLD_TYPE::ARENA_OFFENSE, WORLD_TYPE::ARENATWO, WORLD_TYPE::FRIEND_BATTLE,
                                     WORLD_TYPE::GUILDARENA, WORLD_TYPE::GUILDRAID, WORLD_TYPE::GUILDPRACTICE,
                                     WORLD_TYPE::GUILDPRACTICE_CONTINUE, WORLD_TYPE::GOLDENCAT, WORLD_TYPE::WORLDBOSS),
                     testing::Values(End::Won, End::Lost, End::GivenUp)),
    nameOf);

} // namespace
} // namespace game
