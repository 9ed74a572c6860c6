#include "client/battle/Skill.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/dangers/FixedSign.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/skills/Skill_GlobalEnemy.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/model/Tutorial.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/settings/StoredKeys.h"
#include "client/story/tutorial/Danger.h"
#include "client/story/tutorial/DangerGuide.h"
#include "client/story/tutorial/DangerWords.h"
#include "client/story/tutorial/TutorialDragTarget.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Touches.h"
#include "tests/client/battle_ui/TouchBattle.h"

namespace game {
namespace {

// A battle in a stage that the player has not won yet. All units have so much health that nobody dies during a test.
class DangerTest : public TouchBattle {
protected:
    explicit DangerTest(int number = 1) : TouchBattle(number) {
        setBattleRepeated(false);
        Localization::merge("KEY,English\nText_Danger_Ice,{0} thaws {1}\n");
        auto act = make<ActInfo>();
        act->stageInfos.set(std::to_string(number), stage);
        ground.device.player.worldInfos[UserDataManager::GetActKey(WORLD_TYPE::DUNGEON, 1, DUNGEON_DIFFICULTY::EASY)] =
            act;
    }
    void SetUp() override {
        TouchBattle::SetUp();
        for (auto& list : {Battle::Current()->Monsters(), Battle::Current()->Players()})
            for (auto& unit : list) unitOf(unit.get())->characterInfo->HP = 1'000'000'000;
        soup = healer().skills[1];
        setAuto(false);
    }
    static void setAuto(bool on) { PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), on ? 1 : 0); }
    void harm(PlayerController& hero, EffectType type, float seconds) {
        EXPECT_TRUE(hero.ActiveStatus(monster(), type, 1, seconds));
    }
    static bool told(const std::string& danger) { return PlayerPrefsScript::GetInt(StoredKeys::Saw(danger)) != 0; }
    static TutorialScript* words() {
        const Object* there = findObject("Tutorial");
        return there ? there->component<TutorialScript>() : nullptr;
    }
    static bool isTelling(const std::string& danger) {
        return words() && words()->ShownStep() && words()->ShownStep()->Condition == danger;
    }
    static bool standsStill() { return Battle::Current()->bPause; }
    static bool tells(const std::string& danger, int seconds = 6) {
        for (int frame = 0; frame < 60 * seconds && !isTelling(danger); frame++) World::frame(1.0 / 60);
        return isTelling(danger);
    }
    static void touch(Vector2 point) {
        World::run(90); // earlier touches would not close the text
        Input::tap(point);
        World::run(6);
    }
    Vector2 soupButton() const {
        return Touches::screenRect(*hud->skillButtons[1]->find("Skill1")->below<Area>()).centre();
    }

    void announceStoppableAt(Vector3 place) { announceAt(place).CanBeSpoilt = true; }

    // Announces an attack on a circle in which the healer and the caster stand. `fighterAt` is relative to its middle.
    void announceOnTwo(Vector3 fighterAt = {5, 0, 2}) {
        runUntil([&] { return healer().CanMove() && caster().CanMove() && fighter().CanMove(); });
        for (auto& hero : heroes)
            for (auto& skill : hero->skills) skill->SetSkillTime(0);
        const Vector3 circle{-2, 0, 0};
        healer().transform().setPosition(circle + Vector3{-0.7f, 0, 0});
        caster().transform().setPosition(circle + Vector3{0.7f, 0, 0});
        fighter().transform().setPosition(circle + fighterAt);
        announceStoppableAt(circle);
        ASSERT_TRUE(tells("Danger_Mark"));
        World::run(30);
    }
    // Drags the heroes out of the circle one by one. The speech bubble and the pause must stay until all have left.
    void leadOut(const std::vector<PlayerController*>& all) {
        for (PlayerController* hero : all) {
            EXPECT_TRUE(words());
            EXPECT_TRUE(standsStill());
            drag(*hero, onScreen({0.5f, 0, -3}));
            lift();
            World::run(5);
            EXPECT_TRUE(hero->StayMode());
            for (const Object& mark : objectsWithTag("TutorialObject")) EXPECT_NE(mark.parent(), &hero->object());
        }
        EXPECT_FALSE(words());
        EXPECT_FALSE(standsStill());
    }
    static constexpr Vector3 inside{0, 0, -0.7f};

    const Shared<StageInfo> stage = make<StageInfo>();
    Ref<Skill> soup;
};

// Some accounts begin with stages that count as won without a battle: their best time is 0, and the guide still
// explains their dangers.
class WonStage : public DangerTest, public testing::WithParamInterface<int> {
protected:
    WonStage() {
        stage->clear = true;
        stage->bestPlayTime = GetParam();
    }
};
INSTANTIATE_TEST_SUITE_P(Danger, WonStage, testing::Values(0, 60));
TEST_P(WonStage, IsKnownToWhoeverHasFoughtThere) {
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 30);
    EXPECT_EQ(tells("Danger_Ice", 3), GetParam() == 0);
}

TEST_F(DangerTest, IsToldOnceAndTheFightGoesOn) {
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 30);
    ASSERT_TRUE(tells("Danger_Ice"));
    EXPECT_TRUE(standsStill());
    EXPECT_EQ(words()->NimueSpeechRight_Label->text,
              soup->GetName() + " thaws " + localized("Text_CharacterName_H001100"));
    Input::tap({640, 360}); // ignored: nobody can have read the words yet
    World::run(6);
    EXPECT_TRUE(standsStill());
    touch({640, 360});
    EXPECT_FALSE(words());
    EXPECT_FALSE(standsStill());
    EXPECT_GT(timeScale(), 0.5f);
    fighter().Status.Clear();
    World::run(700);
    harm(fighter(), EffectType::Frost, 30);
    EXPECT_FALSE(tells("Danger_Ice"));
}

TEST_F(DangerTest, TheTouchThatEndsTheWordsIsTheAnswer) {
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 30);
    ASSERT_TRUE(tells("Danger_Ice"));
    touch(soupButton());
    runUntil([&] { return !fighter().IsFrozen(); });
    EXPECT_GT(soup->castAt, 0);
}

TEST_F(DangerTest, TheAnswerNeedsNoPatienceAndNoSteadyHand) {
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 30);
    ASSERT_TRUE(tells("Danger_Ice"));
    const Rect button = Touches::screenRect(*hud->skillButtons[1]->find("Skill1")->component<Widget>());
    Input::tap({button.right() + 8, button.centre().y});
    runUntil([&] { return !fighter().IsFrozen(); });
    EXPECT_GT(soup->castAt, 0);
    EXPECT_FALSE(words());
}

TEST_F(DangerTest, StaysWhileThePlayerReadsOrPauses) {
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 30);
    ASSERT_TRUE(tells("Danger_Ice"));
    World::run(90);
    const Vector2 other = Touches::screenRect(*hud->skillButtons[0]->find("Skill0")->below<Area>()).centre();
    for (const Vector2 place : {bodyOf(monster()), other}) {
        press(place);
        World::run(60);
        EXPECT_EQ(findObject("SkillInfoPanel") != nullptr, place == other);
        lift();
        World::run(60);
        EXPECT_FALSE(findObject("SkillInfoPanel"));
        EXPECT_TRUE(isTelling("Danger_Ice"));
        EXPECT_TRUE(standsStill());
    }
    Input::tap(Touches::screenRect(*hud->pauseButton).centre());
    World::run(300);
    ASSERT_TRUE(hud->bPauseMenu);
    Input::tap({640, 360});
    World::run(6);
    hud->ClosePauseMenu();
    World::run(6);
    EXPECT_TRUE(isTelling("Danger_Ice"));
    EXPECT_TRUE(standsStill());
    touch(soupButton());
    runUntil([&] { return !fighter().IsFrozen(); });
}

// The guide's hand points at the hero with the bomb, but the player may also drag the hero beside him away.
TEST_F(DangerTest, AnybodyMayBeDraggedByHisHair) {
    healer().transform().setPosition(caster().LandPosition() + Vector3{1.8f, 0, 0});
    harm(caster(), EffectType::Bomb, 60);
    ASSERT_TRUE(tells("Danger_Bomb"));
    const Vector2 hair = onScreen(healer().LandPosition() + Vector3{0.35f, 0.85f * healer().RealHPBarHeight(), 0});
    press(hair);
    EXPECT_EQ(hud->PickObject(), &healer().object());
    move(hair, onScreen({-3, 0, -1}));
    lift();
    EXPECT_FALSE(words());
    EXPECT_FALSE(standsStill());
    EXPECT_TRUE(healer().StayMode());
}

// ---- A box around all heroes ----

class BoxLesson : public DangerTest {
protected:
    void SetUp() override {
        DangerTest::SetUp();
        PlayerPrefsScript::SetInt("freecam", 1); // drags turn the view, until the tutorial switches this off
        foe = monster();
        foe->object().add<FixedSign>().Read("icon.crown:First");
        ASSERT_TRUE(tells("Danger_Honey"));
        World::run(30);
        for (TutorialDragTarget& drag : componentsOf<TutorialDragTarget>())
            if (drag.HasBox()) box = drag;
        ASSERT_TRUE(box);
    }
    void draw(Vector2 from, Vector2 to) {
        press(from);
        move(from, to);
        World::run(2);
        lift();
    }
    bool isSent() { return wasSentTo(fighter(), *foe) && wasSentTo(caster(), *foe); }

    Ref<PlayerController> foe;
    Ref<TutorialDragTarget> box;
};

TEST_F(BoxLesson, BeginsOnFreeGround) {
    const Rect shown = *box->ShownBox();
    const Vector2 from = box->BeginOf(shown), to = shown.centre() * 2 - from;
    EXPECT_FALSE(Touches::at(from));
    EXPECT_FALSE(figureUnder(*Camera::main(), from, {&fighter(), &healer(), &caster()}));
    draw(from, to);
    EXPECT_TRUE(hud->IsChosen(&fighter().object()));
    EXPECT_TRUE(hud->IsChosen(&caster().object()));
    EXPECT_TRUE(words()) << "whom to touch is missing";
    press(bodyOf(*foe));
    lift();
    World::run(5);
    EXPECT_TRUE(isSent());
    EXPECT_FALSE(words());
    EXPECT_FALSE(standsStill());
}
TEST_F(BoxLesson, LiesOverNothingThatThePlayerReads) {
    const auto isShown = [&] {
        World::run(2);
        EXPECT_EQ(box->boxPanel->object().isActive(), box->dragHandPanel->object().isActive());
        return box->boxPanel->object().isActive();
    };
    EXPECT_TRUE(isShown());
    hud->OpenPauseMenu();
    EXPECT_FALSE(isShown());
    hud->ClosePauseMenu();
    EXPECT_TRUE(isShown());
    press(Touches::screenRect(*hud->skillButtons[0]->find("Skill0")->below<Area>()).centre());
    World::run(60);
    ASSERT_TRUE(hud->skillCard);
    EXPECT_FALSE(isShown());
    lift();
    World::run(30);
    EXPECT_TRUE(isShown());
}
TEST_F(BoxLesson, ChoosesAllForWhoeverTouchesTheFoeFirst) {
    const Vector2 crown = Touches::screenRect(*hud->characterBars.at(foe).Badge->below<Widget>()).centre();
    press(crown);
    lift();
    World::run(5);
    EXPECT_TRUE(hud->IsChosen(&fighter().object()));
    EXPECT_TRUE(hud->IsChosen(&caster().object()));
    EXPECT_FALSE(isSent());
    EXPECT_TRUE(words());
    press(crown);
    lift();
    World::run(5);
    EXPECT_TRUE(isSent());
    EXPECT_FALSE(words());
}
TEST_F(BoxLesson, KnowsWhatADragFromAHeroMeans) {
    draw(bodyOf(fighter()), bodyOf(fighter()) + Vector2{80, 60});
    EXPECT_TRUE(hud->IsChosen(&fighter().object()));
    EXPECT_FALSE(fighter().StayMode()) << "he is not sent there";
    EXPECT_TRUE(words());
    hud->EndGroup();
    draw(bodyOf(fighter()), bodyOf(*foe));
    World::run(5);
    EXPECT_TRUE(wasSentTo(fighter(), *foe));
    EXPECT_FALSE(words());
}
TEST_F(BoxLesson, ShowsItAgainToWhoeverHasChosenNobody) {
    const Vector2 ground = onScreen({0, 0, -3});
    for (const bool isLast : {false, false, true}) {
        EXPECT_TRUE(words());
        EXPECT_TRUE(standsStill());
        press(ground);
        lift();
        World::run(5);
        EXPECT_EQ(!words(), isLast);
    }
    EXPECT_FALSE(standsStill());
}

// To lead the heroes out of a circle, the player draws a box around them and touches the ground, not an enemy.
TEST_F(DangerTest, ABoxLeadsEverybodyOut) {
    runUntil([&] { return healer().CanMove() && caster().CanMove() && fighter().CanMove(); });
    for (auto& hero : heroes)
        for (auto& skill : hero->skills) skill->SetSkillTime(0);
    const Vector3 circle = healer().LandPosition();
    caster().transform().setPosition(circle + Vector3{0.6f, 0, 0.4f});
    fighter().transform().setPosition(circle + Vector3{0.6f, 0, -0.4f});
    announceStoppableAt(circle);
    ASSERT_TRUE(tells("Danger_Mark"));
    World::run(30);
    const TutorialDragTarget* box = findAny<TutorialDragTarget>();
    for (TutorialDragTarget& drag : componentsOf<TutorialDragTarget>())
        if (drag.HasBox()) box = &drag;
    ASSERT_TRUE(box && box->HasBox());
    const Rect shown = *box->ShownBox();
    const Vector2 from = box->BeginOf(shown);
    press(from);
    move(from, shown.centre() * 2 - from);
    World::run(2);
    lift();
    ASSERT_TRUE(hud->HasGroup());
    EXPECT_TRUE(words()) << "where to is missing";
    press(onScreen(box->targetPos));
    lift();
    World::run(5);
    EXPECT_FALSE(words());
    EXPECT_FALSE(standsStill());
    for (auto& hero : heroes) EXPECT_TRUE(hero->StayMode());
}

// The guide shows how to drag a single hero. If the player sends a group instead, the guide's speech bubble must close
// at once.
TEST_F(DangerTest, AnOrderForAGroupEndsTheWordsAtOnce) {
    runUntil([&] { return healer().CanMove() && caster().CanMove() && fighter().CanMove(); });
    for (auto& hero : heroes)
        for (auto& skill : hero->skills) skill->SetSkillTime(0);
    const Vector3 circle{-2, 0, 0};
    healer().transform().setPosition(circle);
    caster().transform().setPosition(circle + Vector3{0.6f, 0, 0.4f});
    fighter().transform().setPosition({3, 0, 2});
    announceStoppableAt(circle);
    ASSERT_TRUE(tells("Danger_Mark"));
    World::run(2);
    const Vector2 from = onScreen(circle + Vector3{-1.5f, 0, -1}), to = onScreen(circle + Vector3{1.5f, 0, 1.5f});
    press(from);
    move(from, to);
    World::run(2);
    lift();
    ASSERT_TRUE(hud->HasGroup());
    EXPECT_TRUE(words());
    press(onScreen({1, 0, -1}));
    lift();
    World::run(5);
    EXPECT_FALSE(words());
    EXPECT_FALSE(standsStill());
    for (PlayerController* hero : {&healer(), &caster()}) EXPECT_TRUE(hero->StayMode());
}

TEST_F(DangerTest, SpeaksOfASleeperWhenAButtonShowsHisFace) {
    const auto spare = Danger::Read(format("FoeSleeps:{0} Spare", monster().characterInfo->No));
    monster().object().add<Sleeper>();
    const auto speaks = [&](bool areReady) {
        for (auto& hero : heroes)
            for (auto& skill : hero->skills) areReady ? skill->ForceMaxSkillCost() : skill->SetSkillTime(0);
        World::run(3);
        return spare->Help(*spare->Find()).has_value();
    };
    EXPECT_FALSE(speaks(false));
    EXPECT_TRUE(speaks(true));
    setAuto(true);
    EXPECT_TRUE(speaks(false)) << "Auto would wake him";
}

// With Auto on, the heroes would wake a sleeping enemy, so the guide asks the player to switch Auto off.
class SleeperLesson : public DangerTest {
protected:
    void SetUp() override {
        DangerTest::SetUp();
        setAuto(true);
        hud->Initialize_AutoButton();
        monster().characterInfo->No = 900100;
        monster().object().add<Sleeper>();
        monster().transform().setPosition({0, 0, 1});
        ASSERT_TRUE(tells("Danger_Sleeper"));
    }
    void touchAuto() { touch(Touches::screenRect(*hud->autoSkillButton->below<Area>()).centre()); }
};

TEST_F(SleeperLesson, PointsAtAuto) {
    EXPECT_EQ(words()->ShownStep()->NimueType, "LEFT") << "or she would stand before it";
    touch({640, 400});
    EXPECT_TRUE(words()) << "he may have meant to read on";
    touchAuto();
    EXPECT_FALSE(words());
    EXPECT_FALSE(Battle::IsAutoMode());
}
TEST_F(SleeperLesson, LeavesAutoToWhoeverInsists) {
    for (int touches = 0; touches < 3; touches++) touch({640, 400});
    EXPECT_FALSE(words());
    EXPECT_FALSE(standsStill());
    EXPECT_TRUE(Battle::IsAutoMode());
}
TEST_F(SleeperLesson, ComesOnceMoreAfterAnOrder) {
    for (auto& hero : heroes)
        for (auto& skill : hero->skills) skill->ForceMaxSkillCost();
    for (const bool isLast : {false, true}) {
        World::run(90);
        drag(fighter(), onScreen({-3, 0, -1}));
        EXPECT_FALSE(words());
        lift();
        EXPECT_EQ(tells("Danger_Sleeper", 3), !isLast);
        if (isLast) continue;
        for (auto& hero : heroes)
            for (auto& skill : hero->skills) EXPECT_TRUE(skill->EnoughCost()) << "Auto waits for her";
    }
}
TEST_F(SleeperLesson, ComesOnceMoreAfterAnOrderForAGroup) {
    World::run(90);
    const Vector2 from = onScreen({-5.6f, 0, 1}), to = onScreen({0.3f, 0, -1});
    press(from);
    move(from, to);
    World::run(2);
    lift();
    ASSERT_TRUE(hud->HasGroup());
    press(onScreen({1, 0, -1}));
    lift();
    World::run(2);
    EXPECT_FALSE(hud->HasGroup());
    EXPECT_TRUE(tells("Danger_Sleeper", 3));
}

TEST_F(DangerTest, DoesNotPointAtAutoBesideOthersToSpare) {
    setAuto(true);
    hud->Initialize_AutoButton();
    harm(monster(), EffectType::DamageReflection, 30);
    ASSERT_TRUE(tells("Danger_Spotless"));
    EXPECT_EQ(words()->ShownStep()->ScreenData, "");
}

// The guide points at one skill, but the player may use any skill that helps.
TEST_F(DangerTest, TakesEverySkillThatHelps) {
    for (auto& hero : heroes)
        for (auto& skill : hero->skills) skill->ForceMaxSkillCost();
    announceStoppableAt({8, 0, 0});
    const auto help = Danger::Read("FoeIs:Etc Stop")->Help(monster());
    ASSERT_TRUE(help && !help->others.empty());
    const Skill& other = *help->others.front();
    for (auto& skill : help->others) EXPECT_NE(skill.get(), help->skill.get());
    harm(fighter(), EffectType::Frost, 30);
    ASSERT_TRUE(tells("Danger_Ice"));
    const size_t plate = static_cast<size_t>(other.Owner()->characterInfo->PLACE_INDEX);
    Object& button = *hud->skillButtons[plate]->find("Skill1");
    words()->AlsoShow(button);
    Input::tap(Touches::screenRect(*button.component<Widget>()).centre());
    World::run(6);
    EXPECT_FALSE(words());
    EXPECT_TRUE(hud->CurrentSkillObject() || other.Owner()->skills[0]->castAt > 0 ||
                other.Owner()->skills[1]->castAt > 0);
}

TEST_F(DangerTest, MeansBombsThatAddUp) {
    runUntil([&] { return healer().CanMove() && caster().CanMove(); });
    const int king = monster().characterInfo->No;
    const auto danger = Danger::Read(format("BombsOf:{0} DragAway", king));
    for (auto* hero : {&caster(), &healer()}) harm(*hero, EffectType::Bomb, 60);
    healer().transform().setPosition(caster().LandPosition() + Vector3{3, 0, 0});
    EXPECT_FALSE(danger->Find());
    healer().transform().setPosition(caster().LandPosition() + Vector3{0.8f, 0, 0});
    ASSERT_TRUE(danger->Find());
    EXPECT_TRUE(danger->Help(*danger->Find())->hero);
    EXPECT_FALSE(Danger::Read("BombsOf:1 DragAway")->Find()) << "jam of others";
}

// The guide must warn of the king's bombs at once, even if an ordered skill has not taken effect yet.
TEST_F(DangerTest, SpeaksOfSuchBombsWhileASkillIsOnItsWay) {
    runUntil([&] { return healer().CanMove() && caster().CanMove(); });
    monster().characterInfo->No = 902200; // the king, who throws these bombs
    Skill& late = *fighter().skills[0];
    late.target = monster();
    giveTimeToCast(late);
    for (auto* hero : {&caster(), &healer()}) harm(*hero, EffectType::Bomb, 5);
    healer().transform().setPosition(caster().LandPosition() + Vector3{0.8f, 0, 0});
    EXPECT_TRUE(tells("Danger_Tantrum", 1));
}

TEST_F(DangerTest, AKeptSkillIsNotSpentByTheTouch) {
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 30);
    EXPECT_TRUE(Danger::Read("HeroHas:Frost Keep:RemoveDebuff")->Help(fighter())->isLater);
    EXPECT_FALSE(Danger::Read("HeroHas:Frost Cast:RemoveDebuff")->Help(fighter())->isLater);
}

TEST_F(DangerTest, WhoHelpsHimselfHearsNothing) {
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 30);
    World::run(20);
    Input::tap(soupButton());
    runUntil([&] { return !fighter().IsFrozen(); });
    World::run(20);
    EXPECT_TRUE(told("Danger_Ice"));
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 30);
    EXPECT_FALSE(tells("Danger_Ice"));
}

// If the player acts before the guide can explain an icon, a short note shows the icon's meaning.
TEST_F(DangerTest, NamesASignThatWasAnsweredAtOnce) {
    Localization::merge("KEY,English\nText_Danger_Honey_Note,Their chief.\n");
    sendTo(fighter(), monster().object());
    monster().object().add<FixedSign>().icon = "icon.crown";
    const auto isNamed = [&] { return hud->word && hud->word->text && hud->word->text->text == "Their chief."; };
    runUntil(isNamed);
    EXPECT_TRUE(isNamed());
    EXPECT_TRUE(told("Danger_Honey"));
    EXPECT_FALSE(words());
}

TEST_F(DangerTest, OneAfterTheOther) {
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 60);
    harm(caster(), EffectType::Bomb, 60);
    healer().transform().setPosition(caster().LandPosition() + Vector3{0.5f, 0, 0});
    ASSERT_TRUE(tells("Danger_Ice"));
    touch({640, 360});
    EXPECT_FALSE(tells("Danger_Bomb", 5)) << "they come too quickly";
    healer().transform().setPosition(caster().LandPosition() + Vector3{0.5f, 0, 0});
    EXPECT_TRUE(tells("Danger_Bomb", 12));
}

TEST_F(DangerTest, ABombGoesToAFoeWithoutFriendsAround) {
    for (const bool isAlone : {true, false}) {
        runUntil([&] { return caster().CanMove(); });
        const Vector3 there{1.5f, 0, 0};
        eachUnit(names::Monster, [&](PlayerController& foe) { foe.transform().setPosition(there); });
        caster().transform().setPosition({-2, 0, 0});
        healer().transform().setPosition({-2.8f, 0, 0});
        fighter().transform().setPosition(isAlone ? Vector3{-3.5f, 0, 1} : Vector3{0.5f, 0, 0});
        const auto help = Danger::Read("HeroHas:Bomb DragAway")->Help(caster());
        ASSERT_TRUE(help);
        EXPECT_EQ(distance(help->to, there) < 0.5f, isAlone);
    }
}

TEST_F(DangerTest, TheReadyCureTakesABombOff) {
    runUntil([&] { return caster().CanMove(); });
    healer().transform().setPosition(caster().LandPosition() + Vector3{0.8f, 0, 0});
    const auto danger = Danger::Read("HeroHas:Bomb DragAway:RemoveDebuff");
    EXPECT_EQ(danger->Help(caster())->hero, &caster().object());
    soup->ForceMaxSkillCost();
    EXPECT_EQ(danger->Help(caster())->skill, soup);
    harm(caster(), EffectType::Bomb, 30);
    World::run(20);
    Input::tap(soupButton());
    runUntil([&] { return !caster().Has(EffectType::Bomb); });
    World::run(20);
    EXPECT_TRUE(told("Danger_Bomb")) << "he knows it";
}

// The guide marks the enemy who holds a hero, because the hero is free when this enemy dies.
TEST_F(DangerTest, MeansWhoHoldsAHero) {
    const auto danger = Danger::Read("FoeHolds:Ticket Drag");
    EXPECT_FALSE(danger->Find());
    harm(fighter(), toEnum<EffectType>("Ticket"), 60);
    EXPECT_EQ(danger->Find(), &monster());
    monster().characterInfo->HP = 0;
    World::run(6);
    EXPECT_FALSE(danger->Find());
    EXPECT_FALSE(fighter().Has(toEnum<EffectType>("Ticket")));
}

// A crowd is a danger only if it attacks several heroes. If all enemies attack the same hero already, a taunt would not
// help.
TEST_F(DangerTest, MeansACrowdThatStrikesSeveralHeroes) {
    std::vector<PlayerController*> foes;
    for (int i = 0; i < 3; i++) {
        foes.push_back(&ground.monster(900400, 10, 0));
        foes.back()->transform().setLocalScale(Vector3::one() * 0.8f);
        foes.back()->transform().setPosition(fighter().LandPosition());
        foes.back()->attackTarget = fighter().object();
    }
    const auto danger = Danger::Read("Crowd Cast:Aggro");
    EXPECT_FALSE(danger->Find());
    foes[1]->transform().setPosition(healer().LandPosition());
    foes[1]->attackTarget = healer().object();
    EXPECT_EQ(danger->Find(), foes[1]);
}

TEST_F(DangerTest, WaitsForTheHandOfThePlayer) {
    soup->ForceMaxSkillCost();
    drag(caster(), onScreen({-3, 0, -1}));
    harm(fighter(), EffectType::Frost, 60);
    EXPECT_FALSE(tells("Danger_Ice", 60)); // a long time, since the battle is slow during a drag
    lift();
    EXPECT_TRUE(tells("Danger_Ice"));
}

// If the player touches a skill button just after the guide has begun to speak, the touch was meant for the battle, and
// must reach the button.
TEST_F(DangerTest, TakesNoTouchThatWasMeantForTheFight) {
    soup->ForceMaxSkillCost();
    Skill& other = *fighter().skills[0];
    other.ForceMaxSkillCost();
    harm(caster(), EffectType::Frost, 60);
    ASSERT_TRUE(tells("Danger_Ice"));
    World::run(5);
    Input::tap(Touches::screenRect(*hud->skillButtons[0]->find("Skill0")->below<Area>()).centre());
    World::run(6);
    EXPECT_FALSE(words());
    EXPECT_TRUE(hud->CurrentSkillInteractionObject() == &other || other.castAt > 0);
    EXPECT_FALSE(tells("Danger_Ice", 3)) << "he chooses";
    hud->CancelSkillInteraction();
    EXPECT_TRUE(tells("Danger_Ice"));
}

TEST_F(DangerTest, NamesAllWhoStandInTheCircle) {
    const Vector3 circle = healer().LandPosition();
    announceStoppableAt(circle);
    const auto danger = Danger::Read("HeroOnMark DragOff");
    runUntil([&] { return healer().CanMove() && caster().CanMove(); });
    healer().transform().setPosition(circle);
    caster().transform().setPosition(healer().LandPosition() + Vector3{3, 0, 0});
    fighter().transform().setPosition(healer().LandPosition() + Vector3{-3, 0, 0});
    EXPECT_EQ(danger->Others(healer()).size(), 0u);
    caster().transform().setPosition(healer().LandPosition() + Vector3{0.3f, 0, 0});
    EXPECT_EQ(danger->Others(healer()).size(), 1u);
}

TEST_F(DangerTest, AdvisesWhatIsReady) {
    const auto danger = Danger::Read("FoeReadies:All Keep:RemoveDebuff");
    Skill& stun = *fighter().skills[0];
    announceStoppableAt({});
    runUntil([&] { return fighter().IsReady() && fighter().CanUseSkill(); });
    fighter().transform().setPosition(monster().LandPosition() + Vector3{-2, 0, 0});
    for (auto& hero : heroes)
        for (auto& skill : hero->skills) {
            skill->SetSkillTime(0);
            if (canStopBlows(*skill)) skill->Cost = 90; // ready too late to stop the attack
        }
    ASSERT_EQ(danger->Help(monster())->skill, soup);
    stun.SetSkillTime(60);
    EXPECT_FALSE(danger->Help(monster())) << "it will be ready in time to stop him";
    stun.ForceMaxSkillCost();
    EXPECT_EQ(danger->Help(monster())->skill.get(), &stun);
    EXPECT_EQ(danger->Help(monster())->stopped.get(), &monster());
}

TEST_F(DangerTest, SaysNothingWhileTheAnswerIsOnItsWay) {
    Skill& stun = *fighter().skills[0];
    runUntil([&] { return healer().CanMove(); });
    announceStoppableAt(healer().LandPosition());
    EXPECT_FALSE(Danger::IsBeingAnswered(healer()));
    stun.target = monster();
    giveTimeToCast(stun);
    EXPECT_TRUE(Danger::IsBeingAnswered(healer()));
    EXPECT_FALSE(tells("Danger_Mark", 1));
}

// If a skill can stop the announced attack, nobody has to leave the circle.
TEST_F(DangerTest, StopsABlowRatherThanRun) {
    const auto danger = Danger::Read("HeroOnMark DragOff");
    runUntil([&] { return healer().CanMove() && fighter().IsReady() && fighter().CanUseSkill(); });
    announceStoppableAt(healer().LandPosition());
    for (auto& hero : heroes)
        for (auto& skill : hero->skills) skill->SetSkillTime(0);
    EXPECT_EQ(danger->Help(healer())->hero.get(), &healer().object());
    fighter().transform().setPosition(monster().LandPosition() + Vector3{-2, 0, 0});
    fighter().skills[0]->ForceMaxSkillCost();
    const auto help = danger->Help(healer());
    EXPECT_EQ(help->skill, fighter().skills[0]);
    EXPECT_EQ(help->stopped.get(), &monster());
    EXPECT_FALSE(help->hero);
}

TEST_F(DangerTest, NamesOnlyWhatHelpsInTime) {
    const auto danger = Danger::Read("FoeReadies:Certain Keep:RemoveDebuff");
    Skill& heal = *healer().skills[0]; // heals one hero only
    runUntil([&] { return healer().CanUseSkill() && healer().IsReady(); });
    soup->ForceMaxSkillCost();
    EXPECT_EQ(danger->Help(monster())->skill, soup);
    soup->SetSkillTime(0);
    heal.ForceMaxSkillCost();
    EXPECT_EQ(danger->Help(monster())->skill.get(), &heal);
    heal.Status1_Type = EffectType::Shield;
    heal.TargetCount = 0;
    EXPECT_FALSE(danger->Help(monster())->isLater) << "it keeps the blow off";
    heal.SetSkillTime(0);
    EXPECT_FALSE(danger->Help(monster())) << "she does not stop the fight to say that nothing helps";
}

TEST_F(DangerTest, LetsWhatHePressedArriveFirst) {
    soup->ForceMaxSkillCost();
    Skill& other = *caster().skills[0];
    other.target = monster();
    giveTimeToCast(other);
    harm(fighter(), EffectType::Frost, 60);
    EXPECT_FALSE(tells("Danger_Ice", 2));
    EXPECT_TRUE(tells("Danger_Ice", 8)) << "it never came";
}

// While the guide explains something, a press on a skill button must still choose the skill.
TEST_F(DangerTest, NoPressIsLost) {
    Skill& other = *fighter().skills[0];
    other.ForceMaxSkillCost();
    soup->SetSkillTime(0);
    harm(caster(), EffectType::Frost, 60);
    EXPECT_FALSE(tells("Danger_Ice", 3)) << "it does not help yet";
    soup->SetSkillTime(soup->Cost - 1);
    ASSERT_TRUE(tells("Danger_Ice"));
    ASSERT_EQ(words()->ShownStep()->TouchType, "touch");
    touch(Touches::screenRect(*hud->skillButtons[0]->find("Skill0")->below<Area>()).centre());
    EXPECT_FALSE(words());
    EXPECT_TRUE(hud->CurrentSkillInteractionObject() == &other || other.castAt > 0);
}

TEST_F(DangerTest, WhoeverLeadsOneOutKnowsTheCircle) {
    runUntil([&] { return healer().CanMove() && caster().CanMove(); });
    announceStoppableAt(healer().LandPosition());
    const auto danger = Danger::Read("HeroOnMark DragOff");
    const float since = battleTime();
    EXPECT_FALSE(danger->IsAnswered(healer(), {since}));
    World::run(3);
    const Vector3 outside = healer().LandPosition() + Vector3{3, 0, 0};
    sendTo(caster(), outside);
    caster().transform().setPosition(outside);
    EXPECT_TRUE(danger->IsAnswered(healer(), {since}));
}

// ---- Stopped attacks ----

// What the fighter does about the announced attack: he stops it, he fights on without stopping it, or he is frozen
// before he can stop it.
enum class Deed { Stops, Fights, IsFrozen };
class StoppedBlow : public DangerTest, public testing::WithParamInterface<Deed> {
protected:
    StoppedBlow() : DangerTest(2) {}
};
INSTANTIATE_TEST_SUITE_P(Danger, StoppedBlow, testing::Values(Deed::Stops, Deed::Fights, Deed::IsFrozen));
TEST_P(StoppedBlow, IsPraisedWhenItHasBeenStopped) {
    Localization::merge("KEY,English\nText_Danger_Stop_Note,Well stopped!\n");
    World::make("Tutorial"); // an open tutorial step, which keeps the guide silent
    const auto danger = Danger::Read("FoeReadies:Any Stop");
    runUntil([&] { return danger->Find(); });
    PlayerController& foe = *danger->Find();
    const float since = battleTime();
    World::run(12);
    Skill& stun = *fighter().skills[0];
    stun.ForceMaxSkillCost();
    if (GetParam() == Deed::Fights) sendTo(fighter(), foe.object());
    else stun.SelectedSkillInteraction({&foe.object()});
    bool isPraised = false;
    for (int frame = 0; frame < 60 * 4; frame++) {
        World::frame(1.0 / 60);
        if (GetParam() == Deed::IsFrozen && stun.castAt > since && !fighter().IsFrozen())
            harm(fighter(), EffectType::Frost, 60);
        const bool isNow = hud->word && hud->word->text && hud->word->text->text == "Well stopped!";
        if (isNow && !isPraised) EXPECT_FALSE(announcesBlow(foe));
        isPraised |= isNow;
    }
    const bool hasStopped = GetParam() == Deed::Stops;
    EXPECT_EQ(isPraised, hasStopped);
    EXPECT_EQ(told("Danger_Stop"), hasStopped) << "else she still has to explain it";
    EXPECT_EQ(Danger::Read("FoeReadies:All Keep:RemoveDebuff")->IsAnswered(foe, {since}), hasStopped);
}

// The battle stays paused until all heroes whom the guide has marked have left the circle.
TEST_F(DangerTest, WaitsUntilAllHaveBeenLedOut) {
    ASSERT_NO_FATAL_FAILURE(announceOnTwo());
    leadOut({&healer(), &caster()});
}
TEST_F(DangerTest, NobodyHasToDrawTheBox) {
    ASSERT_NO_FATAL_FAILURE(announceOnTwo(inside));
    leadOut({&fighter(), &caster(), &healer()});
}
TEST_F(DangerTest, TheRunningManLeadsAllOut) {
    ASSERT_NO_FATAL_FAILURE(announceOnTwo(inside));
    // The icon of an attack that can be stopped stands over the monster. This test needs the icon over the circle.
    monster().object().component<Skill_GlobalEnemy>()->CanBeSpoilt = false;
    World::run(2);
    press(runningMan().centre());
    lift();
    World::run(5);
    for (auto& hero : heroes) EXPECT_TRUE(hero->StayMode());
    EXPECT_FALSE(words());
    EXPECT_FALSE(standsStill());
}
TEST_F(DangerTest, InsistsOnNobodyInTheCircle) {
    ASSERT_NO_FATAL_FAILURE(announceOnTwo());
    drag(fighter(), onScreen({0.5f, 0, -3}));
    lift();
    World::run(5);
    EXPECT_FALSE(words());
    EXPECT_FALSE(standsStill());
}

TEST_F(DangerTest, TeachesNothingNewBeforeTheChiefFalls) {
    soup->ForceMaxSkillCost();
    monster().object().add<FixedSign>().Read("icon.crown:First");
    PlayerPrefsScript::SetInt(StoredKeys::Saw("Danger_Honey"), 1);
    CharacterStatInfo& chief = *monster().characterInfo;
    chief.HP = 100'000'000;
    chief.HPMaximum = 10 * chief.HP;
    harm(fighter(), EffectType::Frost, 60);
    EXPECT_FALSE(tells("Danger_Ice", 3));
    chief.HPMaximum = chief.HP;
    EXPECT_TRUE(tells("Danger_Ice"));
}

TEST_F(DangerTest, SaysNothingOfAFoeWhoIsAboutToFall) {
    CharacterStatInfo& foe = *monster().characterInfo;
    foe.HP = 100'000'000;
    foe.HPMaximum = 10 * foe.HP;
    foe.No = 906000; // this enemy summons others
    EXPECT_FALSE(tells("Danger_Shift", 3));
    EXPECT_FALSE(Tutorial::reservesSkills()) << "Auto would wait for her";
    foe.HPMaximum = foe.HP;
    EXPECT_TRUE(tells("Danger_Shift"));
}

TEST_F(DangerTest, HoldsNoFightThatIsOver) {
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 60);
    World::run(30);
    Battle::Current()->bGameStart = false; // the battle is won
    EXPECT_FALSE(tells("Danger_Ice"));
    Battle::Current()->bGameStart = true;
    ASSERT_TRUE(tells("Danger_Ice"));
    World::make("Loading_PageDoor"); // the player leaves by the menu
    World::run(2);
    EXPECT_FALSE(standsStill());
}

TEST_F(DangerTest, AutoLeavesTheIceOfHealthyHeroesToThePlayer) {
    setAuto(true);
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 60);
    ASSERT_TRUE(tells("Danger_Ice"));
    touch(soupButton());
    runUntil([&] { return !fighter().IsFrozen(); });
}

// With Auto on, the player may not be watching, so the text must close by itself after 25 seconds.
TEST_F(DangerTest, WithAutoTheFightGoesOnByItself) {
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 60);
    ASSERT_TRUE(tells("Danger_Ice"));
    setAuto(true);
    World::run(60 * 20);
    EXPECT_TRUE(standsStill()) << "he may be reading";
    setAuto(false);
    World::run(60 * 10);
    EXPECT_TRUE(standsStill());
    setAuto(true);
    World::run(5);
    EXPECT_FALSE(words());
    EXPECT_FALSE(standsStill());
    EXPECT_EQ(PlayerPrefsScript::GetInt(StoredKeys::Saw("Danger_Ice")), 0) << "nobody may have read it";
}

TEST_F(DangerTest, SaysOnceInAFightHowToStopABlowThoughNobodyReadsIt) {
    Localization::merge("KEY,English\nText_Danger_Mark_Stop,{0} stops {1}\n");
    Skill& stun = *fighter().skills[0];
    const auto tellsToStop = [&] {
        runUntil([&] { return healer().CanMove() && fighter().IsReady() && fighter().CanUseSkill(); });
        announceStoppableAt(healer().LandPosition());
        fighter().transform().setPosition(monster().LandPosition() + Vector3{-2, 0, 0});
        stun.ForceMaxSkillCost();
        return tells("Danger_Mark_Stop");
    };
    ASSERT_TRUE(tellsToStop());
    World::run(5);
    Input::tap(soupButton()); // the player was about to press this button, and has read nothing
    World::run(6);
    ASSERT_FALSE(words());
    hud->CancelSkillInteraction();
    World::run(60 * 12);
    ASSERT_TRUE(tellsToStop());
    setAuto(true);
    World::run(60 * 26);
    ASSERT_FALSE(words());
    setAuto(false);
    World::run(60 * 12);
    EXPECT_FALSE(tellsToStop());
}

TEST_F(DangerTest, TeachesToKeepWhatAutoHasSpent) {
    setAuto(true);
    soup->SetSkillTime(0);
    soup->castByAuto = true;
    harm(fighter(), EffectType::Frost, 60);
    ASSERT_TRUE(tells("Danger_Ice"));
    touch({640, 360});
    EXPECT_TRUE(isTelling("KEEP"));
    EXPECT_TRUE(standsStill());
    touch(soupButton());
    EXPECT_FALSE(standsStill());
    EXPECT_TRUE(soup->Waiting);
}

// The words appear one frame after the guide has chosen them, and Auto must not cast in between.
TEST_F(DangerTest, AutoLeavesTheSkillThatSheIsAboutToName) {
    runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
    auto step = make<TutorialData>();
    step->ScreenData = "{'roundBoxParentPath':'" + TutorialScript::BuildPath(*hud->skillButtons[0]) + "'}";
    TutorialScript::Play({step, make<TutorialData>()});
    EXPECT_TRUE(Tutorial::reservesSkills());
}

TEST_F(DangerTest, AutoWaitsUntilASoapBubbleFloatsOverFoes) {
    EXPECT_FALSE(Tutorial::reservesSkills());
    harm(fighter(), toEnum<EffectType>("Bubble"), 60);
    World::run(30);
    EXPECT_FALSE(isTelling("Danger_Bubble"));
    EXPECT_TRUE(Tutorial::reservesSkills());
}

// In the Auto mode, heroes use no skills until the guide has spoken. If she cannot speak, they must use skills again
// after some seconds.
TEST_F(DangerTest, AutoDoesNotWaitForHerWordsForLong) {
    runUntil([&] { return caster().CanUseSkill() && caster().IsReady(); });
    World::make("Tutorial"); // another tutorial step, which keeps the guide silent
    soup->ForceMaxSkillCost();
    harm(fighter(), EffectType::Frost, 60);
    World::run(20);
    setAuto(true);
    Skill& skill = *caster().skills[0];
    skill.ForceMaxSkillCost();
    World::run(60 * 4);
    EXPECT_TRUE(skill.EnoughCost());
    World::run(60 * 6);
    EXPECT_GT(skill.castAt, 0);
}

// If the player has chosen several heroes, the paused battle waits for his order to them. The tutorial must go on all
// the same.
TEST_F(DangerTest, GoesOnThoughAGroupWasChosenMeanwhile) {
    setAuto(true);
    soup->SetSkillTime(0);
    soup->castByAuto = true;
    harm(fighter(), EffectType::Frost, 60);
    ASSERT_TRUE(tells("Danger_Ice"));
    World::run(2);
    const Vector2 from = onScreen({-5.6f, 0, 1}), to = onScreen({0.3f, 0, -1});
    press(from); // before the player can have read a word
    move(from, to);
    World::run(30);
    lift();
    ASSERT_TRUE(hud->HasGroup());
    touch({640, 360});
    EXPECT_TRUE(isTelling("KEEP"));
    touch(soupButton());
    EXPECT_FALSE(standsStill());
}

// The unit that a sentence names can be dead, or have no name.
TEST(Danger, SentencesLoseNoWord) {
    Localization::merge(
        "KEY,English\nA,\"Drag {2} onto {1}: \"\"{0}\"\" helps.\"\nText_Danger_Somebody,somebody\n"
        "Text_Danger_AnySkill,a skill\n");
    EXPECT_EQ(dangerWords("A", {"Soup", "Bram", ""}), "Drag somebody onto Bram: \"Soup\" helps.");
    EXPECT_EQ(dangerWords("A", {}), "Drag somebody onto somebody: \"a skill\" helps.");
}

TEST(Danger, ReadsItsWords) {
    const std::pair<const char*, bool> rows[] = {{"HeroHas:Frost Cast:RemoveDebuff", true},
                                                 {"FoeIs:900600 Drag:2", true},
                                                 {"FoeIs:Healer Look", true},
                                                 {"Crowd Cast:Aggro", true},
                                                 {"FoeReadies:All Keep:RemoveDebuff", true},
                                                 {"HeroHas:Cold Look", false},
                                                 {"HeroHas:Frost", false},
                                                 {"Frost Look", false},
                                                 {"HeroHas:Frost Drag:two", false},
                                                 {"LonelyLantern DragToLantern", true},
                                                 {"Crowd:3 Look", false},
                                                 {"", false}};
    for (auto& [text, isReadable] : rows) EXPECT_EQ(Danger::Read(text).has_value(), isReadable) << text;
}

} // namespace
} // namespace game
