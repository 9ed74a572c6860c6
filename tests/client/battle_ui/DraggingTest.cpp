#include "client/battle/dangers/FixedSign.h"
#include "client/battle/dangers/WatchedLantern.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/skills/Skill_GlobalEnemy.h"
#include "client/battle_ui/hud/FigureUnder.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/draw/Material.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/Touches.h"
#include "tests/client/battle_ui/TouchBattle.h"

namespace game {
namespace {

class Dragging : public TouchBattle {
protected:
    void announceAt(Vector3 place) {
        TouchBattle::announceAt(place);
        World::run(5);
    }
};

TEST_F(Dragging, SelectsAHeroOnlyWhileHeIsPressed) {
    press(headOf(caster()));
    World::run(2);
    EXPECT_EQ(hud->GetSelectedPC(), 2);
    EXPECT_TRUE(hud->selectionMarkers[2]->isActive());
    lift();
    EXPECT_EQ(hud->GetSelectedPC(), 9);
    EXPECT_FALSE(hud->selectionMarkers[2]->isActive());
}
TEST_F(Dragging, SendsAHeroToAPlace) {
    const Vector3 goal{-1, 0, -2.5f}; // nobody stands there
    drag(fighter(), onScreen(goal));
    EXPECT_TRUE(hud->bPickDragMode());
    EXPECT_LT(timeScale(), 0.1f);
    lift();
    EXPECT_FALSE(hud->bPickDragMode());
    EXPECT_GT(timeScale(), 0.5f);
    EXPECT_TRUE(fighter().StayMode());
    runUntil([&] { return distance(fighter().LandPosition(), goal) < 0.75f; });
}
TEST_F(Dragging, SendsAHeroWhomNoFoeSees) {
    const Vector3 goal{-1, 0, -2.5f};
    caster().OnInvisible(2);
    drag(caster(), onScreen(goal));
    lift();
    runUntil([&] { return distance(caster().LandPosition(), goal) < 0.75f; });
}
TEST_F(Dragging, TellsWhatAnElementMakesOfTheAttackOnceElementsAreKnown) {
    PlayerPrefsScript::SetInt(StoredKeys::Saw("Danger_Element_Fire"), 1);
    fighter().characterInfo->Type = PROPERTY_TYPE::Fire;
    for (const auto& [element, more] : {std::pair(PROPERTY_TYPE::Forest, " +20%"),
                                        std::pair(PROPERTY_TYPE::Water, " -20%"), std::pair(PROPERTY_TYPE::Fire, "")}) {
        monster().characterInfo->Type = element;
        drag(fighter(), bodyOf(monster()));
        EXPECT_EQ(hud->ThinkBox->component<Label>()->text, localized("Text_Battle_OrderAttack") + more);
        lift();
        World::run(20);
    }
}
TEST_F(Dragging, SendsAHeroAgainstAMonster) {
    PlayerController& enemy = monster();
    drag(caster(), bodyOf(enemy));
    EXPECT_EQ(hud->lastTargetObject.get(), &enemy.object());
    lift();
    EXPECT_TRUE(hud->choiceTargets.empty());
    runUntil([&] { return caster().selectedTarget == enemy.object(); }); // the caster's present blow ends first
}
// ---- In a crowd ----

TEST_F(Dragging, TakesWhoeverIsSeenBelowTheFinger) {
    caster().transform().setPosition({0, 0, 0.4f});
    healer().transform().setPosition({0.15f, 0, -0.4f}); // the healer hides all of the caster but the head
    fighter().transform().setPosition({-3, 0, 0});
    World::run(1);
    const float tall = caster().RealHPBarHeight();
    const std::pair<Vector2, PlayerController*> points[] = {
        {bodyOf(healer()), &healer()},
        {onScreen(caster().LandPosition() + Vector3{0, 0.8f * tall, 0}), &caster()},
        {bodyOf(fighter()) - Vector2{70, 0}, &fighter()}}; // beside the fighter, within a thumb's width
    for (auto& [point, hero] : points) {
        press(point);
        EXPECT_EQ(hud->PickObject(), &hero->object());
        lift();
    }
    fighter().transform().setPosition({0, 0, -0.4f});
    caster().transform().setPosition({0.38f, 0, 0.4f}); // partly hidden behind the fighter's head
    healer().transform().setPosition({-3, 0, 0});
    World::run(1);
    press(onScreen(fighter().LandPosition() + Vector3{0.3f, 0.75f * fighter().RealHPBarHeight(), 0}));
    EXPECT_EQ(hud->PickObject(), &fighter().object());
    lift();
    fighter().transform().setPosition({-3, 0, 0});

    caster().object().add<FixedSign>().Read("icon.blow:Danger"); // a danger: the player has to drag the caster away
    caster().transform().setPosition({0, 0, 0.4f});
    healer().transform().setPosition({0.15f, 0, -0.2f});
    World::run(1);
    for (PlayerController* hero : {&healer(), &caster()}) {
        press(headOf(*hero));
        EXPECT_EQ(hud->PickObject(), &hero->object());
        lift();
    }
}
TEST_F(Dragging, TakesABombsBearerOnlyIfTheFingerIsNotOnSomebodyElse) {
    healer().transform().setPosition({-3, 0, 0});
    caster().transform().setPosition({0, 0, 0});
    ASSERT_TRUE(fighter().ActiveStatus(monster(), EffectType::Bomb, 100, 60));
    for (const bool isOnOther : {false, true}) {
        fighter().transform().setPosition({0.62f, 0, 0});
        World::run(1);
        const Vector3 place = centreOf(caster().object());
        press(onScreen(isOnOther ? place : mix(place, centreOf(fighter().object()), 0.5f)));
        World::run(2);
        EXPECT_EQ(hud->GetSelectedPC(), isOnOther ? 2 : 0);
        lift();
    }
}
TEST_F(Dragging, TakesWhoeverWasBelowTheFingerAMomentAgo) {
    caster().transform().setPosition({-3, 0, -1});
    healer().transform().setPosition({-3, 0, 1});
    for (const bool isJustNow : {true, false}) {
        fighter().transform().setPosition({1, 0, -0.5f});
        World::run(1);
        const Vector2 seenAt = bodyOf(fighter());
        fighter().transform().setPosition({-2, 0, -0.5f});
        World::run(isJustNow ? 6 : 60);
        press(seenAt);
        EXPECT_EQ(hud->PickObject(), isJustNow ? &fighter().object() : nullptr);
        lift();
    }
}
TEST_F(Dragging, FindsTheHeroOfWhomTheTutorialSpeaks) {
    fighter().transform().setPosition({-3, 0, 0});
    const auto pressBoth = [&] {
        caster().transform().setPosition({0, 0, 0.2f});
        healer().transform().setPosition({0.1f, 0, -0.2f}); // in front of the caster
        World::run(1);
        press(onScreen(healer().LandPosition() + Vector3{0, 0.6f, 0}));
        return hud->PickObject();
    };
    const auto* body = healer().object().below<SkinRenderer>();
    const Shader* usual = body->material()->shader();
    EXPECT_EQ(pressBoth(), &healer().object());
    lift();
    Object& words = World::make("Words");
    hud->Seek(caster().object(), words);
    EXPECT_EQ(pressBoth(), &caster().object());
    lift();
    EXPECT_NE(body->material()->shader(), usual) << "she can be looked through";
    words.destroy();
    World::run(2);
    EXPECT_EQ(body->material()->shader(), usual);
}
TEST_F(Dragging, MeansWhoeverIsSeenBelowTheMouse) {
    std::vector<PlayerController*> foes;
    eachAlive(Battle::Current()->Monsters(), [&](PlayerController& foe) { foes.push_back(&foe); });
    ASSERT_GE(foes.size(), 2u);
    foes[0]->transform().setPosition({2, 0, 0.3f});
    foes[1]->transform().setPosition({2.3f, 0, -0.3f}); // in front of the first monster
    Battle::Current()->PauseGame();
    drag(fighter(), {640, 400});
    const Rect body = figureRect(*Camera::main(), *foes[0]);
    for (const float x : {0.2f, 0.5f, 0.8f})
        for (const float y : {0.3f, 0.5f, 0.7f}) {
            const Vector2 point{body.x + x * body.width, body.y + y * body.height};
            move(point, point);
            EXPECT_EQ(hud->lastTargetObject.get(), &figureUnder(*Camera::main(), point, foes)->object())
                << x << ' ' << y;
        }
    lift();
}
TEST_F(Dragging, MeansTheSmallFoeInFrontOfALargeOne) {
    std::vector<PlayerController*> foes;
    eachAlive(Battle::Current()->Monsters(), [&](PlayerController& foe) { foes.push_back(&foe); });
    ASSERT_GE(foes.size(), 2u);
    PlayerController &large = *foes[0], &small = *foes[1];
    large.transform().setLocalScale({2.5f, 2.5f, 2.5f});
    large.transform().setPosition({0, 0, 0.5f});
    small.transform().setPosition({0.4f, 0, -0.5f});
    const Rect body = figureRect(*Camera::main(), small);
    EXPECT_EQ(targetUnder(*Camera::main(), {body.x + 0.25f * body.width, body.y + 0.5f * body.height}, foes), &small);
    EXPECT_EQ(targetUnder(*Camera::main(), bodyOf(large) + Vector2{0, body.height}, foes), &large);
}
TEST_F(Dragging, MeansTheRingOfALanternThoughAFoeStandsInIt) {
    PlayerController& foe = monster();
    press(bodyOf(fighter()));
    move(bodyOf(fighter()), {640, 400});
    eachAlive(Battle::Current()->Monsters(), [](PlayerController& one) { one.transform().setPosition({-4, 0, 3}); });
    foe.transform().setPosition({0, 0, -1});
    const Vector2 feet = onScreen({0, 0.05f, -1});
    move({640, 400}, feet);
    EXPECT_EQ(hud->lastTargetObject.get(), &foe.object());
    Object& lantern = World::make("Lantern");
    lantern.add<WatchedLantern>();
    lantern.transform().setPosition({0, 0, -1});
    // A touch near the lantern chooses the lantern, not the enemy who stands there.
    for (const float z : {-1.0f, -0.1f}) {
        move({640, 400}, onScreen({0, 0, z}));
        EXPECT_FALSE(hud->lastTargetObject) << z;
    }
    foe.object().add<FixedSign>().Read("icon.thief:First");
    World::run(5);
    const Widget* badge = hud->characterBars[foe].Badge->findPath("Dial/Icon")->component<Widget>();
    move(feet, Touches::screenRect(*badge).centre());
    EXPECT_EQ(hud->lastTargetObject.get(), &foe.object());
    move({640, 400}, feet);
    lift();
    runUntil([&] { return keepsPlace(fighter()); });
    EXPECT_TRUE(lantern.component<WatchedLantern>()->IsWatched());
}
TEST_F(Dragging, ALanternThatNobodyKeepsIsMeantThoughAFoeHidesIt) {
    PlayerController& foe = monster();
    Object& lantern = World::make("Lantern");
    lantern.add<WatchedLantern>().Reach = 0.5f;
    const auto aimsAtFoe = [&](const PlayerController& keeper) {
        eachAlive(Battle::Current()->Monsters(),
                  [](PlayerController& one) { one.transform().setPosition({-4, 0, 3}); });
        foe.transform().setPosition({0, 0, -1.8f});
        World::run(1);
        const Ray sight = Camera::main()->ray(bodyOf(foe));
        const Vector3 behind = sight.at(-sight.from.y / sight.along.y);
        if (!keepsPlace(fighter())) lantern.transform().setPosition(behind + Vector3{0.8f, 0, 0});
        drag(keeper, bodyOf(foe));
        return hud->lastTargetObject == foe.object();
    };
    EXPECT_FALSE(aimsAtFoe(fighter())) << "beside its ring";
    lift();
    runUntil([&] { return keepsPlace(fighter()); });
    EXPECT_TRUE(aimsAtFoe(caster())) << "somebody is there already";
    lift();
}
TEST_F(Dragging, BesideTheRingOfALanternIsMeantWhileTheGuideMarksAFoe) {
    World::make("Mark", &monster().object()).setTag("TutorialObject");
    Object& lantern = World::make("Lantern");
    lantern.transform().setPosition({0, 0, -1.5f});
    const auto& flame = lantern.add<WatchedLantern>();
    World::run(2);
    drag(fighter(), onScreen(flame.Foot() + Vector3{flame.Reach + 0.3f, 0, 0}));
    EXPECT_FALSE(hud->lastTargetObject);
    lift();
    runUntil([&] { return goesToPlace(fighter()); });
}
TEST_F(Dragging, TheLampOfALanternMeansItsRing) {
    Object &lantern = World::make("Lantern"), &lamp = World::make("Lamp");
    lantern.transform().setPosition({0, 0, 0.5f});
    lamp.transform().setPosition({0, 2, 3.4f});
    lantern.add<WatchedLantern>().Light = lamp;
    drag(fighter(), onScreen({0.1f, 1.9f, 3.4f}));
    lift();
    runUntil([&] { return keepsPlace(fighter()); });
    EXPECT_TRUE(lantern.component<WatchedLantern>()->IsWatched());
}
TEST_F(Dragging, OutOfACircleMeansTheGroundThoughOthersStandThere) {
    healer().transform().setPosition({-1, 0, 0});
    caster().transform().setPosition({-2.5f, 0, -0.5f});
    announceAt(healer().LandPosition());
    drag(healer(), bodyOf(caster()));
    EXPECT_TRUE(hud->bPickDragMode());
    EXPECT_FALSE(hud->lastTargetObject);
    PlayerController& foe = monster();
    foe.transform().setPosition({1.5f, 0, -1});
    World::run(1);
    const Vector2 middle = bodyOf(foe), beside = middle + Vector2{0.4f * figureRect(*Camera::main(), foe).width, 0};
    move(bodyOf(caster()), middle);
    EXPECT_EQ(hud->lastTargetObject.get(), &foe.object());
    move(middle, beside);
    EXPECT_FALSE(hud->lastTargetObject);
    lift();
    runUntil([&] { return !isInStruckPlace(healer(), healer().LandPosition()); });
}
TEST_F(Dragging, BringsABombToTheFoeBesideTheFinger) {
    PlayerController& foe = monster();
    foe.transform().setPosition({1.5f, 0, 0.5f});
    healer().transform().setPosition({1.5f, 0, 2}); // a friend beside the foe must not change the target
    fighter().transform().setPosition({-3, 0, 0});
    World::run(1);
    const Vector2 beside = onScreen(foe.LandPosition() + Vector3{0, 0, -foe.move_radius() - 0.2f});
    for (const bool hasBomb : {false, true}) {
        if (hasBomb) ASSERT_TRUE(fighter().ActiveStatus(foe, EffectType::Bomb, 100, 60));
        drag(fighter(), beside);
        EXPECT_EQ(hud->lastTargetObject.get() == &foe.object(), hasBomb);
        move(beside, headOf(fighter()));
        lift();
    }
}
TEST_F(Dragging, WhoLeavesACircleIsNotTakenAgain) {
    healer().transform().setPosition({0.1f, 0, -0.2f}); // in front of the caster
    caster().transform().setPosition({0, 0, 0.2f});
    announceAt({});
    for (auto* taken : {&healer(), &caster()}) {
        press(onScreen(healer().LandPosition() + Vector3{0, 0.6f, 0}));
        EXPECT_EQ(hud->PickObject(), &taken->object());
        lift();
        sendTo(healer(), Vector3{-3, 0, 0});
        World::run(1);
    }
}
TEST_F(Dragging, ATouchOnTheRunnerSendsEverybodyOutOfTheCircle) {
    const Vector3 outside{-3, 0, 0};
    healer().transform().setPosition({0.3f, 0, 0});
    caster().transform().setPosition({-0.4f, 0, 0.3f});
    fighter().transform().setPosition(outside);
    // A hero with a bomb must leave the circle, too.
    ASSERT_TRUE(healer().ActiveStatus(monster(), EffectType::Bomb, 0, 60));
    announceAt({});
    press(runningMan().centre());
    lift();
    World::run(60 * 3); // long enough to leave the circle; the attack comes after a minute
    for (PlayerController* hero : {&healer(), &caster()}) EXPECT_FALSE(markedPlaceOf(*hero));
    EXPECT_FALSE(findAny<LeaveSign>()->Plate->isShown()) << "nobody has to leave any more";
    EXPECT_FALSE(wasSentSince(fighter(), 0));
}
TEST_F(Dragging, TheRunnerSendsNobodyElsewhereWhoLeavesAlready) {
    const Vector3 goal{3, 0, -1.5f};
    fighter().transform().setPosition({-0.3f, 0, 0});
    healer().transform().setPosition({0.3f, 0, 0});
    announceAt({});
    sendTo(fighter(), goal);
    press(runningMan().centre());
    lift();
    EXPECT_TRUE(goesToPlace(healer()));
    EXPECT_EQ(fighter().object().component<StandingOrder>()->Goal(), goal);
}
TEST_F(Dragging, TheRunnerStandsBelowTheClock) {
    const Vector3 farAway{-5, 0, 6};
    fighter().transform().setPosition(farAway);
    announceAt(farAway);
    EXPECT_LT(runningMan().top(), Touches::screenRect(*hud->stageProgressContainer->component<Widget>()).y);
}
TEST_F(Dragging, AThumbThatRollsOnTheRunnerDragsNobodyBehindHim) {
    healer().transform().setPosition({-0.5f, 0, 0});
    fighter().transform().setLocalScale({2, 2, 2});
    fighter().transform().setPosition({0, 0, 1});
    announceAt({});
    const Vector2 sign = runningMan().centre();
    press(sign);
    ASSERT_EQ(hud->PickObject(), &fighter().object());
    move(sign, sign + Vector2{0, 14});
    lift();
    EXPECT_TRUE(goesToPlace(healer()));
}
TEST_F(Dragging, ADragFromTheRunnerOnlyTurnsTheFreeCamera) {
    PlayerPrefsScript::SetInt("freecam", 1);
    healer().transform().setPosition({0.3f, 0, 0});
    announceAt({});
    const Vector2 from = runningMan().centre();
    press(from);
    move(from, from + Vector2{200, 0});
    lift();
    EXPECT_FALSE(goesToPlace(healer()));
}
TEST_F(Dragging, OnlyAHealerGoesToAFriend) {
    drag(caster(), bodyOf(fighter()));
    EXPECT_NE(hud->lastTargetObject.get(), &fighter().object());
    lift();
    EXPECT_NE(caster().selectedTarget.get(), &fighter().object());
    healer().transform().setPosition({-1.9f, 0, 1.3f});
    caster().transform().setPosition({-3, 0, -1}); // the caster's hat covers the fighter
    World::run(1);
    drag(healer(), bodyOf(fighter()));
    EXPECT_EQ(hud->lastTargetObject.get(), &fighter().object());
    lift();
    runUntil([&] { return healer().selectedTarget == fighter().object(); });
}
TEST_F(Dragging, AnybodyPullsASheetOff) {
    const auto sheet = toEnum<EffectType>("Sheet");
    ASSERT_TRUE(fighter().ActiveStatus(monster(), sheet, 1, 60));
    drag(caster(), bodyOf(fighter()));
    EXPECT_EQ(hud->lastTargetObject.get(), &fighter().object());
    lift();
    runUntil([&] { return !fighter().Has(sheet); });
}
TEST_F(Dragging, IgnoresWhatLiesBelowAButton) {
    Object& button = *hud->skillButtons[0]->find("Skill0");
    press(Touches::screenRect(*button.below<Area>()).centre());
    EXPECT_TRUE(hud->IsDragSelecting()); // so the camera doesn't move with this finger
    EXPECT_FALSE(hud->PickObject());
    lift();
}
// If the player lifts the finger while the pause menu is open, the battle doesn't notice this. The drag must end all
// the same.
TEST_F(Dragging, EndsWhenTheFingerHasGoneUnseen) {
    drag(fighter(), onScreen({-3, 0, -1}));
    hud->bPauseMenu = true;
    lift();
    hud->bPauseMenu = false;
    World::run(3);
    EXPECT_FALSE(hud->bPickDragMode());
    EXPECT_FALSE(fighter().StayMode());
    EXPECT_GT(timeScale(), 0.5f);
}
TEST_F(Dragging, OverOpenGroundDrawsAFrameOrTurnsTheCamera) {
    const Vector2 from{500, 620}, to{760, 500};
    const Transform& camera = Camera::main()->transform();
    press(from);
    move(from, to);
    EXPECT_TRUE(hud->DragRect->object().isActive());
    EXPECT_EQ(hud->DragRect->height, 120) << "from where the finger went down";
    lift();
    EXPECT_FALSE(hud->DragRect->object().isActive());

    PlayerPrefsScript::SetInt("freecam", 1);
    const Vector3 before = camera.forward();
    press(from);
    move(from, to);
    World::run(10);
    EXPECT_FALSE(hud->DragRect->object().isActive());
    EXPECT_GT(distance(camera.forward(), before), 0.02f);
    lift();
}
TEST_F(Dragging, SecondOrderTakesTheMarkOfTheFirst) {
    for (const float x : {-3.0f, -1.0f}) {
        drag(fighter(), onScreen({x, 0, -1.8f}));
        lift();
    }
    int marks = 0;
    for (Object* root : rootObjects()) marks += root->name().starts_with("MoveOrder");
    EXPECT_EQ(marks, 1);
}

// ---- Several heroes at once ----

class Grouping : public Dragging {
protected:
    void SetUp() override {
        Dragging::SetUp();
        PlayerController* heroes[] = {&fighter(), &healer(), &caster()};
        for (int i = 0; i < 3; i++) heroes[i]->transform().setPosition({-2.5f + static_cast<float>(i), 0, -0.5f});
        monster().transform().setPosition({2.5f, 0, 0});
        World::run(1);
    }
    void drawBox(Vector3 from, Vector3 to) {
        press(onScreen(from));
        move(onScreen(from), onScreen(to));
        World::run(1);
        lift();
    }
    void chooseAll() { drawBox({-3.6f, 0, -2}, {0.3f, 0, 1}); }
};

TEST_F(Grouping, ABoxChoosesWhomItTouchesForOneOrder) {
    drawBox({-3.6f, 0, -2}, {-1.5f, 0, -0.5f}); // ends in the middle of the healer's body
    EXPECT_TRUE(hud->IsChosen(&fighter().object()));
    EXPECT_TRUE(hud->IsChosen(&healer().object()));
    EXPECT_FALSE(hud->IsChosen(&caster().object()));
    EXPECT_TRUE(hud->selectionMarkers[0]->isActive());
    World::run(40);
    EXPECT_LT(timeScale(), 0.1f);
    chooseAll(); // the new box replaces the first one
    ASSERT_TRUE(hud->IsChosen(&caster().object()));
    PlayerController& foe = monster();
    press(bodyOf(foe));
    lift();
    EXPECT_FALSE(hud->HasGroup());
    EXPECT_TRUE(wasSentTo(fighter(), foe));
    EXPECT_TRUE(wasSentTo(caster(), foe));
    EXPECT_FALSE(wasSentTo(healer(), foe)) << "somebody has to heal";
    World::run(10);
    EXPECT_GT(timeScale(), 0.5f);
}
// The player may begin to draw a box so close to a hero that the press picks this hero. The drag must still draw a box.
TEST_F(Grouping, ABoxMayBeginBesideAHeroAndEndOnAFoe) {
    PlayerController& foe = monster();
    foe.transform().setPosition({0.3f, 0, -1.2f});
    World::run(1);
    const Rect first = figureRect(*Camera::main(), fighter()), last = figureRect(*Camera::main(), caster());
    const Vector2 beside{first.x - 10, first.top() - 10};
    press(beside);
    ASSERT_EQ(hud->PickObject(), &fighter().object()) << "he is the one that it would drag";
    move(beside, {last.right() + 10, beside.y});
    EXPECT_TRUE(hud->bPickDragMode()) << "past the others";
    move({last.right() + 10, beside.y}, bodyOf(foe));
    EXPECT_FALSE(hud->bPickDragMode());
    EXPECT_TRUE(hud->DragRect->object().isActive());
    lift();
    for (auto& hero : heroes) {
        EXPECT_TRUE(hud->IsChosen(&hero->object()));
        EXPECT_FALSE(isSent(*hero));
    }
    hud->EndGroup();
    drag(fighter(), bodyOf(foe));
    EXPECT_TRUE(hud->bPickDragMode()) << "from his body";
    lift();
    EXPECT_TRUE(wasSentTo(fighter(), foe));
}
TEST_F(Grouping, ABoxBesideTheGroupBringsInOthers) {
    drawBox({-3.6f, 0, -2}, {-1.5f, 0, -0.5f});
    ASSERT_FALSE(hud->IsChosen(&caster().object()));
    const Rect first = figureRect(*Camera::main(), fighter()), last = figureRect(*Camera::main(), caster());
    const Vector2 beside{first.x - 10, first.top() - 10};
    press(beside);
    move(beside, {last.right() + 10, last.y - 10});
    lift();
    EXPECT_TRUE(hud->IsChosen(&caster().object()));
    EXPECT_FALSE(isSent(fighter()));
}
TEST_F(Grouping, OnTheGroundTheyStandApartAndABombFarther) {
    ASSERT_TRUE(caster().ActiveStatus(monster(), EffectType::Bomb, 100, 60));
    chooseAll();
    const Vector3 goal{-1, 0, -2.2f};
    press(onScreen(goal));
    lift();
    EXPECT_FALSE(hud->HasGroup());
    for (auto& hero : heroes) EXPECT_TRUE(wasSentSince(*hero, battleTime() - 1));
    for (int frame = 0;
         frame < 240 && std::ranges::any_of(heroes, [](auto& hero) { return goesToPlace(*hero); }); frame++)
        World::frame(1.0 / 60);
    const auto gap = [](const PlayerController& a, const PlayerController& b) {
        return distance(a.LandPosition(), b.LandPosition());
    };
    EXPECT_GT(gap(fighter(), healer()), 0.6f);
    for (PlayerController* other : {&fighter(), &healer()}) {
        EXPECT_LT(distance(other->LandPosition(), goal), 4);
        EXPECT_GE(gap(*other, caster()), burstReach(caster()) + other->move_radius());
    }
}
TEST_F(Grouping, IntoACircleMeansTheGroundBesideIt) {
    const Vector3 struck{-1, 0, -2.2f};
    announceAt(struck);
    chooseAll();
    press(onScreen(struck));
    lift();
    ASSERT_TRUE(hud->locationMarker);
    EXPECT_FALSE(isInStruckPlace(caster(), hud->locationMarker->transform().position()));
}
TEST_F(Grouping, TheRunnerIsMeantThoughABigFoeStandsBehindHim) {
    PlayerController& foe = monster();
    foe.transform().setLocalScale({2.6f, 2.6f, 2.6f});
    World::run(1);
    announceAt({-1.5f, 0, -0.5f});
    chooseAll();
    foe.transform().setPosition({-1.5f, 0, 2});
    World::run(1);
    ASSERT_TRUE(figureRect(*Camera::main(), foe).contains(runningMan().centre()));
    press(runningMan().centre());
    lift();
    EXPECT_TRUE(hud->HasSentOut(0));
}
TEST_F(Grouping, EndsWithoutAnOrder) {
    const auto nobodyWasSent = [&] {
        return std::ranges::none_of(heroes, [](auto& hero) { return isSent(*hero) || hero->StayMode(); });
    };
    const Vector2 ground = onScreen({2, 0, -2.5f});
    press(ground); // nobody is chosen yet
    move(ground, ground + Vector2{15, 0}); // a thumb is never quite still
    lift();
    EXPECT_FALSE(hud->HasGroup());
    chooseAll();
    drawBox({1.5f, 0, -2.6f}, {3, 0, -1.6f}); // a box without heroes
    EXPECT_FALSE(hud->HasGroup());
    chooseAll();
    EXPECT_TRUE(hud->HasGroup());
    World::run(7 * 60);
    EXPECT_FALSE(hud->HasGroup());
    EXPECT_GT(timeScale(), 0.5f);
    EXPECT_TRUE(nobodyWasSent());
}
TEST_F(Grouping, ATouchOnOneOfThemIsAPlaceToo) {
    chooseAll();
    press(bodyOf(caster()));
    lift();
    EXPECT_FALSE(hud->HasGroup());
    for (auto& hero : heroes) EXPECT_TRUE(wasSentSince(*hero, battleTime() - 1));
}
TEST_F(Grouping, WhoHasVanishedForASkillComesToo) {
    PlayerController& foe = monster();
    caster().OnInvisible(0.5f);
    chooseAll();
    ASSERT_TRUE(hud->IsChosen(&caster().object()));
    press(bodyOf(foe));
    lift();
    runUntil([&] { return !caster().IsInvisible(); });
    runUntil([&] { return caster().attackTarget.get() == &foe.object(); });
}
TEST_F(Grouping, OutlastsASkillOfOneOfThem) {
    PlayerController& foe = monster();
    Skill& skill = *fighter().skills[0];
    skill.ForceMaxSkillCost();
    runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
    chooseAll();
    press(Touches::screenRect(*hud->skillButtons[0]->find("Skill0")->below<Area>()).centre());
    lift();
    ASSERT_TRUE(hud->CurrentSkillInteractionObject());
    World::run(30);
    hud->SelectedSkillInteraction(foe.object());
    World::run(20);
    EXPECT_GT(timeScale(), 0.5f) << "the skill happens";
    ASSERT_TRUE(hud->HasGroup());
    press(bodyOf(foe));
    lift();
    EXPECT_TRUE(wasSentTo(fighter(), foe));
    EXPECT_TRUE(wasSentTo(caster(), foe));
    EXPECT_FALSE(hud->HasGroup());
}
TEST_F(Grouping, TheGroundBelowABigFoeIsTheGround) {
    PlayerController& foe = monster();
    foe.transform().setLocalScale({2, 2, 2});
    World::run(1);
    ASSERT_TRUE(fighter().ActiveStatus(foe, EffectType::Bomb, 100, 60));
    const Vector3 below = foe.LandPosition() - Vector3{0, 0, 2 * foe.move_radius() + 0.2f};
    drag(fighter(), onScreen(below));
    EXPECT_FALSE(hud->lastTargetObject);
    move(onScreen(below), bodyOf(foe));
    EXPECT_EQ(hud->lastTargetObject.get(), &foe.object());
    lift();
}

} // namespace
} // namespace game
