#include "client/battle/orders/StandingOrder.h"
#include "client/battle/skills/Skill_GlobalEnemy.h"
#include "client/battle_view/GroundCircle.h"
#include "engine/draw/MeshRenderer.h"
#include "tests/client/battle_ui/HudGround.h"

namespace game {
namespace {

struct Signs : HudGround {
    Signs() { makeHud(); }
    static int shownRings() {
        int count = 0;
        for (const Object* ring : findObjects("Struck(Clone)")) count += ring->isActive();
        return count;
    }
    static float shownRadius() { // radius of the circle that the player sees; 0: no circle
        for (const GroundCircle& circle : componentsOf<GroundCircle>()) {
            const auto* renderer = circle.object().component<MeshRenderer>();
            if (circle.isActive()) return renderer->bounds().size().x / 2 * renderer->material()->number("_Reach");
        }
        return 0;
    }
};

TEST_F(Signs, ABombStrikesThoseWhoStandInItsCircle) {
    PlayerController &carrier = ground.hero(1100, 10, 0), &friendly = ground.hero(3100, 10, 1);
    PlayerController& enemy = ground.monster(900100, 10, 0);
    begin();
    for (const float aside : {-0.1f, 0.1f}) {
        for (auto* unit : {&carrier, &friendly}) {
            unit->bTutorialControl = unit->ManualDeltaPositionMode = true;
            unit->characterInfo->HP = unit->characterInfo->HPMaximum;
        }
        carrier.transform().setPosition({});
        carrier.ActiveStatus(enemy, EffectType::Bomb, 10, 0.3f);
        World::run(1);
        ASSERT_GT(shownRadius(), 1);
        friendly.transform().setPosition({shownRadius() + aside, 0, 0});
        World::run(2);
        EXPECT_EQ(shownRings(), aside < 0 ? 2 : 1) << "the bomb strikes its bearer, too";
        World::run(60);
        EXPECT_EQ(friendly.HPRate() < 1, aside < 0) << aside;
        EXPECT_LT(carrier.HPRate(), 1);
        EXPECT_EQ(shownRadius(), 0);
        EXPECT_EQ(shownRings(), 0);
    }
}

TEST_F(Signs, RingsShowWhomAStrikeWillReach) {
    PlayerController &hero = ground.hero(1100, 10, 0), &enemy = ground.monster(900100, 10, 0);
    begin();
    auto& strike = enemy.object().add<Skill_GlobalEnemy>();
    strike.owner = enemy;
    strike.Radius = 2;
    strike.GlobalAttackCount = 1;
    strike.AmountBase = Skill::AmountBaseType::HPTargetMaximum;
    strike.Amount = 0.1f;
    for (const float aside : {-0.1f, 0.1f}) {
        enemy.bTutorialControl = hero.bTutorialControl = hero.ManualDeltaPositionMode = true;
        hero.characterInfo->HP = hero.characterInfo->HPMaximum;
        hero.transform().setPosition({strike.Radius + hero.move_radius() + aside, 0, 0});
        Skill_Strikes::AttackInfo series;
        series.EffectTime = battleTime();
        series.StartTime = battleTime() + 0.3f;
        strike.SetAttackInfo(series);
        World::run(2);
        EXPECT_EQ(shownRings(), aside < 0) << aside;
        World::run(60);
        EXPECT_EQ(hero.HPRate() < 1, aside < 0) << aside;
    }
}

TEST_F(Signs, SayWhetherToLeaveAPlaceOrToStopWhoeverStrikesThere) {
    PlayerController& enemy = ground.monster(900100, 10, 0);
    ground.hero(1100, 10, 0);
    begin();
    auto& strike = enemy.object().add<Skill_GlobalEnemy>();
    strike.owner = enemy;
    strike.Radius = 2;
    strike.GlobalAttackCount = 1;
    strike.GlobalWake = 1;
    const Object& leave = *findObject("Leave")->find("Plate");
    for (const bool canBeSpoilt : {false, true}) {
        strike.CanBeSpoilt = canBeSpoilt;
        Skill_Strikes::AttackInfo series;
        series.EffectTime = battleTime();
        series.StartTime = battleTime() + strike.GlobalWake;
        strike.SetAttackInfo(series);
        World::run(2);
        EXPECT_EQ(leave.isShown(), !canBeSpoilt);
        EXPECT_EQ(hud->characterBars.at(enemy).Badge->isShown(), canBeSpoilt);
        World::run(90);
        EXPECT_FALSE(leave.isShown());
    }
}

TEST_F(Signs, RingsShowWhoObeysAndWhomAnOrderMeans) {
    PlayerController &hero = ground.hero(1100, 10, 0), &friendly = ground.hero(3100, 10, 1);
    PlayerController &enemy = ground.monster(900100, 10, 0), &other = ground.monster(900100, 10, 1);
    begin();
    const auto isOrdered = [](const PlayerController& unit) {
        return unit.Marker->component<ObjectRenderer>()->material()->name() == "ring.ordered";
    };
    sendTo(hero, enemy.object());
    World::run(2);
    EXPECT_TRUE(isOrdered(hero) && isOrdered(enemy));
    EXPECT_FALSE(isOrdered(friendly) || isOrdered(other));
    hero.object().need<StandingOrder>().Forget();
    World::run(2);
    EXPECT_FALSE(isOrdered(hero) || isOrdered(enemy));
}

} // namespace
} // namespace game
