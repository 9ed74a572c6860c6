#include "client/battle/statuses/StatusKind.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

const char* const enemies[] = {"near", "side", "far"};

struct TollStatuses : SkillCasts {
    std::vector<PlayerController*> with(const char* status) {
        std::vector<PlayerController*> units;
        for (auto* name : enemies)
            if (unit(name).Has(toEnum<EffectType>(status))) units.push_back(&unit(name));
        return units;
    }
};

// Each cast gives the status `Ticket` to another enemy. The status must end when the caster dies.
TEST_F(TollStatuses, LastAsLongAsTheirCasterStands) {
    Skill& skill = caster(
        "Skill_Seize Range=0 Radius=0 Interaction=None AnimName=Skill01 Status1_Type=Ticket Status1_Duration=60");
    for (const size_t waiting : {1u, 2u, 3u}) {
        cast(skill, "near", 2);
        EXPECT_EQ(with("Ticket").size(), waiting);
    }
    for (auto* name : enemies) {
        unit(name).bTutorialControl = false;
        EXPECT_FALSE(unit(name).CanUseSkill() || unit(name).CanMove());
    }
    pass(1);
    EXPECT_TRUE(unit("far").StateName() == "Occupied");
    unit("caster").characterInfo->HP = 0;
    pass(0.5f);
    EXPECT_TRUE(with("Ticket").empty());
    EXPECT_TRUE(unit("far").CanUseSkill());
}

TEST_F(TollStatuses, RobbedOnesWalkAndStrikeWithoutSkills) {
    Skill& skill = caster("Skill_Seize Range=0 Radius=0 Interaction=None AnimName=Skill01 Status1_Type=Robbed");
    cast(skill, "near", 2);
    ASSERT_EQ(with("Robbed").size(), 1u);
    EXPECT_FALSE(with("Robbed").front()->CanUseSkill());
    EXPECT_TRUE(with("Robbed").front()->CanMove());
}

// If a brew is stopped, its pepper makes the casters sneeze, which also stops the other brew. The two casters must not
// go on stopping each other.
TEST_F(TollStatuses, TwoBrewersSpoilEachOtherOnce) {
    const char* const brew =
        "Skill_Brew Interaction=None AnimName=Skill01 TargetCount=0 Radius=0 Range=0 Status1_Type=Sneeze BrewTime=9 "
        "Backfires=2";
    Skill& first = caster(brew);
    Skill& second = *place("other", names::Player, {0, 0, 1}, brew).object().component<Skill>();
    cast(first, "near", 0.5f);
    cast(second, "near", 1.5f);
    ASSERT_TRUE(first.IsBrewing() && second.IsBrewing());
    first.OnSkillCancel();
    EXPECT_FALSE(first.IsBrewing() || second.IsBrewing());
    EXPECT_TRUE(unit("caster").Has(toEnum<EffectType>("Sneeze")) && unit("other").Has(toEnum<EffectType>("Sneeze")));
}

TEST_F(TollStatuses, AnEchoTakesAShareOfTheHealthForEachSkillButNoLife) {
    Skill& skill = caster("Skill_Attack Range=0 AnimName=Skill01");
    unit("caster").ActiveStatus(&unit("near"), toEnum<EffectType>("Echo"), 0.4f, 60);
    for (const int left : {600, 200, 1}) {
        cast(skill, "near", 2);
        EXPECT_EQ(unit("caster").HP(), left);
    }
}

TEST_F(TollStatuses, AThiefRunsFromThoseWhomHeHasRobbed) {
    caster("Skill_Attack Range=0 AnimName=Skill01");
    const Ref<Object> source = *readObjects(
                                    "[Thief] : Animator controller=Hero\n"
                                    "  CapsuleCollider  centre=0,0.8,0 height=1.6 radius=0.4\n"
                                    "  Witness\n"
                                    "  PlayerController_Fugitive\n",
                                    "Thief")
                                    .at(0);
    PlayerController& thief = place("thief", names::Monster, {1, 0, 0}, *source, 903700);
    pass(0.1f);
    thief.bTutorialControl = false;
    PlayerController& victim = unit("caster");
    const auto apart = [&] { return distance(thief.LandPosition(), victim.LandPosition()); };
    pass(3);
    EXPECT_LT(apart(), 2);
    victim.ActiveStatus(&thief, toEnum<EffectType>("Robbed"), 1, 60);
    pass(5);
    EXPECT_GT(apart(), 3);
}

} // namespace
} // namespace game
