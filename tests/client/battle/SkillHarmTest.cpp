#include "client/battle/dangers/SkillHarm.h"

#include "client/battle/dangers/LightSleeper.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/skills/Skill_Attack.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

struct SkillHarmTest : SkillCasts {
    // Returns for example "sure near far": the skill's button shows a warning, and the skill could wake a sleeper if it
    // was aimed at "near" or "far". Without a warning, the text begins with "none".
    std::string warning(const Skill& skill) {
        const auto harm = harmOf(skill);
        std::string text = harm ? "sure" : "none";
        for (const char* name : {"near", "side", "far"})
            if (couldWake(skill, unit(name))) text += std::string(" ") + name;
        return text;
    }
};

TEST_F(SkillHarmTest, TellsWhoeverWouldWakeASleeper) {
    auto& skill = caster("Skill_LeapAttack AnimName=Skill01 Range=5 Radius=0.8 AmountBase=AttackPoint TargetCount=0");
    unit("far").object().add<Sleeper>();
    pass(0.1f);
    EXPECT_EQ(warning(skill), "none side far");
    skill.Radius = 3;
    EXPECT_EQ(warning(skill), "sure near side far");
    skill.TargetCount = 1;
    EXPECT_EQ(warning(skill), "none far");
}

// The caster of this taunt fights nobody, so he will walk to the nearest enemy and cast it there.
TEST_F(SkillHarmTest, TellsOfATauntWhereItWillBegin) {
    auto& skill = caster(
        "Skill_Attack AnimName=Skill01 Interaction=None Range=1 Radius=2 AmountBase=AttackPoint "
        "TargetCount=0 Status1_Type=Aggro");
    unit("far").object().add<Sleeper>();
    pass(0.1f);
    EXPECT_FALSE(harmOf(skill));
    unit("near").characterInfo->HP = 0;
    EXPECT_TRUE(harmOf(skill)) << "the next one stands beside the sleeper";
}

// A boomerang is thrown at one enemy, but strikes everybody on its way.
TEST_F(SkillHarmTest, TellsWhereABoomerangWouldWakeASleeper) {
    auto& skill = caster("Skill_Projectile AnimName=Skill01 Range=4 Radius=0 Projectile=@shots/Dagger");
    unit("far").object().add<Sleeper>();
    pass(0.1f);
    EXPECT_EQ(warning(skill), "sure near side far");
}

TEST_F(SkillHarmTest, TellsOfNoiseOnlyWhileTheNextOneWakes) {
    auto& skill = caster("Skill_Attack AnimName=Skill01 Range=0 AmountBase=AttackPoint");
    Object& librarian = unit("far").object();
    librarian.add<Sleeper>();
    auto& ears = librarian.add<LightSleeper>();
    ears.Loud = 0.45f;
    ears.Fades = 0.05f;
    pass(0.1f);
    EXPECT_EQ(warning(skill), "none far");
    for (int loudly = 0; loudly < 2; loudly++) cast(skill, "near", 2);
    EXPECT_EQ(warning(skill), "sure near side far");
    pass(harmOf(skill)->seconds + 0.1f);
    EXPECT_EQ(warning(skill), "none far");
    auto& other = unit("friend").object().add<Skill_Attack>();
    other.owner = unit("friend");
    other.castAt = -1;
    other.ForceMaxSkillCost();
    rememberAimed(other);
    EXPECT_EQ(warning(skill), "sure near side far") << "that one comes first";
    unit("friend").object().component<StandingOrder>()->Forget();
    cast(skill, "near", 2);
    EXPECT_TRUE(unit("far").IsSleep());
    cast(skill, "near", 2);
    EXPECT_FALSE(unit("far").IsSleep());
}

} // namespace
} // namespace game
