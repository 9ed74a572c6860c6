#include "client/battle/blows/AI_Minion.h"
#include "client/battle/skills/Skill_SummonState.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

class Summons : public SkillCasts {
protected:
    Skill_Summon& summoner(const std::string& kind, const std::string& values = "") {
        return caster<Skill_Summon>(kind + " AnimName=Skill01 Range=0 SummonId=900100 Radius=1 " + values);
    }
    std::vector<PlayerController*> summoned() {
        std::vector<PlayerController*> units;
        for (PlayerController& unit : componentsOf<PlayerController>())
            if (unit.object().component<AI_Minion>() && !unit.IsDead()) units.push_back(&unit);
        return units;
    }
};

TEST_F(Summons, FightForTheCasterForSomeTime) {
    auto& skill =
        summoner("Skill_SummonEnemy", "SummonCount=2 SummonHPRate=0.5 SummonTime=3 SummonDelay=0.5 SummonHide");
    cast(skill, "far", 0.9f);
    EXPECT_TRUE(summoned().empty());
    pass(0.3f);
    ASSERT_EQ(summoned().size(), 2u);
    for (auto* one : summoned()) {
        EXPECT_EQ(one->object().tag(), names::Player);
        EXPECT_LT(distance(one->LandPosition(), unit("far").LandPosition()), 2.5f);
        EXPECT_TRUE(one->IsInvisible() && one->summon_Hero);
        const auto usual =
            GameDataTable::Instance().GetCharacterInfo(3, 900100, unit("caster").characterInfo->LEVEL, false);
        EXPECT_NEAR(one->characterInfo->HPMaximum, usual->HPMaximum * 0.5, 1);
        EXPECT_EQ(one->MyReportID, unit("caster").MyReportID);
    }
    pass(3.2f);
    EXPECT_TRUE(summoned().empty());
}

TEST_F(Summons, ComeOnlyWhileThereIsRoom) {
    auto& skill = summoner("Skill_SummonState", "SummonCount=3 SummonMaxCount=4 SummonATKRate=2");
    for (const size_t alive : {3u, 6u, 6u}) {
        cast(skill, "friend", 2);
        EXPECT_EQ(summoned().size(), alive);
    }
    EXPECT_GE(summoned().front()->characterInfo->ATK, 200);
    EXPECT_EQ(summoned().front()->characterInfo->HPMaximum, 1000);
}

TEST_F(Summons, MayLeaveWhenTheCasterFalls) {
    auto& skill = summoner("Skill_SummonState", "SummonCount=2 SummonLeave");
    cast(skill, "friend", 2);
    ASSERT_EQ(summoned().size(), 2u);
    unit("caster").characterInfo->HP = 0;
    pass(0.1f);
    EXPECT_TRUE(summoned().empty());
}

// A skill recognises its own shots by their names, and ignores the shots of its caster's other skills.
TEST_F(Summons, AppearWhereTheirShotLands) {
    auto& skill = summoner("Skill_Summon", "SummonProjectile=@shots/Bolt");
    cast(skill, "friend", 3);
    EXPECT_EQ(summoned().size(), 1u);
    Object& shot = World::make(format("Bolt_1{0}", skill.id()));
    skill.NotifyImpactProjectile(&shot);
    pass(0.1f);
    EXPECT_EQ(summoned().size(), 1u);
}

} // namespace
} // namespace game
