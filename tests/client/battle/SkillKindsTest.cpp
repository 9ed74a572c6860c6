#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

struct Cast {
    const char* skill; // with its values
    const char* at;
    float seconds;
    const char* result;
};
void PrintTo(const Cast& cast, std::ostream* out) { *out << cast.skill; }

class SkillKinds : public SkillCasts, public testing::WithParamInterface<Cast> {};

TEST_P(SkillKinds, ReachesTheRightUnits) {
    auto& [skill, at, seconds, result] = GetParam();
    Skill& cast = caster(std::string(skill) + " AnimName=Skill01 Range=0");
    SkillCasts::cast(cast, at, seconds);
    EXPECT_EQ(seen(), result);
    EXPECT_LT(cast.skillTime, seconds + 0.1f); // the cast has emptied the gauge
    EXPECT_FALSE(cast.IsPlaying());
}

INSTANTIATE_TEST_SUITE_P(Shots, SkillKinds,
                         testing::Values(Cast{"Skill_Projectile Projectile=@shots/Bolt AmountBase=AttackPoint "
                                              "ProjectileCount=2 Status1_Type=Hold Status1_Duration=3",
                                              "near", 3, "near 100 Hold 3s 100 Hold 3s"}));

} // namespace
} // namespace game
