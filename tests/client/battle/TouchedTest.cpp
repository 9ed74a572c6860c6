#include <gtest/gtest.h>

#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/skills/Skill_Attack.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

class TouchedSkill : public SkillCasts {
protected:
    // Adds a hero and a foe at this distance. Returns the hero's skill.
    Skill& skillAgainstFoe(float distance, float range) {
        PlayerController& hero = place("hero", names::Player, {0, 0, 0});
        PlayerController& foe = place("foe", names::Monster, {distance, 0, 0});
        ground.begin(true);
        pass(0.1f);
        for (auto* unit : {&hero, &foe}) unit->characterInfo->HP = unit->characterInfo->HPMaximum = 100000;
        hero.bTutorialControl = false;
        auto& skill = hero.object().add<Skill_Attack>();
        skill.owner = hero;
        skill.Range = range;
        skill.Cost = 10;
        pass(0.1f);
        return skill;
    }
    void touch(Skill& skill) { skill.SelectedSkillInteraction({&unit("foe").object()}); }
    // Touches a skill 1.4 seconds before it is ready. The foe is in its range.
    Skill& touchEarly() {
        Skill& skill = skillAgainstFoe(1, 3);
        skill.SetSkillTime(skill.Cost - 1.4f);
        touch(skill);
        return skill;
    }
};

// The hero was stunned on his way to the target. Before he can go on, he has to step aside for a friend with a bomb.
TEST_F(TouchedSkill, IsCastThoughItsHeroMakesRoomForABomb) {
    PlayerController& hero = place("hero", names::Player, {0, 0, 0});
    PlayerController& bearer = place("bearer", names::Player, {-3, 0, 0});
    PlayerController& foe = place("foe", names::Monster, {4, 0, 0});
    ground.begin(true);
    pass(0.1f);
    for (auto* unit : {&hero, &bearer, &foe}) unit->characterInfo->HP = unit->characterInfo->HPMaximum = 100000;
    hero.bTutorialControl = bearer.bTutorialControl = false;
    auto& skill = hero.object().add<Skill_Attack>();
    skill.owner = hero;
    skill.Range = 1;
    skill.ForceMaxSkillCost();
    skill.SelectedSkillInteraction({&foe.object()});
    pass(0.2f);
    hero.ActiveStatus(foe, EffectType::Stun, 1, 1);
    pass(0.2f);
    bearer.ActiveStatus(foe, EffectType::Bomb, 1, 8);
    sendTo(bearer, hero.LandPosition() + Vector3{-0.8f, 0, 0});
    pass(4.5f);
    EXPECT_GT(skill.castAt, 0);
}

// The strike of `first` must not count as a strike of `next`, whose target is invisible.
TEST_F(TouchedSkill, IsNotLostByTheBlowOfAnotherOne) {
    auto& first = caster<Skill_Attack>("Skill_Attack");
    auto& next = first.object().add<Skill_Attack>();
    next.owner = first.owner;
    next.Cost = 20;
    next.SetSkillTime(0);
    next.target = unit("far");
    next.target->OnInvisible(5);
    int words = 0;
    UnitWords::say = [&](PlayerController&, const std::string&) { words++; };
    first.inSkillAction = true;
    first.object().send("OnSkillAttack", 0);
    EXPECT_TRUE(first.hasStruck);
    EXPECT_FALSE(next.EnoughCost());
    EXPECT_EQ(words, 0);
}

// While the hero waits for the skill to charge, an enemy takes its charge away. The hero must then not cast it.
TEST_F(TouchedSkill, IsNotCastWhenItLosesItsGaugeBeforeItWasReady) {
    Skill& skill = touchEarly();
    pass(0.3f);
    ASSERT_TRUE(skill.owner->StateName() == "SkillMove");
    skill.SetSkillTime(0);
    pass(1);
    EXPECT_EQ(skill.castAt, 0);
}

// The skill was charged when the hero began to walk to his target. He must cast it even if it loses charge on the way.
TEST_F(TouchedSkill, IsNotDelayedByWhatItsGaugeLosesOnTheWay) {
    Skill& skill = skillAgainstFoe(4, 1);
    const PlayerController& hero = unit("hero");
    skill.ForceMaxSkillCost();
    touch(skill);
    pass(0.1f);
    ASSERT_TRUE(hero.bMoveState);
    skill.SetSkillTime(skill.Cost - 1.7f);
    while (hero.bMoveState) pass(0.05f);
    pass(0.05f);
    EXPECT_GT(skill.castAt, 0);
}

TEST_F(TouchedSkill, IsNotCastBeforeItIsReadyInTheArenaEither) {
    ground.entry.world = WORLD_TYPE::FRIEND_BATTLE;
    Skill& skill = touchEarly();
    pass(1);
    EXPECT_EQ(skill.castAt, 0);
    pass(1);
    EXPECT_GT(skill.castAt, 0);
}

} // namespace
} // namespace game
