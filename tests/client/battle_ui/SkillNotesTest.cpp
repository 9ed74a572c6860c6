#include "client/battle_ui/hud/SkillNotes.h"

#include "client/battle/Skill.h"
#include "client/battle/dangers/SkillHarm.h"
#include "client/data/Skills.h"
#include "engine/widgets/Localization.h"
#include "tests/client/battle_ui/TouchBattle.h"

namespace game {
namespace {

struct SkillNotesTest : TouchBattle {
    static void give(const Skill& skill) {
        Localization::merge("KEY,English\nText_SkillDesc_" + skill.GetSkillDesc()->SkillName + "_Spared,Phew\n");
    }
};

TEST_F(SkillNotesTest, TellOnceWhatHasBeenPrevented) {
    Skill &unknown = *fighter().skills[0], &seen = *healer().skills[0], &broken = *caster().skills[0];
    for (const Skill* skill : {&unknown, &seen, &broken}) give(*skill);
    EXPECT_EQ(SkillNotes::onStopped(unknown), "Phew");
    EXPECT_EQ(SkillNotes::onStopped(unknown), "");
    SkillNotes::onCast(seen);
    EXPECT_EQ(SkillNotes::onStopped(seen), "");
    SkillNotes::onCast(broken);
    broken.inSkillAction = true; // the skill has begun, but done nothing yet
    EXPECT_EQ(SkillNotes::onStopped(broken), "Phew");
}

TEST_F(SkillNotesTest, TellLaterWhatThereWasNoRoomFor) {
    Skill& skill = *fighter().skills[0];
    give(skill);
    skill.inSkillAction = true;
    SkillNotes::onCast(skill);
    EXPECT_EQ(SkillNotes::onStopped(skill, false), "");
    SkillNotes::onCast(skill);
    EXPECT_EQ(SkillNotes::onStopped(skill), "Phew");
}

TEST_F(SkillNotesTest, TellLaterWhatThereWasNoRoomForAfterAnExplanation) {
    Skill& skill = *fighter().skills[0];
    give(skill);
    Localization::merge("KEY,English\nText_SkillDesc_" + skill.GetSkillDesc()->SkillName + "_Note,Beware\n");
    skill.inSkillAction = true;
    EXPECT_EQ(SkillNotes::onCast(skill), "Beware");
    EXPECT_EQ(SkillNotes::onStopped(skill, false), "");
    EXPECT_EQ(SkillNotes::onCast(skill), "");
    EXPECT_EQ(SkillNotes::onStopped(skill), "Phew");
}

TEST_F(SkillNotesTest, ButtonsKnowWhatASkillCosts) {
    Skill& single = *fighter().skills[0];
    single.TargetCount = 1;
    EXPECT_FALSE(harmOf(single));
    fighter().ActiveStatus(monster(), toEnum<EffectType>("Echo"), 0.5f, 60);
    EXPECT_EQ(harmOf(single)->health, fighter().characterInfo->HPMaximum / 2);
}

} // namespace
} // namespace game
