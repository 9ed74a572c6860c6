/*
 * Casts one skill of each kind in a fresh fight and compares what all units received with an
 * expected text. Each row holds the skill's component line, the target and the time to wait. The
 * test places the units with caster(), runs the skill with cast(), reads the outcome with seen(),
 * and finally checks that the skill has ended and used up its gauge.
 */
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

struct Cast {
    const char* kind;
    const char* values;
    const char* at;
    // Must be long enough for the whole skill, including flights and pauses, because the test also
    // expects that it no longer plays.
    float seconds;
    // Units stand in the fixed order of seen(), but the entries of one unit in order of time. "100
    // Hold 3s" thus means that the hit came before the status.
    const char* result;
};
// GoogleTest finds this function by its name and argument, and prints the kind instead of the
// bytes of the struct.
void PrintTo(const Cast& cast, std::ostream* out) { *out << cast.kind; }

class SkillKinds : public SkillCasts, public testing::WithParamInterface<Cast> {};

TEST_P(SkillKinds, ReachesTheRightUnits) {
    auto& [kind, values, at, seconds, result] = GetParam();
    // Adds a motion unless the row names one. "AnimName_Ready=" does not contain "AnimName=", so
    // such a row still gets the usual motion.
    const std::string motion = std::string(values).find("AnimName=") == std::string::npos ? "AnimName=Skill01" : "";
    Skill& skill = caster(format("{0} Range=0 {1} {2}", kind, motion, values));
    cast(skill, at, seconds);
    EXPECT_EQ(seen(), result);
    // The gauge fills again as time passes, so it may hold about as much as the seconds waited.
    // The 0.1 leaves room for a few frames.
    EXPECT_LT(skill.skillTime, seconds + 0.1f); // the cast has emptied the gauge
    EXPECT_FALSE(skill.IsPlaying());
}

// Aimed at "side", the dagger passes about 0.5 from "near" and strikes her too, but it misses
// "far" by about 1.5. Aimed at "far", it leaves out "side", who stands 1 beside its path.
INSTANTIATE_TEST_SUITE_P(
    Shots, SkillKinds,
    testing::Values(
        Cast{"Skill_Projectile",
             "Projectile=@shots/Bolt AmountBase=AttackPoint ProjectileCount=2 Status1_Type=Hold "
             "Status1_Duration=3",
             "near", 3, "near 100 Hold 3s 100 Hold 3s"},
        // The marshmallow bumps into its victim, comes to rest and explodes.
        Cast{"Skill_Projectile", "Projectile=@shots/Marshmallow AmountBase=AttackPoint", "side", 6,
             "near 100, side 0 100"},
        // The dagger is a boomerang, and flies on through its target. Everybody whom it strikes gets the status.
        Cast{"Skill_Projectile", "Projectile=@shots/Dagger AmountBase=AttackPoint Status1_Type=Hold Status1_Duration=3",
             "far", 3, "near 100 Hold 3s, far 100 Hold 3s"},
        Cast{"Skill_Projectile", "Projectile=@shots/Dagger AmountBase=AttackPoint", "side", 3, "near 100, side 100"}));

INSTANTIATE_TEST_SUITE_P(
    Beams, SkillKinds,
    testing::Values(Cast{"Skill_LineEnemy",
                         "AmountBase=AttackPoint LineInterval=0.5 LineDuration=1.2 LineIncAmountRate=0.5 "
                         "Status1_Type=DefPointDown Status1_Duration=4",
                         "near", 4, "near DefPointDown 4s 100 150 200"},
                    Cast{"Skill_LineTeam", "AmountBase=HPMaximum Amount=0.05 LineInterval=0.5 LineDuration=1.2", "hurt",
                         4, "hurt +50 +50 +50"},
                    // A petrifying beam prefers some jobs. Here all enemies have the same job, so it strikes the first
                    // one.
                    Cast{"Skill_LineTarget",
                         "AmountBase=AttackPoint LineInterval=1 LineDuration=0.5 Status1_Type=Stone "
                         "Status1_Duration=2",
                         "far", 4, "near Stone 2s 100"}));

// Three links are just enough for the three units of a side, and each is reached once. The chain
// for the team begins at "hurt", though the text names the caster first. Without a
// Status1_Duration, a status lasts 5 seconds.
INSTANTIATE_TEST_SUITE_P(
    Chains, SkillKinds,
    testing::Values(Cast{"Skill_ChainEnemy", "Projectile=@shots/Wave AmountBase=AttackPoint ChainCount=3", "near", 6,
                         "near 100, side 100, far 100"},
                    Cast{"Skill_ChainTeam",
                         "Projectile=@shots/Song AmountBase=AttackPoint ChainCount=3 Status1_Type=ResistUp "
                         "AnimName=Channel",
                         "hurt", 6, "caster +100 ResistUp 5s, hurt +100 ResistUp 5s, friend +100 ResistUp 5s"},
                    Cast{"Skill_ChainEnemyContinue", "Projectile=@shots/Coin AmountBase=AttackPoint ChainCount=3",
                         "near", 6, "near 100, side 100, far 100"},
                    Cast{"Skill_ChainTeamContinue",
                         "Projectile=@shots/LuckyCoin AmountBase=AttackPoint ChainCount=3 Status1_Type=ResistUp",
                         "hurt", 6, "caster +100 ResistUp 5s, hurt +100 ResistUp 5s, friend +100 ResistUp 5s"}));

// The leap ends at "far", and "side" is almost 2 away from there, well outside the radius of 0.9.
// The rush covers at most 4 * 0.8 = 3.2, so even with its radius of 1 it falls short of "far" at
// 4.5. Its two attacks strike both nearer enemies twice.
INSTANTIATE_TEST_SUITE_P(
    Movement, SkillKinds,
    testing::Values(Cast{"Skill_LeapAttack",
                         "AmountBase=AttackPoint TargetCount=0 Radius=0.9 AnimName=Leap IgnoreRootMotionCollision",
                         "far", 3, "far 100"},
                    Cast{"Skill_Rush",
                         "AmountBase=AttackPoint TargetCount=0 Radius=1 Degree=180 RushSpeed=4 RushDuration=0.8 "
                         "RushAttackCount=2 AnimName=Charge AnimName_Loop=ChargeRun AnimName_End=ChargeEnd",
                         "near", 5, "near 100 100, side 100 100"}));

// Here the status comes before the damage in each round. Three rounds of 0.5 after a wait of 1 fit
// into the 4 seconds. The heal gives half of the attack of 100, twice. The last row is cast at
// "near", but all its heals reach the caster.
INSTANTIATE_TEST_SUITE_P(
    Magic, SkillKinds,
    testing::Values(Cast{"Skill_MagicTarget",
                         "AmountBase=AttackPoint MagicCount=3 MagicInterval=0.5 MagicPreWait=1 Status1_Type=Hold",
                         "near", 4, "near Hold 5s 100 Hold 5s 100 Hold 5s 100"},
                    Cast{"Skill_MagicTarget",
                         "skillTarget=Team HealAmountBase=AttackPoint HealAmount=0.5 MagicCount=2 MagicInterval=0.5",
                         "hurt", 4, "hurt +50 +50"},
                    Cast{"Skill_MagicRandom", "Interaction=None TargetCount=0 Radius=0.1 HealAmountBase=AttackPoint",
                         "near", 6, "caster +100 +100 +100 +100"}));

// The attack is long but narrow: "near" and "far" stand straight ahead within 5, while "side" is
// about 20 degrees off and escapes the 10 degrees.
INSTANTIATE_TEST_SUITE_P(
    Keepers, SkillKinds,
    testing::Values(Cast{"Skill_KeeperAttack", "AmountBase=AttackPoint TargetCount=0 Radius=5 Degree=10", "near", 3,
                         "near 100, far 100"},
                    Cast{"Skill_KeeperHeal", "AmountBase=AttackPoint Status1_Type=ResistUp Status1_Duration=1", "hurt",
                         4, "hurt ResistUp 1s +100"}));

// The small radius of 0.5 shows that the caster really strikes at "far", 4.5 from where he began,
// and that nobody else is close enough to suffer.
INSTANTIATE_TEST_SUITE_P(Teleports, SkillKinds,
                         testing::Values(Cast{"Skill_TeleportAttack",
                                              "AmountBase=AttackPoint TargetCount=0 Radius=0.5 AnimName_Ready=Vanish",
                                              "far", 4, "far 100"},
                                         Cast{"Skill_TeleportHideAttack",
                                              "AmountBase=AttackPoint TargetCount=0 Radius=0.5", "far", 4, "far 100"},
                                         Cast{"Skill_TeleportHeal", "AmountBase=AttackPoint", "hurt", 4, "hurt +100"},
                                         Cast{"Skill_TeleportProjectile",
                                              "Projectile=@shots/Bolt AmountBase=AttackPoint", "far", 4, "far 100"}));

// The numbers of strikes come from different values: two spawns with one attack each give two, and
// so do one attack and one wake. A radius of 20 covers all enemies, while 0.2 or 0.3 leaves only
// the target. In the last row, four strikes meet three enemies, so one of them is struck twice.
INSTANTIATE_TEST_SUITE_P(
    Strikes, SkillKinds,
    testing::Values(Cast{"Skill_GlobalEnemy",
                         "AmountBase=AttackPoint Radius=0.3 GlobalAttackCount=2 Status1_Type=DefPointDown", "side", 4,
                         "side DefPointDown 5s 100 DefPointDown 5s 100"},
                    Cast{"Skill_GlobalTeam", "AmountBase=AttackPoint Amount=0.5 Radius=0.3 GlobalAttackCount=3", "hurt",
                         5, "hurt +50 +50 +50"},
                    Cast{"Skill_GlobalKrakenAttack",
                         "AmountBase=AttackPoint Radius=0.2 GlobalAttackCount=1 GlobalWake=1 AnimName=Run", "far", 3,
                         "far 100 100"},
                    Cast{"Skill_HideGlobalEnemy",
                         "AmountBase=AttackPoint Interaction=None Radius=20 GlobalAttackCount=2 GlobalWait", "near", 5,
                         "near 100 100, side 100 100, far 100 100"},
                    Cast{"Skill_HideTargetAround",
                         "AmountBase=AttackPoint Radius=0.3 diameter=0.1 GlobalSpawnCount=2 GlobalAttackCount=1", "far",
                         5, "far 100 100"},
                    // This skill never strikes an enemy twice in a row while another one is in reach.
                    Cast{"Skill_AttackHide", "AmountBase=AttackPoint TargetCount=0 Radius=2.5 AttackCount=4", "near", 4,
                         "near 100 100, side 100, far 100"}));

} // namespace
} // namespace game
