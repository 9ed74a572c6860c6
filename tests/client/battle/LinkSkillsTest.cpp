#include "client/battle/dangers/FixedSign.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/skills/Skill_LinkEnemy.h"
#include "client/battle/skills/Skill_LinkTarget.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

// How a hit of 100 on a linked unit is shared.
struct Share {
    const char* skill;
    const char* on;
    const char* lost; // health lost by "caster", "hurt", "friend", "near", "side" and "far"
};
void PrintTo(const Share& share, std::ostream* out) { *out << share.skill << " on " << share.on; }

class Links : public SkillCasts, public testing::WithParamInterface<Share> {
protected:
    std::string lost() {
        std::string all;
        for (const char* name : {"caster", "hurt", "friend", "near", "side", "far"})
            all += format("{0} ", (std::string(name) == "hurt" ? 500 : 1000) - unit(name).HP());
        return all;
    }
    void strike(const std::string& victim, const std::string& attacker, int damage = 100) {
        unit(victim).object().send("OnHit", HitInfo(unit(attacker), unit(victim), damage));
    }
};

TEST_P(Links, ShareHits) {
    auto& [skill, on, result] = GetParam();
    const bool isAlly = std::string(skill).starts_with("Skill_LinkTeam") || std::string(on) == "caster";
    auto& link = caster<Skill_LinkTeam>(std::string(skill) + " AnimName=Skill01 Range=0 TargetCount=0 LinkDuration=3");
    cast(link, isAlly && std::string(skill).starts_with("Skill_LinkTeam") ? "friend" : "near", 1.5f);
    strike(on, isAlly ? "near" : "caster");
    EXPECT_EQ(lost(), result);
}

INSTANTIATE_TEST_SUITE_P(
    Kinds, Links,
    testing::Values(Share{"Skill_LinkTeam LinkType=Uniform", "hurt", "33 33 33 0 0 0 "},
                    Share{"Skill_LinkTeam LinkType=OnlyOwner", "hurt", "0 0 100 0 0 0 "},
                    Share{"Skill_LinkTeam LinkType=OnlyOwner", "friend", "0 0 100 0 0 0 "},
                    Share{"Skill_LinkTeam LinkType=ExceptOwner", "friend", "50 50 0 0 0 0 "},
                    Share{"Skill_LinkTeam LinkType=DivisionOwner", "friend", "0 0 100 0 0 0 "},
                    Share{"Skill_LinkEnemy LinkType=Uniform", "side", "0 0 0 33 33 33 "},
                    Share{"Skill_LinkTarget LinkType=DivisionOwner Amount=0.4", "caster", "40 0 0 20 20 20 "},
                    Share{"Skill_LinkTarget LinkType=DivisionOwner Amount=0.4", "side", "0 0 0 0 100 0 "},
                    Share{"Skill_LinkTarget LinkType=ExceptOwner", "caster", "0 0 0 33 33 33 "}));

// A sign marks "side" as the enemy who has to die first. So he must take all damage himself, despite the link.
TEST_F(Links, LeaveOutWhomASignNames) {
    auto& link = caster<Skill_LinkTeam>(
        "Skill_LinkEnemy LinkType=OnlyOwner AnimName=Skill01 Range=0 TargetCount=0 LinkDuration=3");
    auto& sign = unit("side").object().add<FixedSign>();
    sign.icon = "icon.thief";
    cast(link, "near", 1.5f);
    strike("side", "caster");
    strike("far", "caster");
    EXPECT_EQ(lost(), "0 0 0 100 100 0 ");
}

// The enemy "near" must reflect direct hits, but not his share of a hit on a linked enemy.
TEST_F(Links, BringNoBlowsBackFromWhoeverShines) {
    auto& link = caster<Skill_LinkTeam>(
        "Skill_LinkEnemy LinkType=OnlyOwner AnimName=Skill01 Range=0 TargetCount=0 LinkDuration=9");
    cast(link, "near", 1.5f);
    unit("near").ActiveStatus(unit("near"), EffectType::DamageReflection, 0.5f, 9);
    strike("side", "caster");
    EXPECT_EQ(lost(), "0 0 0 100 0 0 ");
    strike("near", "caster");
    EXPECT_EQ(lost(), "50 0 0 200 0 0 ");
}

TEST_F(Links, LeaveOutSleepers) {
    auto& link = caster<Skill_LinkTeam>(
        "Skill_LinkEnemy LinkType=OnlyOwner AnimName=Skill01 Range=0 TargetCount=0 LinkDuration=3");
    unit("side").object().add<Sleeper>();
    cast(link, "near", 1.5f);
    EXPECT_EQ(link.LinkedInfos().size(), 2u);
}

TEST_F(Links, EndWithTheirTimeOrTheirUnits) {
    auto& link = caster<Skill_LinkTeam>("Skill_LinkTeam AnimName=Skill01 Range=0 TargetCount=0 LinkDuration=3");
    cast(link, "friend", 1.5f);
    ASSERT_EQ(link.LinkedInfos().size(), 3u);
    unit("hurt").characterInfo->HP = 0;
    pass(0.1f);
    EXPECT_EQ(link.LinkedInfos().size(), 2u);
    pass(2.5f);
    EXPECT_TRUE(link.LinkedInfos().empty());
    EXPECT_TRUE(unit("friend").modifiers.empty());

    cast(link, "friend", 1.5f);
    unit("friend").characterInfo->HP = 0; // the link ends when its target dies
    pass(0.1f);
    EXPECT_TRUE(unit("caster").modifiers.empty());
}

// A unit that is linked by an ally and by an enemy passes each hit on only once.
TEST_F(Links, OfBothSidesDoNotAnswerEachOther) {
    auto& link = caster<Skill_LinkTeam>("Skill_LinkTeam AnimName=Skill01 Range=0 TargetCount=0");
    auto& enemy =
        place("binder", names::Monster, {2, 0, -2}, "Skill_LinkTarget AnimName=Skill01 Range=0 TargetCount=0");
    pass(0.1f);
    cast(link, "friend", 1.5f);
    cast(*enemy.object().component<Skill_LinkTarget>(), "caster", 1.5f);
    strike("caster", "near");
    EXPECT_GT(unit("caster").HP(), 800);
}

} // namespace
} // namespace game
