#include <algorithm>

#include <gtest/gtest.h>

#include "client/battle/signs/UnitSign.h"
#include "client/battle/skills/Skill_Attack.h"
#include "client/battle/skills/Skill_Heal.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/draw/Graphics.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

// Whole battles in the game's own stages.

TEST(ABattle, IsWonByStrongHeroes) {
    BattleGround ground;
    for (int place = 0; place < 4; place++) ground.hero(1100, 30, place);
    Battle& battle = ground.begin();
    EXPECT_LT(ground.run(battle, 180), 120);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
    std::ranges::sort(battle.KillMobs);
    EXPECT_EQ(battle.KillMobs, (std::vector{900100, 900100, 900100, 900200, 900200, 900200, 900300, 900400, 900400}));
    EXPECT_EQ(battle.GetDeathCount(battle.Monsters()), 9);
    EXPECT_EQ(ground.device.complaints(), "");
}

TEST(ABattle, IsLostByWeakHeroes) {
    BattleGround ground;
    ground.hero(1100, 1, 0).characterInfo->HPMaximum = 50;
    Battle& battle = ground.begin();
    EXPECT_LT(ground.run(battle, 180), 120);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::LOSE});
    EXPECT_EQ(ground.device.complaints(), "");
}

// The battle is won when the monsters' leader dies, though the other monsters live a moment longer. If all heroes die
// in this moment, the result must not change.
TEST(ABattle, IsWonWithTheDeathOfTheLeader) {
    BattleGround ground;
    auto& hero = ground.hero(1100, 30, 0);
    Battle& battle = ground.begin();
    ground.run(battle, 2);
    ASSERT_GT(std::ranges::count_if(battle.Monsters(), isAlive), 1);
    PlayerController& leader = *unitOf(std::ranges::find_if(battle.Monsters(), isAlive)->get());
    eachAlive(battle.Monsters(), [&](PlayerController& foe) { foe.KeyMob = &foe == &leader; });
    battle.bAllKeyMob = false;
    battle.keyMobLength = battle.keyMobCount + 2;
    EXPECT_TRUE(UnitSign::Of(leader).empty())
        << "the crown promises that all fall, but another leader is still to come";
    battle.keyMobLength--;
    EXPECT_EQ(UnitSign::Of(leader).size(), 1u);
    leader.ActiveStatus(leader, EffectType::DamageReflection, 1, 1);
    ASSERT_EQ(UnitSign::Of(leader).size(), 1u) << "no crown while blows come back";
    EXPECT_TRUE(UnitSign::Of(leader).front().IsForbidden());
    leader.Status.ClearStatus(EffectType::DamageReflection);
    for (PlayerController* fallen : {&leader, &hero}) {
        fallen->characterInfo->HP = 0;
        fallen->SetState(fallen->Hit(HitInfo()));
        ground.run(battle, 0.1f);
    }
    EXPECT_TRUE(anyAlive(battle.Monsters()));
    ground.run(battle, 30);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
}

TEST(ABattle, LetsLaterWavesComeThroughGatesSideBySide) {
    BattleGround ground(1, WORLD_TYPE::PROP);
    Battle::Zone = 2;
    for (int place = 0; place < 4; place++) ground.heroOfLevel(1100, 100, place);
    ground.entry.object().keep();
    ground.screen->object().keep();
    ground.enterZone(2);
    const auto coming = [] { return Battle::Current() ? Battle::Current()->Monsters().size() : 0; };
    const auto passes = [&](size_t most) {
        for (int frames = 0; frames < 60 * 60 && coming() <= most; frames++) World::frame(1.0 / 60);
        return coming();
    };
    const size_t first = passes(0), all = passes(first);
    ASSERT_EQ(all, first + 4);
    std::vector<Vector3> places;
    for (size_t i = first; i < all; i++) {
        const Vector3 place = Battle::Current()->Monsters()[i]->transform().position();
        EXPECT_NEAR(place.length(), Battle::Current()->GroundSize, 0.2f);
        for (auto& other : places) EXPECT_GT(distance(place, other), 1);
        places.push_back(place);
    }
}

// Fights all waves of a stage, with skills, shots and statuses. Returns each hit with its time. `frame`: seconds of a
// frame; 0: frames of different lengths.
static std::vector<std::string> fight(uint64_t seed, double frame) {
    BattleGround ground(seed);
    PlayerPrefsScript::SetInt("DUNGEON_AutoSkill", 1);
    int place = 0;
    for (int hero : {1100, 3100, 11100, 32500}) ground.heroOfLevel(hero, 12, place++);
    const Battle& battle = ground.begin();
    for (Random pace(3); !battle.LEVEL_ENDED() && gameTime() < 300;)
        World::frame(frame > 0 ? frame : pace.range(0.002f, 0.07f));
    return ground.screen->damage;
}

TEST(ABattle, IsTheSameHitByHitAtAnyFrameRate) {
    const auto first = fight(7, 1.0 / 60);
    EXPECT_GT(first.size(), 20u);
    EXPECT_EQ(fight(7, 1.0 / 60), first);
    EXPECT_EQ(fight(7, 1.0 / 30), first);
    EXPECT_EQ(fight(7, 0), first);
    EXPECT_NE(fight(8, 1.0 / 60), first);
}

// Draws random numbers while the heroes go to the next zone, as a skill that still runs could do. The number of frames
// on the way depends on the frame rate, but must not change the next fight.
class BusyWay : public Component {
public:
    void onFrame() override {
        const Battle* battle = Battle::Current();
        if (Battle::Zone == 1 && battle && battle->PlayTime() > 0 && !battle->IsPlaying()) gameRandom().bits();
    }
};

// Fights a stage of two zones in its own scenes, with characters, effects and camera. Returns each hit with its time.
static std::vector<std::string> fightInScenes(int framesPerSecond, Graphics::Mode mode = Graphics::Mode::None,
                                              bool isWayBusy = false) {
    Graphics::start({.mode = mode, .width = 64, .height = 36});
    Graphics::setQuality(0);
    BattleGround ground(1, WORLD_TYPE::DUNGEON, 1, 2);
    PlayerPrefsScript::SetInt("DUNGEON_AutoSkill", 1);
    if (isWayBusy) ground.screen->object().add<BusyWay>();
    int place = 0;
    for (int hero : {1100, 3100, 11100, 32500}) ground.heroOfLevel(hero, 30, place++);
    ground.runStage(200, framesPerSecond);
    EXPECT_EQ(Battle::Zone, 2);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
    Graphics::stop();
    return ground.screen->damage;
}

TEST(ABattle, IsTheSameAcrossItsZonesWithAndWithoutAWindow) {
    const auto first = fightInScenes(60);
    EXPECT_GT(first.size(), 20u);
    EXPECT_EQ(fightInScenes(30), first);
    EXPECT_EQ(fightInScenes(7), first);
    EXPECT_EQ(fightInScenes(3, Graphics::Mode::Offscreen), first);
    EXPECT_EQ(fightInScenes(60, Graphics::Mode::None, true), first);
}

// Only a fault can lead to a battle without heroes. Such a battle must end all the same.
TEST(ABattle, WithoutHeroesIsLostAtOnce) {
    for (auto world : {WORLD_TYPE::DUNGEON, WORLD_TYPE::ARENA_OFFENSE, WORLD_TYPE::WORLDBOSS}) {
        SCOPED_TRACE(enumText(world));
        BattleGround ground(1, world);
        EXPECT_LT(ground.runStage(60), 1);
        EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::LOSE});
        EXPECT_EQ(ground.device.complaints(), "The battle has no heroes");
    }
}

// A winner at his start position has the state "BackToEnd" only in every second physics step. Here, each frame has two
// steps. If the battle looked for this state once per frame, it might never end.
TEST(ABattle, EndsAtOnceAtAnyFrameRate) {
    for (double first : {0.02, 0.04}) {
        BattleGround ground;
        const PlayerController& hero = ground.hero(1100, 90, 0);
        const Battle& battle = ground.begin();
        World::frame(first);
        float after = 0;
        while (!battle.LEVEL_ENDED() && after < 60 && gameTime() < 300) {
            World::frame(0.04);
            if (battle.PlayTime() == 0 || battle.IsPlaying()) continue;
            hero.transform().setPosition(hero.StartPosition);
            after += 0.04f;
        }
        EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
        EXPECT_LT(after, 12) << first;
    }
}

TEST(Stages, AllEnd) {
    for (int act = 1; act <= 3; act++)
        for (int stage = 1; stage <= 8; stage++) {
            const int level = BattleGround::levelOf(act, stage, DUNGEON_DIFFICULTY::EASY);
            if (level == 0) continue;
            SCOPED_TRACE(format("{0}-{1}", act, stage));
            BattleGround ground(1, WORLD_TYPE::DUNGEON, act, stage);
            int place = 0;
            for (int hero : {1100, 3100, 11100, 32500}) ground.heroOfLevel(hero, level, place++);
            EXPECT_LT(ground.runStage(400), 400);
            EXPECT_EQ(ground.screen->results.size(), 1u);
            EXPECT_EQ(ground.device.complaints(), "");
        }
}

// Kills, removes or hides its unit at random moments: when it is made, when it starts, when its state changes and when
// it is hurt.
class Doomed : public Component {
public:
    void onCreated() override { strike(); }
    void onStarted() override { strike(); }
    void OnStateChange(std::string) { strike(); }
    void OnDamaged(int) { strike(); }

private:
    void strike() {
        if (!luck.chance(0.01f)) return;
        PlayerController* unit = unitOf(&object());
        switch (luck.range(0, 5)) {
            case 0: return object().destroy();
            case 1: return object().destroyNow();
            case 2: return object().hide();
            case 3:
                if (unit && unit->characterInfo) unit->characterInfo->HP = 0;
                return;
            default:
                if (unit && unit->bInit) unit->OnHit(HitInfo(unit, unit, 1 << 30));
        }
    }

public:
    static inline Random luck;
};
REGISTER(Doomed, Component) { OPERATIONS(OnStateChange, OnDamaged); }

static void disturb(Battle& battle, Random& chance) {
    auto& side = chance.chance(0.5f) ? battle.Players() : battle.Monsters();
    const auto* picked = chance.pick(side);
    const Ref<PlayerController> unit = picked ? unitOf(picked->get()) : nullptr;
    // Without UnpauseGame(), the battle might stay paused for ever.
    if (!unit || !unit->bInit) return battle.UnpauseGame();
    const int what = chance.range(0, 300);
    if (what < 57) unit->ActiveStatus(unit, static_cast<EffectType>(what), 0.2f, 2);
    else if (what == 58) unit->SetDie(&unit->object());
    else if (what == 59) unit->object().destroy();
    else if (what == 60) unit->object().destroyNow();
    else if (what == 61) unit->OnHit(HitInfo(nullptr, unit, 1 << 30));
    else if (what == 62) battle.SetSlomo(chance.unit(), chance.unit(), true);
    else if (what == 63) battle.PauseGame();
    else if (what < 75) battle.UnpauseGame();
    else if (what == 75) unit->SelectTargetPos({chance.range(-9.0f, 9.0f), 0, 0});
    else if (what == 76) unit->OnInvisible(1);
    else if (what == 77) unit->object().hide();
    else if (what < 90) { // messages, which may reach dead units, too
        const Ref<Object> object = unit->object();
        HITReportInfo heal;
        heal.value = 10;
        object->send("OnHit", HitInfo(unit, unit, 10));
        if (object) object->send("OnHeal", heal);
        if (object) object->send(chance.chance(0.5f) ? Name("OnAttack") : Name("OnSkillAttack"), 0);
        if (object) object->send("OnSkillCancel");
        if (object) object->send("OnNextStage");
    }
}

TEST(ABattle, SurvivesWhateverHappens) {
    for (uint64_t seed = 1; seed <= 20; seed++) {
        SCOPED_TRACE(seed);
        BattleGround ground(seed);
        Doomed::luck.seed(seed);
        for (int place = 0; place < 5; place++) ground.hero<Skill_Attack, Skill_Heal, Doomed>(1100, 10, place);
        Battle& battle = ground.begin();
        Random chance(seed);
        // The time limit is long: nobody attacks a hidden unit, so a battle may have to wait until disturb() kills it.
        while (!battle.LEVEL_ENDED() && gameTime() < 2000) {
            World::frame(chance.range(0.005f, 0.1f));
            disturb(battle, chance);
        }
        EXPECT_TRUE(battle.LEVEL_ENDED());
    }
}

// Changes to the next zone at random moments, while units die, vanish or get statuses.
TEST(ABattle, SurvivesChangesOfItsZone) {
    for (uint64_t seed = 1; seed <= 5; seed++) {
        SCOPED_TRACE(seed);
        BattleGround ground(seed);
        ground.entry.object().keep();
        ground.screen->object().keep();
        for (int place = 0; place < 4; place++) ground.heroOfLevel(1100, 20, place);
        ground.enterZone(1);
        Random chance(seed);
        for (int i = 0; i < 3000; i++) {
            World::frame(chance.range(0.005f, 0.1f));
            Battle* battle = Battle::Current();
            if (battle) disturb(*battle, chance);
            if (battle && chance.chance(0.003f)) battle->start(battle->NextStage(chance.chance(0.5f)));
        }
    }
}

} // namespace
} // namespace game
