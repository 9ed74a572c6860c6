#include "client/battle_ui/hud/SkillButton.h"

#include "client/battle/dangers/Sleeper.h"
#include "client/battle/skills/Skill_GlobalEnemy.h"
#include "client/battle_ui/hud/SkillButtonObj.h"
#include "client/battle_ui/hud/UIBattleLeaderSkill.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Sprite.h"
#include "tests/client/battle_ui/TouchBattle.h"

namespace game {
namespace {

class SkillButtons : public TouchBattle {
protected:
    std::string plates() const {
        std::string names;
        for (auto& plate : hud->skillButtons)
            if (plate->isActive()) names += plate->name() + " ";
        return names;
    }
};

TEST_F(SkillButtons, ShowTheCooldown) {
    auto& plate = *hud->skillButtons[0]->component<SkillButton>();
    Skill& skill = *plate.skills[0];
    const auto& slot = plate.subInfos[0];
    skill.Cost = 20;
    setStepLength(0); // no battle time passes, so the gauge stands still
    const struct {
        float left;
        const char* seconds; // empty: not shown
        float cover;
        bool isReady;
    } states[] = {{15, "", 0.75f, false}, {10, "10", 0.5f, false},    {3.4f, "3", 0.17f, false},
                  {1, "1", 1, false},     {0.6f, "0.6", 0.6f, false}, {0, "", 0, true}};
    for (auto& [left, seconds, cover, isReady] : states) {
        skill.SetSkillTime(20 - left);
        plate.onFrame();
        const bool isShown = slot.CoolTimeValue->object().isShown();
        EXPECT_EQ(isShown ? slot.CoolTimeValue->text : "", seconds);
        EXPECT_NEAR(slot.CoolTime->fill, cover, 0.001f) << left;
        EXPECT_EQ(slot.Active->isShown(), isReady) << left;
    }
}
TEST_F(SkillButtons, PointAtTheSkillThatCuresAFrozenFriend) {
    auto& plate = *hud->skillButtons[1]->component<SkillButton>(); // the healer: only her second skill removes frost
    for (auto& skill : plate.skills) skill->ForceMaxSkillCost();
    const auto wanted = [&] {
        plate.onFrame();
        return std::pair(plate.subInfos[0].Wanted->isShown(), plate.subInfos[1].Wanted->isShown());
    };
    EXPECT_EQ(wanted(), std::pair(false, false));
    fighter().ActiveStatus(monster(), EffectType::MoveSpeedDown, 0.1f, 5);
    EXPECT_EQ(wanted(), std::pair(false, false)) << "that can wait";
    fighter().ActiveStatus(monster(), EffectType::Frost, 1, 5);
    EXPECT_EQ(wanted(), std::pair(false, true));
}
TEST_F(SkillButtons, PointAtTheHealWhileItHelpsSomebodyWhoIsNearlyDown) {
    auto& plate = *hud->skillButtons[1]->component<SkillButton>();
    for (auto& skill : plate.skills) skill->ForceMaxSkillCost();
    const auto wanted = [&] {
        plate.onFrame();
        return std::pair(plate.subInfos[0].Wanted->isShown(), plate.subInfos[1].Wanted->isShown());
    };
    fighter().characterInfo->HP = 1;
    EXPECT_EQ(wanted(), std::pair(true, false));
    const auto spoonless = tryEnum<EffectType>("Spoonless").value();
    fighter().ActiveStatus(monster(), spoonless, 1, 5);
    EXPECT_EQ(wanted(), std::pair(false, false)) << "nobody can be healed";
    fighter().Status.ClearStatus(spoonless);
    EXPECT_EQ(wanted(), std::pair(true, false));
    fighter().characterInfo->HP = fighter().characterInfo->HPMaximum;
    EXPECT_EQ(wanted(), std::pair(false, false)) << "he is well again";
}
TEST_F(SkillButtons, PointAtTheSkillThatStopsABlow) {
    auto& plate = *hud->skillButtons[0]->component<SkillButton>();
    for (auto& skill : plate.skills) skill->ForceMaxSkillCost();
    plate.skills[0]->Status1_Type = EffectType::Stun;
    auto& stone = monster().object().add<Skill_GlobalEnemy>();
    stone.owner = monster();
    stone.CanBeSpoilt = true;
    const auto shown = [&] {
        plate.onFrame();
        return plate.subInfos[0].Answer->isShown();
    };
    EXPECT_FALSE(shown()) << "nobody prepares a blow";
    Skill_Strikes::AttackInfo series;
    series.StartTime = battleTime() + 9;
    stone.SetAttackInfo(series);
    EXPECT_TRUE(shown());
    monster().BecomeImmune(ImmuneType::Stun);
    EXPECT_TRUE(shown()) << "it stops him all the same";
    unitOf(Battle::Current()->Monsters().back().get())->object().add<Sleeper>();
    plate.skills[0]->Amount = 1;
    for (const int count : {1, 3}) {
        plate.skills[0]->TargetCount = count;
        EXPECT_EQ(shown(), count == 1) << "it would wake somebody";
    }
}
// The button warns that the skill would wake a sleeper. The warning must not flicker while the sleeper moves.
TEST_F(SkillButtons, KeepTheFaceOfASleeperForAMoment) {
    auto& plate = *hud->skillButtons[0]->component<SkillButton>();
    Skill& taunt = *plate.skills[1];
    taunt.ForceMaxSkillCost();
    const auto warns = [&] {
        plate.onFrame();
        return plate.subInfos[1].Harm->isShown();
    };
    Object& sleeper = monster().object();
    sleeper.add<Sleeper>();
    sleeper.transform().setPosition(fighter().LandPosition());
    EXPECT_TRUE(warns());
    sleeper.transform().setPosition({30, 0, 30});
    EXPECT_TRUE(warns());
    runUntil([&] { return !warns(); });
}
TEST_F(SkillButtons, SayTheMostUrgentThingAlone) {
    auto& plate = *hud->skillButtons[1]->component<SkillButton>(); // the healer's skill buttons
    Skill& soup = *plate.skills[1];
    soup.ForceMaxSkillCost();
    const auto& slot = plate.subInfos[1];
    const auto shown = [&] {
        plate.onFrame();
        std::string names;
        for (auto& notice : {slot.Reserved, slot.Held, slot.Harm, slot.Answer, slot.Wanted})
            if (notice->isShown()) names += notice->name() + " ";
        return names;
    };
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(Battle::World()), 1);
    soup.Waiting = true;
    EXPECT_EQ(shown(), "Reserved ");
    fighter().ActiveStatus(monster(), EffectType::Frost, 1, 5);
    EXPECT_EQ(shown(), "Wanted ") << "this is the moment for which it was kept";
    healer().ActiveStatus(monster(), EffectType::Silence, 1, 5);
    EXPECT_EQ(shown(), "Held ") << "and says of what";
    EXPECT_EQ(slot.Held->findPath("Sign/Seconds")->component<Label>()->text, "5");
    EXPECT_FALSE(slot.Active->isShown());
}
// SetSkillDisplayMode() makes copies of the first hero's skill buttons. The copies must not keep his warning colour.
TEST_F(SkillButtons, WarnOnlyOfTheWounded) {
    fighter().characterInfo->HP = 1;
    World::run(2);
    const Color warning = hud->skillButtons[0]->component<SkillButton>()->hpFill->color;
    fighter().characterInfo->HP = fighter().characterInfo->HPMaximum;
    hud->SetSkillDisplayMode(-1);
    World::run(2);
    for (auto& plate : hud->skillButtons) EXPECT_NE(plate->component<SkillButton>()->hpFill->color, warning);
}
TEST_F(SkillButtons, FollowTheSetting) {
    EXPECT_EQ(plates(), "Skill00 Skill01 Skill02 ");
    PlayerPrefsScript::SetInt("SkillMenuDisplay", 0);
    World::run(2);
    EXPECT_EQ(plates(), "");
    press(headOf(caster()));
    World::run(2);
    lift();
    EXPECT_EQ(plates(), "Skill02 ");
    EXPECT_EQ(hud->skillButtons[0]->component<SkillButton>()->pc, &caster());
    PlayerPrefsScript::SetInt("SkillMenuDisplay", 1);
    World::run(2);
    EXPECT_EQ(plates(), "Skill00 Skill01 Skill02 ");
}
// While the player holds a skill, the fight waits and the skill is explained. Lifting the finger afterwards must not
// cast it.
TEST_F(SkillButtons, HoldingTellsAboutTheSkill) {
    Skill& skill = *hud->skillButtons[0]->component<SkillButton>()->skills[0];
    skill.ForceMaxSkillCost();
    press(Touches::screenRect(*hud->skillButtons[0]->find("Skill0")->below<Area>()).centre());
    World::run(60);
    EXPECT_TRUE(findObject("SkillInfoPanel"));
    EXPECT_LT(timeScale(), 0.1f);
    lift();
    World::run(60);
    EXPECT_FALSE(findObject("SkillInfoPanel"));
    EXPECT_GT(timeScale(), 0.5f);
    EXPECT_FALSE(hud->CurrentSkillObject());
    EXPECT_TRUE(skill.EnoughCost());
}
TEST_F(SkillButtons, APauseBehindTheWordsAboutASkillLeavesTheFightItsSpeed) {
    press(Touches::screenRect(*hud->skillButtons[0]->find("Skill0")->below<Area>()).centre());
    World::run(60);
    ASSERT_TRUE(findObject("SkillInfoPanel"));
    lift();
    hud->OpenPauseMenu();
    World::run(60);
    hud->ClosePauseMenu();
    World::run(30);
    EXPECT_GT(timeScale(), 0.5f);
}
TEST_F(SkillButtons, AnotherHeroTakesThePlate) {
    auto& plate = *hud->skillButtons[0]->component<SkillButton>();
    hud->ReloadHero(0, caster(), "");
    EXPECT_EQ(plate.pc, &fighter());
    World::run(30); // the plate turns over
    EXPECT_EQ(plate.pc, &caster());
    EXPECT_EQ(plate.transform().localRotation(), Quaternion());
}

// Against the world boss, another hero can replace a dead one and take over his skill buttons. If the new hero has
// fewer skills, a button stays empty.
TEST_F(SkillButtons, SlotsCanBeEmpty) {
    Object& slot = *hud->skillButtons[0]->find("Skill0");
    auto& parts = *slot.component<SkillButtonObj>();
    parts.Init(false);
    EXPECT_FALSE(slot.find("SkillTexture")->isShown());
    EXPECT_EQ(parts.cooltimeSprObj->fill, 1);
    parts.Init(true);
    EXPECT_TRUE(slot.find("SkillTexture")->isShown());
}
TEST_F(SkillButtons, TheButtonOfTheSkillThatIsCastLightsUp) {
    auto& plate = *hud->skillButtons[0]->component<SkillButton>();
    PlayerController* hero = plate.pc.get();
    plate.skills[0]->setEnabled(false); // the next skill takes its button
    plate.Init(hero);
    for (auto& effect : plate.subinfosUsingFx)
        if (effect) effect->hide();
    hud->OnSkillUsingFx(hero->characterInfo->PLACE_INDEX, plate.skills[0]->Slot);
    EXPECT_TRUE(plate.subinfosUsingFx[0]->isShown());
}
TEST_F(SkillButtons, LeaderSwitchesBetweenAttackAndDefence) {
    auto& leader = World::make("Leader").add<UIBattleLeaderSkill>();
    leader.leaderSkillA = World::make("A");
    leader.leaderSkillB = World::make("B");
    World::run(1);
    EXPECT_TRUE(leader.leaderSkillA->isShown() && !leader.leaderSkillB->isShown());
    leader.OnToggle();
    World::run(1);
    EXPECT_TRUE(!leader.leaderSkillA->isShown() && leader.leaderSkillB->isShown());
    EXPECT_TRUE(Battle::Current()->bDefenseMode);
}

} // namespace
} // namespace game
