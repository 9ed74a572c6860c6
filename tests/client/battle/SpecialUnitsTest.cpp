#include <gtest/gtest.h>

#include "client/battle/blows/AI_Grun.h"
#include "client/battle/blows/AI_Minion.h"
#include "client/battle/dangers/CoinController.h"
#include "client/battle/dangers/EliteScript.h"
#include "client/battle/dangers/PlayerController_GoldenCat.h"
#include "client/battle/dangers/PlayerController_Grun.h"
#include "client/battle/dangers/PlayerController_Keeper.h"
#include "client/battle/dangers/PlayerController_KingSlime.h"
#include "client/battle/dangers/PlayerController_Tower.h"
#include "client/battle/dangers/PlayerController_WorldBoss.h"
#include "client/battle/skills/Skill_Attack.h"
#include "client/battle/stage/BattleGroundEvent.h"
#include "client/battle/stage/ZoneVariationObject.h"
#include "client/battle/units/AgentController.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/presentation/BreakableObject.h"
#include "client/settings/PlayerPrefsScript.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

class SpecialUnits : public testing::Test {
protected:
    explicit SpecialUnits(WORLD_TYPE world = WORLD_TYPE::DUNGEON) : ground(1, world) {}

    // Adds one of the game's monsters. The battle has no waves, so no other monsters come.
    template <class Kind>
    Kind& meet(const char* name, int number, Vector3 place = {3, 0, 0}) {
        Object& object = clone(*loadTemplate(format("heroes/{0}/{1}", number / 1000, name)), place);
        object.setTag(names::Monster);
        auto& unit = *object.component<Kind>();
        unit.characterInfo = GameDataTable::Instance().GetCharacterInfo(1, number, 40, false);
        unit.characterInfo->HP = unit.characterInfo->HPMaximum = 100'000;
        unit.characterInfo->Id = -number;
        return unit;
    }
    void fight(float seconds) {
        if (!battle) {
            battle = ground.begin(true);
            for (Object& object : objectsWithTag(names::Monster)) battle->AddPlayer(&object);
        }
        World::run(seconds * 60);
    }
    static void hit(PlayerController& unit, int damage, PlayerController* attacker = nullptr) {
        HitInfo blow(attacker, &unit, damage);
        blow.IgnoreDefPoint = true;
        blow.IgnoreDefPointAmount = 1;
        unit.OnHit(blow);
    }
    BattleGround ground;
    Ref<Battle> battle;
};

TEST_F(SpecialUnits, SomeVanishAfterTheirDeath) {
    std::vector<Ref<PlayerController>> units{&meet<PlayerController_Grun>("H902800_Troll_Flint", 902800),
                                             &meet<PlayerController_KingSlime>("H902100_KingSlime", 902100, {0, 0, 3})};
    fight(1);
    for (auto& unit : units) hit(*unit, 1 << 30);
    fight(0.5);
    EXPECT_EQ(battle->KillMobs.size(), 2u);
    for (auto& unit : units) EXPECT_TRUE(unit->object().isActive());
    fight(3);
    for (auto& unit : units) EXPECT_FALSE(unit->object().isActive());
}

TEST_F(SpecialUnits, SomeStayWhereTheyAre) {
    std::vector<Ref<PlayerController>> units{
        &meet<PlayerController_KingSlime>("H902100_KingSlime", 902100, {0, 0, 3}),
        &meet<PlayerController_Keeper>("H902600_Idol", 902600, {4, 0, -2}),
        &meet<PlayerController_Tower>("H902700_Beacon", 902700, {3, 0, 1}),
    };
    PlayerController& hero = ground.hero(1100, 1, 0);
    hero.IgnoreAttackTarget = true;
    fight(1);
    std::vector<Vector3> places;
    for (auto& unit : units) places.push_back(unit->LandPosition());
    for (int i = 0; i < 10; i++) {
        for (auto& unit : units) hit(*unit, 10, &hero);
        fight(0.5);
    }
    for (size_t i = 0; i < units.size(); i++)
        EXPECT_LT(distance(places[i], units[i]->LandPosition()), 0.3f) << units[i]->object().name();
    EXPECT_NE(units[2]->StateName(), Name("Hit")); // only a deadly hit changes a tower's state
    hit(*units[2], 1 << 30);
    EXPECT_EQ(units[2]->StateName(), Name("Hit"));
}

TEST_F(SpecialUnits, AKeeperLooksAtItsTarget) {
    auto& idol = meet<PlayerController_Keeper>("H902600_Idol", 902600);
    PlayerController& hero = ground.hero(1100, 1, 0);
    hero.IgnoreAttackTarget = true;
    idol.object().component<AI_Base>()->setEnabled(false); // the idol casts no skill
    const Transform& neck = idol.object().find("Bip001 Neck1")->transform();
    fight(1);
    for (float side : {-1.0f, 1.0f}) {
        idol.attackTarget = hero.object();
        hero.transform().setPosition(idol.transform().position() + Vector3{side * 3, 0, 0});
        for (int frame = 0; frame < 90; frame++) {
            const Vector3 before = neck.forward();
            fight(1.0f / 60);
            EXPECT_LT(angleBetween(before, neck.forward()), 25);
        }
        EXPECT_GT(neck.forward().x * side, 0.6f);
    }
}

// The game lists a monster's immunities for the player, so they must hold in fights.
TEST_F(SpecialUnits, AreImmuneToWhatTheTableSays) {
    auto& idol = meet<PlayerController_Keeper>("H902600_Idol", 902600);
    fight(1);
    auto take = [&](EffectType type) { return idol.ActiveStatus(nullptr, type, 1, 5); };
    EXPECT_FALSE(take(EffectType::AirHold));
    EXPECT_TRUE(take(EffectType::Stun));
}

TEST_F(SpecialUnits, ABlowEndsTheSkillOfAHiddenKing) {
    auto& king = meet<PlayerController_KingSlime>("H902100_KingSlime", 902100);
    fight(1);
    king.skills[0]->inSkillAction = true;
    king.OnInvisible(100);
    king.SetState(king.Hit(HitInfo(nullptr, king, 1)));
    fight(0.2f); // short, so that the king doesn't cast again
    EXPECT_FALSE(king.IsPlayingSkill());
    EXPECT_FALSE(king.IsInvisible());
}

TEST_F(SpecialUnits, AMinionCastsEachSkillOnceAndDiesInTime) {
    PlayerController& minion = ground.monster<Skill_Attack, Skill_Attack, AI_Minion>(901000, 40, 0);
    int slot = 0;
    for (auto* skill : minion.object().all<Skill_Attack>()) {
        skill->Slot = slot++;
        skill->Range = 0;
        skill->AnimName = "Skill01";
    }
    minion.object().component<AI_Minion>()->LifeTIme = 20;
    PlayerController& hero = ground.hero(1100, 60, 0);
    hero.characterInfo->HPMaximum = hero.characterInfo->HP = 1 << 30;
    int casts = 0;
    for (float time = 0; time < 19; time += 1.0f / 60) {
        const bool played = minion.IsPlayingSkill();
        fight(1.0f / 60);
        casts += minion.IsPlayingSkill() && !played;
    }
    EXPECT_EQ(casts, 2);
    EXPECT_FALSE(minion.IsDead());
    fight(2);
    EXPECT_TRUE(minion.IsDead());
}

TEST_F(SpecialUnits, TheCatPaysForItsWounds) {
    auto& cat = meet<PlayerController_GoldenCat>("H902301_ThiefCatOn", 902301);
    fight(2);
    auto coins = [&] {
        fight(0.8f);
        int count = 0;
        for (CoinController& coin : componentsOf<CoinController>()) {
            count++;
            coin.Picked();
            coin.object().destroy();
        }
        return count;
    };
    hit(cat, 250);
    EXPECT_EQ(coins(), 2);
    hit(cat, 49);
    EXPECT_EQ(coins(), 0);
    EXPECT_EQ(ground.device.player.loot_battle_coins, 299);
    hit(cat, 1);
    EXPECT_EQ(coins(), 1);
    cat.GoldenCat_MoveUnits = 99;
    EXPECT_NEAR(cat.FindNextDestTarget().length(), battle->GroundSize, 0.01f);
}

TEST_F(SpecialUnits, ElitesGrowAndProtect) {
    auto& drummer = meet<PlayerController>("H903100_Goblin_Drum", 903100, {4, 0, 0});
    auto& guard = meet<PlayerController>("H903000_Guard_Moss", 903000, {0, 0, 4});
    PlayerController &near = ground.monster(901000, 40, 0), &far = ground.monster(901000, 40, 1);
    near.transform().setPosition({0.5f, 0, 3});
    far.transform().setPosition({0, 0, -4});
    for (auto* unit : {&drummer, &guard, &near, &far}) unit->IgnoreAttackTarget = true;
    fight(0.5);
    EXPECT_TRUE(near.Has(EffectType::Invincibility));
    EXPECT_FALSE(far.Has(EffectType::Invincibility));
    EXPECT_FALSE(guard.Has(EffectType::Invincibility)); // the guard does not protect himself
    EXPECT_FALSE(drummer.Has(EffectType::AttackSpeedUp));
    guard.characterInfo->HP = far.characterInfo->HP = 0;
    fight(1.2f);
    EXPECT_NEAR(drummer.Status[EffectType::AttackSpeedUp].Amount, 0.6f, 0.001f); // grown by the deaths of two friends
    EXPECT_FALSE(near.Has(EffectType::Invincibility));
}

TEST_F(SpecialUnits, AnAgentStrengthensThoseAroundIt) {
    PlayerController &near = ground.hero(1100, 1, 0), &far = ground.hero(1100, 1, 1);
    Object& banner = clone(*loadTemplate("places/Banner"), {-1, 0, 0});
    banner.setTag(names::Player);
    banner.component<AgentController>()->LifeTime = 2;
    fight(0.5);
    const int usual = far.characterInfo->ATK;
    far.transform().setPosition({4, 0, 0});
    fight(0.1f);
    EXPECT_GT(near.AttackPoint(), near.characterInfo->ATK);
    EXPECT_EQ(far.AttackPoint(), usual);
    fight(2);
    EXPECT_FALSE(findAny<AgentController>());
}

// ---- The world boss ----

class TheWorldBoss : public SpecialUnits {
protected:
    TheWorldBoss() : SpecialUnits(WORLD_TYPE::WORLDBOSS) {
        boss = meet<PlayerController_WorldBoss>("H902500_GoblinKing_Ember", 902500);
        boss->characterInfo->HPMaximum = 1000;
        hero = ground.hero(1100, 60, 0);
        hero->IgnoreAttackTarget = boss->IgnoreAttackTarget = true;
        fight(1);
    }
    Ref<PlayerController_WorldBoss> boss;
    Ref<PlayerController> hero;
};

TEST_F(TheWorldBoss, RagesInsteadOfFalling) {
    boss->characterInfo->HP = 400;
    hit(*boss, 90);
    EXPECT_EQ(boss->HP(), 310);
    EXPECT_FALSE(boss->bCrazy);
    hit(*boss, 11);
    EXPECT_EQ(boss->HP(), 310);
    EXPECT_TRUE(boss->bCrazy);
    EXPECT_TRUE(hero->IsGroggy());
    EXPECT_EQ(battle->accumulationDamage, 101);
    hit(*boss, 100); // the boss takes no damage while it rages
    EXPECT_EQ(battle->accumulationDamage, 101);
    fight(3);
    EXPECT_FALSE(boss->bCrazy);
    EXPECT_EQ(boss->characterInfo->HPMaximum, 1300);
    EXPECT_EQ(boss->HP(), 1300);
    for (int rage = 2; rage <= 5; rage++) {
        hit(*boss, 1 << 30);
        fight(3);
        EXPECT_EQ(boss->curCrazyStep, std::min(rage, 3));
        EXPECT_EQ(boss->HP(), boss->characterInfo->HPMaximum);
    }
}

TEST_F(TheWorldBoss, LimitsHitsAndTicks) {
    boss->characterInfo->HPMaximum = boss->characterInfo->HP = 10'000;
    boss->LimitDamage = 1200;
    hit(*boss, 5000);
    EXPECT_EQ(battle->accumulationDamage, 1200);
    boss->characterInfo->HP = 5000;
    battle->accumulationDamage = 0;
    boss->ImmuneFlags = 0;
    boss->Status.ActiveStatus(EffectType::Addicted, 100, 9, hero);
    boss->Status.ActiveStatus(EffectType::Poison, 0.1f, 9, hero);
    boss->Status.ActiveStatus(EffectType::Venom, 0.07f, 9, hero);
    boss->UpdateDotDamage();
    EXPECT_EQ(battle->accumulationDamage, 1200); // the three statuses would take 1300, but LimitDamage allows 1200
}

TEST_F(TheWorldBoss, CreditsHeroesOnlyWithTheHealthThatItLoses) {
    PlayerController& other = ground.hero(28500, 60, 1);
    fight(0.1f);
    boss->ImmuneFlags = 0;
    boss->characterInfo->HP = 500;
    auto& report = *BattleReportTableScript::Instance();
    for (auto* attacker : {hero.get(), &other}) {
        report.AddData(attacker->ReportID(), attacker->characterInfo.get(), true);
        boss->Status.ActiveStatus(EffectType::Addicted, 200, 9, attacker);
    }
    boss->Status.ActiveStatus(EffectType::Venom, 0.4f, 9, hero);
    // `Addicted` takes 400 of the boss's 500 health, 200 for each hero. So `Venom` can only take the last 100.
    boss->UpdateDotDamage();
    EXPECT_EQ(report.GetBattleInfo(hero->MyReportID, false)->DamageDot, 300);
    EXPECT_EQ(report.GetBattleInfo(other.MyReportID, false)->DamageDot, 200);
}

TEST_F(TheWorldBoss, WithoutFormsOnlyRecovers) {
    boss->crazyFXList.clear();
    boss->crazyImmuneList.clear();
    hit(*boss, 900);
    fight(3);
    EXPECT_EQ(boss->curCrazyStep, 0);
    EXPECT_EQ(boss->HP(), 1000);
}

TEST_F(TheWorldBoss, EndsTheFightOfAllHeroesAtItsTime) {
    const Vector3 toBoss = (boss->LandPosition() - hero->LandPosition()).normalized();
    hero->SetRotation(Quaternion::looking(-toBoss));
    boss->CheckSpecialTime(570);
    EXPECT_FALSE(hero->IsDead());
    boss->CheckSpecialTime(570.1f);
    EXPECT_TRUE(hero->IsDead());
    fight(0.1f);
    EXPECT_GT(dot(hero->transform().forward(), toBoss), 0.9f); // he falls facing his killer
}

// ---- Objects ----

TEST_F(SpecialUnits, SkillsBreakAJarBesideTheirVictim) {
    Object& object = clone(*loadTemplate("places/Jar"), {4, 0, 0});
    auto& slime = meet<PlayerController>("H900100_Slime", 900100);
    World::run(2);
    Object &whole = *object.find("Whole"), &shard = *object.find("Shard1"), &foot = *object.find("Foot");
    auto strike = [&](bool bSkill) {
        HitInfo blow(nullptr, &slime, 1);
        blow.bSkill = bSkill;
        slime.OnHit(blow);
    };
    strike(true);
    for (int i = 0; i < 3; i++) strike(false);
    EXPECT_TRUE(whole.isActive());
    strike(true);
    EXPECT_FALSE(whole.isActive());
    EXPECT_TRUE(shard.isActive());
    const float before = shard.transform().position().y;
    World::run(175);
    EXPECT_NEAR(before - shard.transform().position().y, 0.5f, 0.05f);
    World::run(15);
    EXPECT_FALSE(shard.isActive());
    EXPECT_TRUE(foot.isActive());
}

TEST_F(SpecialUnits, APlaceKnowsItsZone) {
    Battle::Zone = 3;
    Object &usual = World::make("Usual"), &late = World::make("Late");
    auto& turning = usual.add<ZoneVariationObject>();
    turning.ZoneRotationEnable = true;
    turning.ZoneRotationPerZone = 45;
    late.add<ZoneVariationObject>().ZoneMinIndex = 4;
    fight(0.1f);
    EXPECT_TRUE(usual.isActive());
    EXPECT_NEAR(usual.transform().rotation().yaw(), 90, 0.1f);
    EXPECT_FALSE(late.isActive());
}

} // namespace
} // namespace game
