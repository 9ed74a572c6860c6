#include "client/battle/dangers/FixedSign.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/skills/Skill_Brew.h"
#include "client/battle/skills/Skill_Flop.h"
#include "client/battle/skills/Skill_GlobalEnemy.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/battle_ui/hud/SkillButton.h"
#include "client/battle_ui/hud/SkillTiming.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/core/Time.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Touches.h"
#include "tests/client/battle_ui/TouchBattle.h"

namespace game {
namespace {

class Aiming : public TouchBattle {
protected:
    void tapSkill(int hero, const char* slot = "Skill0") {
        tap(*hud->skillButtons[static_cast<size_t>(hero)]->find(slot));
    }
    Skill& skillOf(PlayerController& unit, size_t slot = 0) { return *unit.object().all<Skill>()[slot]; }
    void fill(PlayerController& unit) { skillOf(unit).ForceMaxSkillCost(); }
    // Stuns the fighter, then taps his skill. The choice of a target opens when the stun is over.
    void tapSkillOfStunned() {
        fill(fighter());
        ASSERT_TRUE(fighter().ActiveStatus(monster(), EffectType::Stun, 1, 0.5f));
        tapSkill(0);
        ASSERT_FALSE(hud->CurrentSkillObject());
    }
    Object& portraitOf(const PlayerController& unit) {
        return *hud->portraits.at(const_cast<Object&>(unit.object()))->portrait->find("Badge");
    }
    // Checks that the choice of a target has left nothing behind.
    void expectOver() {
        World::run(60);
        EXPECT_FALSE(hud->CurrentSkillObject());
        EXPECT_TRUE(hud->choiceTargets.empty());
        EXPECT_TRUE(hud->portraits.empty());
        EXPECT_FALSE(hud->SkillCancelButton->isActive());
        EXPECT_TRUE(hud->skillContainer->isActive());
        EXPECT_FALSE(hud->bSkillBGMtlUpdate);
        EXPECT_GT(timeScale(), 0.5f);
    }
};

TEST_F(Aiming, CastsAtTheTouchedPortrait) {
    fill(fighter());
    tapSkill(0);
    ASSERT_EQ(hud->CurrentSkillObject(), &fighter().object());
    EXPECT_LT(timeScale(), 0.1f);
    EXPECT_FALSE(hud->skillContainer->isActive());
    PlayerController& enemy = monster();
    EXPECT_EQ(hud->choiceTargets.size(), static_cast<size_t>(hud->GetPortraitCount()));
    World::run(20); // the portraits appear
    tap(portraitOf(enemy));
    EXPECT_EQ(skillOf(fighter()).SelectedTarget(), &enemy.object());
    expectOver();
    runUntil([&] { return !skillOf(fighter()).EnoughCost(); });
}
TEST_F(Aiming, CastsAtTheTouchedUnit) {
    fill(fighter());
    tapSkill(0);
    World::run(20);
    PlayerController& enemy = monster();
    press(bodyOf(enemy));
    lift();
    EXPECT_EQ(skillOf(fighter()).SelectedTarget(), &enemy.object());
}
TEST_F(Aiming, AHealIsOfferedOnlyToThoseWhomItReaches) {
    ASSERT_TRUE(fighter().ActiveStatus(monster(), EffectType::NotHeal, 1, 60));
    fill(healer());
    tapSkill(1);
    World::run(20);
    EXPECT_EQ(hud->GetPortraitCount(), heroCount() - 1);
    press(bodyOf(fighter()));
    lift();
    EXPECT_TRUE(hud->CurrentSkillObject());
}
TEST_F(Aiming, GaugesShowNoLossThatLooksLikeWhatTheBlowWillTake) {
    PlayerController& enemy = monster();
    enemy.characterInfo->HP = enemy.characterInfo->HPMaximum / 2;
    fill(fighter());
    tapSkill(0);
    World::run(3);
    Object& health = *portraitOf(enemy).find("Health");
    EXPECT_EQ(health.find("Lost")->component<Widget>()->width, health.find("Fill")->component<Widget>()->width);
}
TEST_F(Aiming, ShowsWhomTheFingerWouldChooseUntilItIsLifted) {
    fill(fighter());
    tapSkill(0);
    World::run(20);
    PlayerController& enemy = monster();
    const auto isLarge = [&] { return portraitOf(enemy).transform().localScale().x > 1; };
    const Vector2 body = bodyOf(enemy), sky{400, 700};
    press(body);
    EXPECT_TRUE(isLarge());
    move(body, sky);
    EXPECT_FALSE(isLarge());
    lift(); // lifted over the sky, so nobody is chosen
    EXPECT_TRUE(hud->CurrentSkillObject());
    press(sky);
    move(sky, body);
    EXPECT_TRUE(isLarge());
    lift();
    EXPECT_EQ(skillOf(fighter()).SelectedTarget(), &enemy.object());
    expectOver();
}
TEST_F(Aiming, ShowsWhomTheBlowWouldReachAroundTheChosenOne) {
    const auto foes = Battle::Current()->Monsters();
    ASSERT_GE(foes.size(), 2u);
    PlayerController &chosen = *unitOf(foes[0].get()), &other = *unitOf(foes[1].get());
    auto& storm = fighter().object().add<Skill_GlobalEnemy>();
    storm.owner = fighter();
    storm.Interaction = Skill::InteractionType::Character;
    storm.Amount = 1;
    storm.TargetCount = 5;
    storm.Radius = 3;
    for (const bool isNear : {true, false}) {
        other.transform().setPosition(chosen.LandPosition() + Vector3{isNear ? -1.5f : -5, 0, 0});
        storm.Aim();
        World::run(20);
        press(bodyOf(chosen));
        World::run(20);
        EXPECT_EQ(portraitOf(other).parent()->component<Panel>()->alpha() > 0.9f, isNear);
        move(bodyOf(chosen), {400, 700});
        lift();
        hud->CancelSkillInteraction();
        World::run(60);
    }
}
TEST_F(Aiming, OffersNobodyWhoIsStillOutsideThePicture) {
    PlayerController& enemy = monster();
    fill(fighter());
    enemy.transform().setPosition({40, 0, 0});
    tapSkill(0);
    EXPECT_GT(hud->GetPortraitCount(), 0);
    EXPECT_FALSE(hud->portraits.contains(enemy.object()));
}
TEST_F(Aiming, WaitsUntilTheNextFoesAreInThePicture) {
    const auto place = [](float x) {
        eachUnit(names::Monster, [&](PlayerController& foe) { foe.transform().setPosition({x, 0, 0}); });
    };
    fill(fighter());
    place(60);
    World::run(1);
    tapSkill(0);
    EXPECT_FALSE(hud->CurrentSkillObject());
    place(1);
    World::run(5);
    EXPECT_EQ(hud->CurrentSkillObject(), &fighter().object());
}
TEST_F(Aiming, ASkillDoesNotWaitForTheNextGroup) {
    const auto place = [](Name state, float x) {
        eachUnit(names::Monster, [&](PlayerController& foe) {
            foe.SetState(state == "FirstGoInside" ? foe.FirstGoInside() : foe.DoNextAI());
            foe.transform().setPosition({x, 0, 0});
        });
    };
    Skill& skill = skillOf(fighter());
    // `wasEarlier`: whether the player touches the skill before the next group of enemies begins to walk in.
    for (const bool wasEarlier : {true, false}) {
        fill(fighter());
        place("Idle", 60);
        if (!wasEarlier) place("FirstGoInside", 60);
        tapSkill(0);
        EXPECT_EQ(isOrdered(skill), wasEarlier);
        place("FirstGoInside", 60);
        World::run(2);
        EXPECT_FALSE(isOrdered(skill));
        place("Idle", 1);
        World::run(5);
        EXPECT_FALSE(hud->CurrentSkillObject()) << "it would catch the next touch";
    }
}
TEST_F(Aiming, WaitsWhileTheFirstOfTheNextFoesCrossesTheEdge) {
    const Camera& camera = *Camera::main();
    float x = 0;
    while (camera.worldToScreen({x, 1, 0}).x < 0.95f * static_cast<float>(Graphics::width())) x += 0.1f;
    // walksIn: the monsters are still on their way into the picture. Otherwise they fight already, and can be chosen.
    for (const bool walksIn : {true, false}) {
        eachUnit(names::Monster, [&](PlayerController& foe) {
            foe.SetState(walksIn ? foe.FirstGoInside() : foe.DoNextAI());
            foe.transform().setPosition({x, 0, 0});
        });
        EXPECT_EQ(shouldAwaitEnemies(skillOf(fighter())), walksIn);
    }
}
TEST_F(Aiming, WaitsForAFoeWhoIsComingDown) {
    PlayerController& foe = monster();
    auto& jump = foe.object().add<Skill_Flop>();
    jump.owner = foe;
    jump.inSkillAction = true;
    jump.GlobalAttackCount = 1;
    Skill_Strikes::AttackInfo landing;
    landing.StartTime = battleTime() + 0.4f;
    jump.SetAttackInfo(landing);
    foe.OnInvisible(0.4f);
    fill(fighter());
    tapSkill(0);
    EXPECT_FALSE(hud->CurrentSkillObject());
    runUntil([&] { return hud->CurrentSkillObject() != nullptr; });
    EXPECT_TRUE(hud->portraits.contains(foe.object()));
}
TEST_F(Aiming, FacesStayUnderTheFingerWhileTheirUnitsMove) {
    PlayerController& enemy = monster();
    fill(fighter());
    tapSkill(0);
    World::run(20);
    const auto place = [&] { return Touches::screenRect(*portraitOf(enemy).below<Area>()).centre(); };
    const Vector2 before = place();
    enemy.transform().setPosition(enemy.transform().position() + Vector3{-1.5f, 0, -1});
    World::run(60);
    EXPECT_LT((place() - before).length(), 1);
    tap(portraitOf(enemy));
    EXPECT_EQ(skillOf(fighter()).SelectedTarget(), &enemy.object());
}
TEST_F(Aiming, AFallenTargetCannotBeChosenAndTheLastOneEndsTheChoice) {
    fill(fighter());
    tapSkill(0);
    World::run(20);
    const int before = hud->GetPortraitCount();
    monster().characterInfo->HP = 0;
    World::run(2);
    EXPECT_EQ(hud->GetPortraitCount(), before - 1);
    EXPECT_EQ(hud->choiceTargets.size(), static_cast<size_t>(hud->GetPortraitCount())) << "who shine";
    EXPECT_TRUE(hud->CurrentSkillObject());
    while (anyAlive(Battle::Current()->Monsters())) monster().characterInfo->HP = 0;
    expectOver();
    EXPECT_TRUE(skillOf(fighter()).EnoughCost());
}
TEST_F(Aiming, CancelKeepsTheGaugeAndBringsBackTheLight) {
    const auto* sky = findObject("Sky")->component<ObjectRenderer>();
    fill(fighter());
    tapSkill(0);
    World::run(40);
    EXPECT_NEAR(sky->material()->color().r, 0.3f, 0.01f);
    const Vector2 point = Touches::screenRect(*hud->SkillCancelButton->below<Area>()).centre();
    tap(*hud->SkillCancelButton->find("Cancel"));
    expectOver();
    EXPECT_FALSE(Touches::at(point)) << "a second touch would press it";
    EXPECT_FLOAT_EQ(sky->material()->color().r, 1);
    EXPECT_TRUE(skillOf(fighter()).EnoughCost());
}
// A change of the graphics quality can enable scenery while the player aims.
TEST_F(Aiming, SceneryThatAppearsLaterIsDark) {
    auto* sky = findObject("Sky")->component<ObjectRenderer>();
    sky->setEnabled(false);
    fill(fighter());
    tapSkill(0);
    World::run(40);
    sky->setEnabled(true);
    EXPECT_NEAR(sky->material()->color().r, 0.3f, 0.01f);
}
// The outline is an additional material of a character. When the character's face or the light changes meanwhile, the
// character gets copies of all its materials, so the copy of the outline has to be removed, too.
TEST_F(Aiming, LeavesNoOutlines) {
    const Object& enemy = monster().object();
    const auto layers = [&] {
        size_t count = 0;
        for (ObjectRenderer* part : enemy.allBelow<ObjectRenderer>()) count += part->ownMaterials().size();
        return count;
    };
    const size_t before = layers();
    fill(fighter());
    tapSkill(0);
    EXPECT_GT(layers(), before);
    tap(*hud->SkillCancelButton->find("Cancel"));
    EXPECT_EQ(layers(), before);
}
TEST_F(Aiming, OutlastsAPauseAndLeavesTheFightItsSpeed) {
    fill(fighter());
    tapSkill(0);
    World::run(20);
    hud->OpenPauseMenu();
    World::run(60 * 12);
    hud->ClosePauseMenu();
    World::run(60 * 8);
    EXPECT_TRUE(hud->CurrentSkillObject());
    hud->CancelSkillInteraction();
    expectOver();
    EXPECT_TRUE(skillOf(fighter()).EnoughCost());
}
TEST_F(Aiming, EndsWithTheBackKey) {
    fill(fighter());
    tapSkill(0);
    World::run(20);
    for (bool down : {true, false}) {
        Input::feedKey(Key::Back, down);
        World::run(2);
    }
    expectOver();
    EXPECT_TRUE(skillOf(fighter()).EnoughCost());
}
TEST_F(Aiming, TimeWaitsForTenSecondsAtAnySpeedAndTellsWhenItEnds) {
    PlayerPrefsScript::SetInt("DUNGEON_SpeedMode", 1);
    fill(fighter());
    tapSkill(0);
    const float begun = battleTime();
    World::run(9.5 * 60);
    EXPECT_TRUE(hud->CurrentSkillObject());
    EXPECT_LT(battleTime() - begun, 0.5f);
    EXPECT_NEAR(hud->AimTime->below<ProgressBar>()->value(), 0.05f, 0.02f);
    EXPECT_EQ(hud->AimTime->find("Question")->component<Label>()->text, localized("Text_Battle_AimEnds", 1));
    World::run(60);
    const auto* message = hud->SkillInfoPanel->find("Title")->component<Label>();
    EXPECT_EQ(message->text, localized("Text_Battle_AimOver", skillOf(fighter()).GetName()));
    expectOver();
    EXPECT_TRUE(skillOf(fighter()).EnoughCost());
}
TEST_F(Aiming, TimeDoesNotEndUnderAFinger) {
    fill(fighter());
    tapSkill(0);
    World::run(9.5 * 60);
    press(onScreen({0, 8, 20})); // the sky
    World::run(90);
    EXPECT_TRUE(hud->CurrentSkillObject());
    lift();
    expectOver();
}
TEST_F(Aiming, AQuickSecondTouchCancelsNothing) {
    fill(fighter());
    tapSkill(0);
    World::run(6);
    Input::tap(Touches::screenRect(*hud->SkillCancelButton->below<Area>()).centre());
    World::run(3);
    EXPECT_TRUE(hud->CurrentSkillObject());
}
// The choice of a target can open by itself, just before the player touches something else. Such a touch must not
// choose a target.
TEST_F(Aiming, AQuickSecondTouchChoosesNobody) {
    fill(fighter());
    tapSkill(0);
    World::run(2);
    press(bodyOf(monster()));
    lift();
    EXPECT_TRUE(hud->CurrentSkillObject());
}
TEST_F(Aiming, OthersDoNotWriteOverWhatThePlayerReads) {
    fill(fighter());
    tapSkill(0);
    const auto* text = hud->SkillInfoPanel->find("Text")->component<Label>();
    hud->ShowSkillDesc(skillOf(healer()));
    healer().characterInfo->HP = healer().characterInfo->HPMaximum / 5;
    hud->ShowWarningMessage(healer().object());
    EXPECT_EQ(text->text, skillOf(fighter()).GetDesc());
    hud->CancelSkillInteraction();
    World::run(2);
    const std::string call = localized("Text_WarningMessage", localized(healer().characterInfo->NAME));
    const auto* title = hud->SkillInfoPanel->find("Title")->component<Label>();
    EXPECT_TRUE(title->text.starts_with(call)) << "it waits until then";
    hud->ShowSkillDesc(skillOf(healer()));
    EXPECT_TRUE(title->text.starts_with(call)) << "and can be read";
}
TEST_F(Aiming, TheOneWhoIsWorstOffCallsFirst) {
    const auto weaken = [](PlayerController& hero, int share) {
        hero.characterInfo->HP = hero.characterInfo->HPMaximum / share;
    };
    const auto call = [&] { return hud->SkillInfoPanel->find("Title")->component<Label>()->text; };
    const auto isCalledFor = [&](PlayerController& hero) {
        return call().starts_with(localized("Text_WarningMessage", localized(hero.characterInfo->NAME)));
    };
    weaken(fighter(), 10), weaken(healer(), 5);
    hud->ShowWarningMessage(fighter().object());
    hud->ShowWarningMessage(healer().object());
    World::run(2);
    EXPECT_TRUE(isCalledFor(fighter()));
    weaken(fighter(), 1);
    World::run(0.1);
    EXPECT_TRUE(isCalledFor(healer()));
}
// A hero calls for help and then casts a taunt. The panel must first explain the taunt, and then show the call again.
TEST_F(Aiming, ATauntSaysWhatItDoesBeforeItsOwnerCallsOn) {
    Skill& skill = skillOf(fighter(), 1);
    skill.ForceMaxSkillCost();
    runUntil([&] { return !hud->IsAnnouncing(); });
    fighter().characterInfo->HP = fighter().characterInfo->HPMaximum / 10;
    hud->ShowWarningMessage(fighter().object());
    const auto line = [&](const char* name) { return hud->SkillInfoPanel->find(name)->component<Label>()->text; };
    const std::string name = localized(fighter().characterInfo->NAME);
    hud->ShowSkillDesc(skill);
    World::run(60);
    EXPECT_EQ(line("Text"), localized("Text_Battle_Taunts", name));
    World::run(90);
    EXPECT_TRUE(line("Title").starts_with(localized("Text_WarningMessage", name))) << "he is still in trouble";
}
// The panel must explain a new skill at once, even while it still shows the last explanation.
TEST_F(Aiming, ANewSkillSaysWhatItDoesRightAfterAnother) {
    runUntil([&] { return !hud->IsAnnouncing(); });
    const auto* text = hud->SkillInfoPanel->find("Text")->component<Label>();
    for (int time = 0; time < 2; time++) {
        hud->ShowSkillDesc(skillOf(fighter(), 1));
        World::run(30);
        EXPECT_EQ(text->text, localized("Text_Battle_Taunts", localized(fighter().characterInfo->NAME))) << time;
    }
}
// When the player has chosen a target, the skill's description must disappear, even while the healer calls for help.
TEST_F(Aiming, DescribesNothingOnceTheTargetIsChosen) {
    fill(fighter());
    healer().characterInfo->HP = healer().characterInfo->HPMaximum / 5;
    hud->ShowWarningMessage(healer().object());
    tapSkill(0);
    World::run(30);
    const auto* text = hud->SkillInfoPanel->find("Text")->component<Label>();
    EXPECT_EQ(text->text, skillOf(fighter()).GetDesc());
    press(bodyOf(monster()));
    lift();
    EXPECT_FALSE(hud->CurrentSkillObject());
    EXPECT_EQ(text->text, "");
}
TEST_F(Aiming, EndsWithItsCaster) {
    fill(fighter());
    tapSkill(0);
    World::run(20);
    fighter().object().destroy();
    expectOver();
}
// The hit that wins the battle starts a close-up, so the choice of a target must end.
TEST_F(Aiming, EndsWithTheLastBlow) {
    fill(fighter());
    tapSkill(0);
    World::run(20);
    Battle::Current()->lastBlowAt = battleTime();
    expectOver();
    tapSkill(0);
    expectOver();
}
TEST_F(Aiming, OffersThoseWhomTheSkillReaches) {
    fill(healer());
    tapSkill(1);
    EXPECT_EQ(hud->GetPortraitCount(), heroCount());
    EXPECT_FALSE(hud->portraits.contains(monster().object()));
    World::run(20);
    press(bodyOf(monster())); // a heal can't be aimed at a monster
    lift();
    EXPECT_TRUE(hud->CurrentSkillObject());
    fill(fighter());
    skillOf(fighter()).DoSkill(false); // ignored, since the player is aiming the healer's skill
    EXPECT_EQ(hud->CurrentSkillObject(), &healer().object());
}
TEST_F(Aiming, AUnitIsPulledLikeASling) {
    fill(fighter());
    tapSkill(0);
    const PlayerController& enemy = monster();
    hud->skillSelectionObjects = {enemy.object()};
    hud->bSkillInteractionPull = true;
    const Vector3 away = enemy.LandPosition() - Vector3{-3, 0, -2};
    press(onScreen({-3, 0, -2}));
    World::run(2);
    EXPECT_GT(dot(hud->LastCurrentForward, away.normalized()), 0.98f);
    const Ref<Object> arrow = hud->skillInteractionPull_Eff;
    EXPECT_LT(distance(arrow->transform().position(), enemy.transform().position()), 0.01f);
    lift();
    hud->CancelSkillInteraction();
    EXPECT_FALSE(arrow);
}
// The blow of a skill ends the darkness around its caster. An interrupted skill has no blow, but must end the darkness,
// too.
TEST_F(Aiming, InterruptedCastsDoNotStayInTheDark) {
    Skill& skill = skillOf(fighter());
    hud->StartBlackout(skill);
    World::run(60);
    EXPECT_FALSE(hud->bSkillBGMtlUpdate);
}
TEST_F(Aiming, AutoModeReservesWhatIsNotReady) {
    PlayerPrefsScript::SetInt("DUNGEON_AutoSkill", 1);
    Skill& skill = skillOf(fighter());
    skill.SetSkillTime(0);
    tapSkill(0);
    EXPECT_TRUE(skill.Waiting);
    const Object* sign = hud->skillButtons[0]->find("Skill0")->find("Reserved");
    EXPECT_TRUE(sign->isActive());
    tapSkill(0);
    EXPECT_FALSE(skill.Waiting);
    EXPECT_FALSE(hud->CurrentSkillObject());
}
TEST_F(Aiming, ATouchThatAutoHasForestalledKeepsNothing) {
    PlayerPrefsScript::SetInt("DUNGEON_AutoSkill", 1);
    Skill& skill = skillOf(fighter());
    fill(fighter());
    runUntil([&] { return skill.castAt > 0; });
    tapSkill(0);
    EXPECT_FALSE(skill.Waiting);
    World::run(60);
    tapSkill(0);
    EXPECT_TRUE(skill.Waiting);
}
TEST_F(Aiming, AKeptSkillAsksForItsTargetAlsoWithAuto) {
    for (auto& other : caster().skills) other->SetSkillTime(0);
    PlayerPrefsScript::SetInt("DUNGEON_AutoSkill", 1);
    Skill& skill = skillOf(fighter());
    skill.Waiting = true;
    fill(fighter());
    tapSkill(0);
    ASSERT_TRUE(hud->CurrentSkillObject());
    for (auto& other : caster().skills) other->ForceMaxSkillCost();
    World::run(60);
    EXPECT_FALSE(caster().IsPlayingSkill()) << "Auto goes on while the player chooses";
    tap(*hud->SkillCancelButton->find("Cancel"));
    World::run(60);
    EXPECT_TRUE(skill.Waiting && skill.EnoughCost());
    runUntil([&] { return fighter().CanUseSkill(); });
    tapSkill(0);
    World::run(20);
    tap(portraitOf(monster()));
    EXPECT_EQ(skill.SelectedTarget(), &monster().object());
    runUntil([&] { return !skill.Waiting; });
}
TEST_F(Aiming, AKeptSkillGoesToTheFoeWhomItStops) {
    PlayerPrefsScript::SetInt("DUNGEON_AutoSkill", 1);
    std::vector<PlayerController*> foes;
    eachAlive(Battle::Current()->Monsters(), [&](PlayerController& foe) { foes.push_back(&foe); });
    ASSERT_GE(foes.size(), 2u);
    Skill& skill = skillOf(fighter());
    const auto keptSkillHits = [&] {
        skill.Waiting = true;
        fill(fighter());
        fighter().object().need<StandingOrder>().Forget(); // otherwise the fighter would first finish his last cast
        fighter().SetState(fighter().DoNextAI());
        World::run(1);
        fill(fighter());
        tapSkill(0);
        return skill.SelectedTarget();
    };
    foes[0]->object().add<FixedSign>().Read("icon.thief:First");
    EXPECT_EQ(keptSkillHits(), &foes[0]->object());
    auto& brew = foes[1]->object().add<Skill_Brew>();
    foes[1]->SetState(brew.SkillAction());
    runUntil([&] { return brew.IsBrewing(); });
    EXPECT_EQ(keptSkillHits(), &foes[1]->object());
    EXPECT_FALSE(hud->CurrentSkillObject());
}
TEST_F(Aiming, WhoeverCastsCanBeToldWhomTheNextSkillIsFor) {
    PlayerPrefsScript::SetInt("DUNGEON_AutoSkill", 1);
    Skill &skill = skillOf(fighter()), &first = skillOf(fighter(), 1);
    first.ForceMaxSkillCost();
    runUntil([&] { return first.inSkillAction; });
    fill(fighter());
    tapSkill(0);
    ASSERT_EQ(hud->CurrentSkillInteractionObject(), &skill) << "a choice that opens later surprises the player";
    World::run(20);
    PlayerController* enemy = nullptr;
    eachAlive(Battle::Current()->Monsters(), [&](PlayerController& foe) {
        foe.characterInfo->HP = foe.characterInfo->HPMaximum = 1'000'000;
        // The fighter doesn't attack this enemy yet, so only the tap can make him the skill's target.
        if (&foe.object() != fighter().attackTarget.get()) enemy = &foe;
    });
    tap(portraitOf(*enemy));
    EXPECT_TRUE(first.inSkillAction) << "it has been broken off";
    EXPECT_EQ(aimedSkillOf(fighter()), &skill);
    runUntil([&] { return skill.inSkillAction; });
    EXPECT_EQ(skill.SelectedTarget(), &enemy->object());
}
TEST_F(Aiming, TwoEarlyOrdersOfABusyHeroFollowEachOther) {
    Skill &first = skillOf(fighter(), 1), &second = skillOf(fighter());
    for (Skill* skill : {&first, &second}) skill->ForceMaxSkillCost();
    ASSERT_TRUE(fighter().ActiveStatus(monster(), EffectType::Stun, 1, 4));
    tapSkill(0, "Skill1");
    tapSkill(0);
    runUntil([&] { return first.castAt > 0; });
    runUntil([&] { return hud->CurrentSkillObject() != nullptr; });
    EXPECT_EQ(hud->CurrentSkillInteractionObject(), &second);
}
TEST_F(Aiming, ATouchedSkillShowsWhatItWaitsFor) {
    fill(fighter());
    ASSERT_TRUE(fighter().ActiveStatus(monster(), EffectType::Stun, 1, 4));
    tapSkill(0);
    World::run(2);
    Object& button = *hud->skillButtons[0]->find("Skill0");
    EXPECT_TRUE(button.find("Held")->isActive());
    EXPECT_TRUE(button.find("Reserved")->isActive()) << "the touch seems to be lost";
    EXPECT_FALSE(button.find("Reserved")->find("Sign")->isActive()) << "two reasons at once";
}
TEST_F(Aiming, AutoLeavesWhatWaitsForATouch) {
    PlayerPrefsScript::SetInt("DUNGEON_AutoSkill", 1);
    Skill& skill = skillOf(fighter());
    runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
    skill.SetSkillTime(0);
    tapSkill(0);
    skill.ForceMaxSkillCost();
    for (PlayerController& unit : componentsOf<PlayerController>())
        unit.characterInfo->HP = unit.characterInfo->HPMaximum = 1'000'000;
    World::run(60 * 20);
    EXPECT_TRUE(skill.Waiting && skill.EnoughCost());
}
TEST_F(Aiming, AutoMayCastWhatNoPlateCanCastAnyMore) {
    tapSkillOfStunned();
    ASSERT_TRUE(skillOf(fighter()).IsLeftToPlayer());
    // Shows only the skills of the selected hero. Here, no hero is selected.
    PlayerPrefsScript::SetInt("SkillMenuDisplay", 0);
    World::run(2);
    EXPECT_FALSE(skillOf(fighter()).IsLeftToPlayer());
}
TEST_F(Aiming, NoChoiceOpensLongAfterTheTouch) {
    Skill& skill = skillOf(fighter());
    fill(fighter());
    ASSERT_TRUE(fighter().ActiveStatus(monster(), EffectType::Stun, 1, 9));
    tapSkill(0);
    for (int frame = 0; frame < 60 * 12; frame++) {
        World::frame(1.0 / 60);
        ASSERT_FALSE(hud->CurrentSkillObject());
    }
    EXPECT_TRUE(skill.EnoughCost());
    EXPECT_FALSE(isOrdered(skill));
}
TEST_F(Aiming, ATouchThatReachesNobodySaysSo) {
    Skill& skill = skillOf(fighter(), 1);
    skill.ForceMaxSkillCost();
    eachAlive(Battle::Current()->Monsters(), [](PlayerController& foe) { foe.OnInvisible(5); });
    tapSkill(0, "Skill1");
    EXPECT_EQ(hud->SkillInfoPanel->find("Title")->component<Label>()->text, localized("Text_Battle_NoAim"));
    EXPECT_TRUE(skill.EnoughCost());
}
TEST_F(Aiming, ProvokingWaitsForFoesWhoAreStillComing) {
    Skill& skill = skillOf(fighter(), 1);
    ASSERT_TRUE(skill.Taunts());
    skill.ForceMaxSkillCost();
    eachAlive(Battle::Current()->Monsters(), [](PlayerController& foe) {
        foe.transform().setPosition({12, 0, 0});
        foe.SetState(foe.FirstGoInside());
    });
    tapSkill(0, "Skill1");
    EXPECT_TRUE(isOrdered(skill));
    runUntil([&] { return skill.castAt > 0; });
}
TEST_F(Aiming, ATouchJustBeforeASkillIsReadyAsksForItsTargetAtOnce) {
    PlayerPrefsScript::SetInt("DUNGEON_AutoSkill", 1);
    Skill& skill = skillOf(fighter());
    for (const bool isKept : {false, true}) {
        runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
        skill.Waiting = isKept;
        skill.SetSkillTime(skill.Cost - 1.4f);
        tapSkill(0);
        ASSERT_TRUE(hud->CurrentSkillObject());
        EXPECT_EQ(skill.Waiting, isKept) << "Auto would never cast it again";
        if (!isKept) hud->CancelSkillInteraction();
    }
    World::run(20);
    PlayerController& enemy = monster();
    tap(portraitOf(enemy));
    ASSERT_FALSE(skill.EnoughCost());
    runUntil([&] { return skill.castAt > 0; });
    EXPECT_EQ(skill.SelectedTarget(), &enemy.object());
}
TEST_F(Aiming, AnEarlyOrderWaitsForTheOneThatTheFingerGives) {
    runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
    tapSkillOfStunned();
    const Vector2 from = onScreen({-3.6f, 0, -2}), to = onScreen({3, 0, 1});
    press(from);
    fighter().Status.ClearStatus(EffectType::Stun);
    move(from, to);
    lift();
    ASSERT_TRUE(hud->HasGroup());
    World::run(60);
    EXPECT_FALSE(hud->CurrentSkillObject());
    skillOf(caster()).SetSkillTime(0);
    // Time nearly stands still while a group waits for its order. Touching a skill lets time run again.
    tapSkill(2);
    World::run(60);
    EXPECT_FALSE(hud->CurrentSkillObject()) << "the group still waits";
    press(bodyOf(monster()));
    lift();
    World::run(10);
    EXPECT_FALSE(hud->CurrentSkillObject()) << "another order may follow";
    runUntil([&] { return hud->CurrentSkillObject() != nullptr; });
}
TEST_F(Aiming, AChoiceThatOpensByItselfEatsNoGesture) {
    Skill& skill = skillOf(fighter());
    runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
    tapSkillOfStunned();
    runUntil([&] { return hud->CurrentSkillObject() != nullptr; });
    World::run(3);
    const Vector2 from = bodyOf(healer()), to = onScreen({-1, 0, -2.2f});
    press(from);
    move(from, to);
    EXPECT_FALSE(hud->CurrentSkillObject());
    EXPECT_TRUE(hud->bPickDragMode());
    lift();
    EXPECT_TRUE(wasSentSince(healer(), battleTime() - 1));
    runUntil([&] { return hud->CurrentSkillObject() != nullptr; });
    EXPECT_EQ(hud->CurrentSkillInteractionObject(), &skill);
}
TEST_F(Aiming, AChoiceThatOpensByItselfGivesWayToABox) {
    for (const int frames : {3, 60}) { // frames between the opening of the choice and the drag
        runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
        tapSkillOfStunned();
        runUntil([&] { return hud->CurrentSkillObject() != nullptr; });
        World::run(frames);
        const Vector2 from = onScreen({-3.6f, 0, -1}), to = onScreen({1, 0, 3});
        press(from);
        move(from, to);
        EXPECT_FALSE(hud->CurrentSkillObject());
        lift();
        EXPECT_TRUE(hud->HasGroup()) << frames;
        World::run(60);
        EXPECT_FALSE(hud->CurrentSkillObject());
        hud->EndGroup();
        runUntil([&] { return hud->CurrentSkillObject() != nullptr; });
        hud->CancelSkillInteraction();
    }
}
// The player drags a hero of the group instead of choosing a target. The drag must send the whole group.
TEST_F(Aiming, ADragOutOfAChoiceLeadsTheGroupOnWhichItBegan) {
    runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
    const Vector2 corner = onScreen({-3.6f, 0, -2});
    press(corner);
    move(corner, onScreen({3, 0, 1}));
    lift();
    ASSERT_TRUE(hud->HasGroup());
    tapSkillOfStunned();
    runUntil([&] { return hud->CurrentSkillObject() != nullptr; });
    World::run(3);
    std::vector<PlayerController*> group;
    for (auto& hero : heroes)
        if (hud->IsChosen(&hero->object())) group.push_back(hero.get());
    ASSERT_GT(group.size(), 1u);
    ASSERT_TRUE(hud->IsChosen(&healer().object()));
    const float asked = battleTime();
    drag(healer(), onScreen({-1, 0, -2.2f}));
    EXPECT_TRUE(hud->bPickDragMode());
    lift();
    for (const PlayerController* hero : group) EXPECT_TRUE(wasSentSince(*hero, asked)) << hero->object().name();
}
TEST_F(Aiming, ATouchCountsAsSoonAsTheFacesAreSeen) {
    Skill& skill = skillOf(fighter());
    runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
    tapSkillOfStunned();
    runUntil([&] { return hud->CurrentSkillObject() != nullptr; });
    World::run(2);
    PlayerController& enemy = monster();
    press(Touches::screenRect(*portraitOf(enemy).component<Area>()).centre());
    lift();
    EXPECT_FALSE(hud->CurrentSkillObject());
    EXPECT_EQ(skill.SelectedTarget(), &enemy.object());
}
// The running man is a button that sends heroes out of the circle of an announced attack. While the player chooses a
// target, this button is hidden and must not react.
TEST_F(Aiming, ATouchOnAFaceSendsNobodyOutOfACircle) {
    runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
    announceAt(healer().LandPosition(), 2);
    tapSkillOfStunned();
    World::run(2);
    press(runningMan().centre());
    lift();
    ASSERT_TRUE(hud->HasSentOut(0));
    runUntil([&] { return hud->CurrentSkillObject() != nullptr; });
    const double asked = realTime();
    World::run(20);
    press(Touches::screenRect(*portraitOf(monster()).component<Area>()).centre());
    lift();
    EXPECT_FALSE(hud->CurrentSkillObject());
    EXPECT_FALSE(hud->HasSentOut(asked));
}
TEST_F(Aiming, SkillsThatAreTouchedInARowAskOneAfterTheOther) {
    const auto able = [](PlayerController& hero) { return hero.CanUseSkill() && hero.IsReady(); };
    runUntil([&] { return able(fighter()) && able(caster()); });
    skillOf(caster()).TargetCount = 1;
    for (PlayerController* hero : {&fighter(), &caster()}) fill(*hero);
    const auto placeOf = [&](size_t hero) {
        return Touches::screenRect(*hud->skillButtons[hero]->find("Skill0")->component<Area>()).centre();
    };
    const Vector2 first = placeOf(2), second = placeOf(0);
    for (const Vector2 point : {first, first, second}) {
        press(point);
        lift();
        World::run(12);
    }
    ASSERT_EQ(hud->CurrentSkillInteractionObject(), &skillOf(caster()));
    tap(portraitOf(monster()));
    runUntil([&] { return hud->CurrentSkillObject() != nullptr; });
    EXPECT_EQ(hud->CurrentSkillInteractionObject(), &skillOf(fighter()));
    hud->CancelSkillInteraction();
    expectOver();
}
TEST_F(Aiming, WhoeverSeesTheChoiceTouchesNoHiddenSkill) {
    runUntil([&] { return caster().CanUseSkill() && caster().IsReady(); });
    skillOf(caster()).TargetCount = 1;
    for (PlayerController* hero : {&fighter(), &caster()}) fill(*hero);
    const Vector2 hidden = Touches::screenRect(*hud->skillButtons[0]->find("Skill0")->component<Area>()).centre();
    tapSkill(2);
    World::run(60);
    press(hidden);
    lift();
    EXPECT_EQ(hud->CurrentSkillInteractionObject(), &skillOf(caster()));
    EXPECT_FALSE(isOrdered(skillOf(fighter()))) << "its choice would follow";
}
TEST_F(Aiming, TwoFoesNeedAChoiceThoughBothAreReached) {
    while (std::ranges::count_if(Battle::Current()->Monsters(), isAlive) > 2) monster().characterInfo->HP = 0;
    runUntil([&] { return caster().CanUseSkill() && caster().IsReady(); });
    skillOf(caster()).TargetCount = 2;
    fill(caster());
    tapSkill(2);
    EXPECT_TRUE(hud->CurrentSkillObject());
}
TEST_F(Aiming, FacesOfHeroesHangOverTheirOwners) {
    fighter().transform().setPosition({3, 0, 0});
    healer().transform().setPosition({0, 0, 0});
    caster().transform().setPosition({-3, 0, 0});
    fill(healer());
    tapSkill(1);
    World::run(5);
    for (auto& hero : heroes) {
        const auto face = hud->portraits.at(hero->object());
        EXPECT_LT(std::abs(face->place->x - face->screenPos.x), 1);
    }
}
TEST_F(Aiming, FacesTellAboutTheSkillThatHasTakenThePlaceOfAnother) {
    PlayerPrefsScript::SetInt(StoredKeys::Saw("Danger_Stop"), 1);
    runUntil([&] { return fighter().CanUseSkill() && caster().CanUseSkill() && caster().IsReady(); });
    PlayerController& enemy = monster();
    auto& strike = enemy.object().add<Skill_GlobalEnemy>();
    strike.owner = enemy;
    strike.CanBeSpoilt = true;
    Skill_Strikes::AttackInfo series;
    series.StartTime = battleTime() + 60;
    strike.SetAttackInfo(series);
    skillOf(caster()).TargetCount = 1;
    skillOf(caster()).Status1_Type = EffectType::None;
    skillOf(fighter()).Status1_Type = EffectType::Stun;
    const auto isStopped = [&] { return portraitOf(enemy).findPath("Sign/Stop")->isShown(); };
    for (PlayerController* hero : {&fighter(), &caster()}) fill(*hero);
    tapSkill(2);
    World::run(30);
    EXPECT_FALSE(isStopped());
    hud->CancelSkillInteraction();
    skillOf(fighter()).DoSkill(false);
    ASSERT_EQ(hud->CurrentSkillInteractionObject(), &skillOf(fighter()));
    EXPECT_TRUE(isStopped());
}
TEST_F(Aiming, FacesShowWhomAnElementBeatsOnceItHasBeenTold) {
    const auto foes = Battle::Current()->Monsters();
    ASSERT_GE(foes.size(), 2u);
    fighter().characterInfo->Type = PROPERTY_TYPE::Fire;
    unitOf(foes[0].get())->characterInfo->Type = PROPERTY_TYPE::Forest;
    const PlayerController& beaten = *unitOf(foes[0].get());
    const auto isShown = [&] {
        fill(fighter());
        tapSkill(0);
        World::run(20);
        const bool shown = portraitOf(beaten).find("Gain")->isShown();
        hud->CancelSkillInteraction();
        World::run(60);
        return shown;
    };
    EXPECT_FALSE(isShown());
    PlayerPrefsScript::SetInt(StoredKeys::Saw("Danger_Element_Fire"), 1);
    EXPECT_TRUE(isShown());
}
// The camera may follow another unit, so that a monster stands outside of the picture.
TEST_F(Aiming, WhoeverStandsOutsideOfThePictureHasAFace) {
    fill(fighter());
    const Ray sight = Camera::main()->ray({0.5f * static_cast<float>(Graphics::width()), -250});
    monster().transform().setPosition(sight.at(-sight.from.y / (sight.at(1).y - sight.from.y)));
    ASSERT_FALSE(isInPicture(monster()));
    tapSkill(0);
    World::run(2);
    EXPECT_TRUE(portraitOf(monster()).isShown());
}
TEST_F(Aiming, TheTimeThatWaitsHidesNobodyToChooseFrom) {
    const float high = static_cast<float>(Graphics::height());
    for (const bool isBelow : {false, true}) {
        runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
        fill(fighter());
        if (isBelow) {
            const Ray sight = Camera::main()->ray({200, 0.2f * high});
            monster().transform().setPosition(sight.at(-sight.from.y / (sight.at(1).y - sight.from.y)));
        }
        tapSkill(0);
        World::run(2);
        EXPECT_EQ(Touches::screenRect(*hud->AimTime->component<Widget>()).y > high / 2, isBelow);
        hud->CancelSkillInteraction();
        World::run(30);
    }
}
TEST_F(Aiming, TheLastFoeNeedsNoChoice) {
    while (std::ranges::count_if(Battle::Current()->Monsters(), isAlive) > 1) monster().characterInfo->HP = 0;
    fill(fighter());
    tapSkill(0);
    EXPECT_FALSE(hud->CurrentSkillObject());
    EXPECT_EQ(skillOf(fighter()).SelectedTarget(), &monster().object());
}
// A touch on the skill of a held hero shows who holds him, not the seconds until the skill is ready: he must be freed
// first.
TEST_F(Aiming, AHeldHeroNamesWhoHoldsHim) {
    Localization::merge("KEY,English\nText_Battle_HeldBy,{0}: strike {1}\n");
    ASSERT_TRUE(fighter().ActiveStatus(monster(), toEnum<EffectType>("Ticket"), 1, 60));
    tapSkill(0);
    EXPECT_EQ(hud->SkillInfoPanel->find("Title")->component<Label>()->text,
              localized(fighter().characterInfo->NAME) + ": strike " + localized(monster().characterInfo->NAME));
    EXPECT_FALSE(hud->CurrentSkillObject());
}
TEST_F(Aiming, ARechargingSkillTellsWhenItIsReady) {
    Skill& skill = skillOf(fighter());
    skill.SetSkillTime(skill.Cost - 4.8f);
    tapSkill(0);
    EXPECT_EQ(hud->SkillInfoPanel->find("Title")->component<Label>()->text,
              localized("Text_Battle_Recharging", skill.GetName(), 5));
    EXPECT_FALSE(skill.Waiting);
}

// ---- Bombs ----

TEST_F(Aiming, AutoLeavesABombWhereThePlayerHasSentIt) {
    PlayerPrefsScript::SetInt("DUNGEON_AutoSkill", 1);
    ASSERT_TRUE(fighter().ActiveStatus(monster(), EffectType::Bomb, 1, 6));
    sendTo(fighter(), fighter().LandPosition() - Vector3{1, 0, 2}); // there is no enemy at this place
    World::run(120);
    const auto isThere = [&, place = fighter().LandPosition()] { // a blow may move him a little
        return distance(fighter().LandPosition(), place) < 1.2f;
    };
    while (fighter().Has(EffectType::Bomb)) {
        fill(fighter());
        EXPECT_TRUE(isThere());
        World::run(1);
    }
    runUntil([&] { return !isThere(); });
}
TEST_F(Aiming, BombsEndWithTheLastFoeOfTheZone) {
    ASSERT_TRUE(fighter().ActiveStatus(monster(), EffectType::Bomb, 100, 30));
    while (Battle::Current()->IsPlaying()) {
        EXPECT_TRUE(fighter().Has(EffectType::Bomb));
        if (anyAlive(Battle::Current()->Monsters())) monster().characterInfo->HP = 0;
        World::run(1);
    }
    World::run(1);
    EXPECT_FALSE(fighter().Has(EffectType::Bomb));
    EXPECT_TRUE(fighter().EffectStatus.empty());
}

} // namespace
} // namespace game
