#include <gtest/gtest.h>

#include "client/battle/dangers/FixedSign.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/skills/Skill_GlobalEnemy.h"
#include "client/battle_view/CameraController.h"
#include "client/battle_view/CameraTargetController.h"
#include "client/battle_view/EffectController.h"
#include "client/battle_view/SuperCamera.h"
#include "client/battle_view/TransformScript.h"
#include "client/places/PlaceGround.h"
#include "client/places/PlacePiece.h"
#include "client/presentation/TargetTransform.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/store/Content.h"
#include "tests/client/battle/BattleGround.h"
#include "tests/engine/core/Uptime.h"

namespace game {
namespace {

struct Films : testing::Test {
    BattleGround ground;
    CameraController* camera = nullptr;

    CameraController& film() {
        Object& object = World::make("Camera");
        object.setTag("MainCamera");
        object.transform().setPosition({0, 2, -9});
        object.add<Camera>().fieldOfView = 40;
        Object& target = object.addChild("Target");
        target.add<CameraTargetController>();
        target.transform().setPosition({0, 1, 0});
        camera = &object.add<CameraController>();
        return *camera;
    }
    void filmGiant() {
        film().Force2DCam = true;
        auto& opening = camera->object().add<ClipPlayer>();
        opening.clips = {loadAsset<Clip>("GiantWaits")};
        opening.play();
    }
    // Returns a hero and a monster that stay where the test puts them.
    std::pair<PlayerController&, PlayerController&> pair() {
        auto& hero = ground.hero(1100, 10, 0);
        auto& monster = ground.monster(900100, 10, 0);
        for (auto* unit : {&hero, &monster})
            unit->bTutorialControl = unit->ignoreStartPosition = unit->ignore_obstacle = true;
        return {hero, monster};
    }
    static const Camera& battleCamera() {
        return *clone(*loadTemplate("places/BattleCamera")).below<CameraController>()->object().component<Camera>();
    }
    bool sees(const PlayerController& unit) const {
        const Vector3 at = camera->object().component<Camera>()->worldToViewport(unit.transform().position());
        return at.x > 0 && at.x < 1 && at.y > 0 && at.y < 1 && at.z > 0;
    }
};

TEST_F(Films, BeginWhenTheHeroesStand) {
    ground.hero(1100, 10, 0);
    ground.monster(900100, 10, 0);
    film();
    Battle& battle = ground.begin();
    ground.run(battle, 1);
    EXPECT_FALSE(battle.IsPlaying());
    EXPECT_FALSE(BattleCamera::IsIntroComplete());
    ground.run(battle, 8);
    EXPECT_TRUE(battle.IsPlaying());
    EXPECT_TRUE(BattleCamera::IsIntroComplete());
}

TEST_F(Films, AGiantBeforeHisFight) {
    ground.hero(1100, 10, 0);
    ground.monster(900100, 10, 0);
    filmGiant();
    const Battle& battle = ground.begin();
    ground.run(battle, 2.3f);
    EXPECT_LT(distance(camera->transform().position(), {-0.9f, 0.9f, -3}), 0.1f);
    EXPECT_FALSE(battle.IsPlaying());
    EXPECT_FALSE(BattleCamera::IsIntroComplete());
    ground.run(battle, 4);
    EXPECT_LT(camera->transform().position().z, -6) << "back at the view of the fight";
    EXPECT_TRUE(battle.IsPlaying());
    EXPECT_TRUE(BattleCamera::IsIntroComplete());
}

TEST_F(Films, NoGiantWhoIsNotThere) {
    filmGiant();
    Battle& battle = ground.begin();
    World::frame(1.0 / 60);
    battle.TestGame = true; // the battle runs although it has no units
    ground.run(battle, 3);
    EXPECT_LT(camera->transform().position().z, -6);
}

TEST_F(Films, FlyEvenlyInAGameThatHasBeenOpenForAMonth) {
    setUptime(30);
    ground.hero(1100, 10, 0);
    ground.monster(900100, 10, 0);
    Object& opening = World::make("Opening");
    opening.transform().setPosition({12, 8, -9});
    film().IntroCamera = opening.add<Camera>();
    const Battle& battle = ground.begin();
    ground.run(battle, 2.1f);
    const Vector3 begin = camera->transform().position();
    float longest = 0;
    for (int frame = 0; frame < 48; frame++) {
        const Vector3 before = camera->transform().position();
        ground.run(battle, 1.0f / 60);
        longest = std::max(longest, distance(before, camera->transform().position()));
    }
    const float flown = distance(begin, camera->transform().position());
    EXPECT_GT(flown, 5);
    EXPECT_LT(longest, flown / 48 * 2);
}

TEST_F(Films, KeepFightersInThePicture) {
    const auto [hero, monster] = pair();
    film();
    Battle& battle = ground.begin(true);
    ground.run(battle, 3);
    hero.transform().setPosition({-4.5f, 0, 2});
    monster.transform().setPosition({4, 0, -2});
    ground.run(battle, 6);
    EXPECT_TRUE(sees(hero));
    EXPECT_TRUE(sees(monster));
}

TEST_F(Films, WhoeverIsSentSomewhere) {
    const auto [hero, monster] = pair();
    film();
    Battle& battle = ground.begin(true);
    ground.run(battle, 6);
    const Vector3 before = camera->transform().position();
    hero.bTutorialAllowMove = true;
    hero.SelectTargetPos({4, 0, -6});
    ground.run(battle, 0.9f);
    EXPECT_GT(distance(camera->transform().position(), before), 0.1f);
}

// The player can only touch units that are in the picture.
TEST_F(Films, EverybodyToChooseFrom) {
    const auto [hero, monster] = pair();
    film();
    Battle& battle = ground.begin(true);
    ground.run(battle, 3);
    hero.bTutorialAllowMove = true;
    // An order to walk starts the camera's interaction mode, too. If the player uses a skill just afterwards, the
    // camera must still show the skill's targets.
    hero.SelectTargetPos(hero.LandPosition());
    ground.run(battle, 0.5f);
    monster.transform().setPosition({2, 0, -6.5f});
    ground.screen->choiceTargets = {monster.object()};
    ground.screen->caster = hero.object();
    camera->StartInteractionMode();
    EXPECT_FALSE(sees(monster));
    ground.run(battle, 0.5f);
    EXPECT_TRUE(sees(monster));
    camera->EndInteractionMode();
    monster.transform().setPosition({-6.5f, 0, -2});
    camera->StartInteractionMode(); // the player uses another skill at once
    EXPECT_FALSE(sees(monster));
    ground.run(battle, 0.5f);
    EXPECT_TRUE(sees(monster));
}

// An icon marks the monster that the heroes should attack first. Neither buttons nor panels may cover this monster.
TEST_F(Films, WhoeverHasASignBesideTheButtons) {
    const auto [hero, monster] = pair();
    const Camera& view = battleCamera();
    monster.object().add<FixedSign>();
    Battle& battle = ground.begin(true);
    ground.run(battle, 5);
    for (const Vector3 place : {Vector3{5, 0, -3.6f}, Vector3{-5, 0, -3.6f}, Vector3{-2, 0, 5.5f}}) {
        hero.transform().setPosition(place * -0.7f);
        monster.transform().setPosition(place);
        ground.run(battle, 5);
        const Vector3 foot = view.worldToViewport(place), head = view.worldToViewport(place + Vector3{0, 1.5f, 0});
        EXPECT_GT(foot.y, 0.17f) << place.x;
        EXPECT_LT(head.y, 0.95f) << place.x;
        EXPECT_GT(foot.x, 0.02f) << place.x;
        EXPECT_LT(foot.x, 0.93f) << place.x;
    }
}

TEST_F(Films, TheOthersTooWhenAFoeFliesUp) {
    const auto [hero, monster] = pair();
    const Camera& view = battleCamera();
    monster.object().add<FixedSign>();
    Battle& battle = ground.begin(true);
    ground.run(battle, 5);
    hero.transform().setPosition({-1, 0, -1});
    for (int frame = 0; frame < 180; frame++) {
        monster.transform().setPosition({2, 4, -3});
        ground.run(battle, 1.0f / 60);
    }
    EXPECT_GT(view.worldToViewport(hero.transform().position()).y, 0.17f);
    EXPECT_GT(view.worldToViewport({2, 0, -3}).y, 0.1f) << "where he will fall";
}

// The player has to drag the hero out of the circle of an announced attack, so the buttons may cover neither the hero
// nor the ground beside him.
TEST_F(Films, WhoeverStandsInACircleAboveTheButtons) {
    const auto [hero, monster] = pair();
    const Camera& view = battleCamera();
    Battle& battle = ground.begin(true);
    ground.run(battle, 5);
    const Vector3 place{1, 0, -4.5f};
    hero.transform().setPosition(place);
    monster.transform().setPosition({-3, 0, 5});
    const auto footIn = [&](float seconds) {
        ground.run(battle, seconds);
        return view.worldToViewport(place - Vector3{0, 0, 0.5f}).y;
    };
    const float before = footIn(5);
    auto& strike = monster.object().add<Skill_GlobalEnemy>();
    strike.owner = monster;
    strike.Radius = 1;
    strike.GlobalWake = 60;
    strike.GlobalAttackCount = 1;
    Skill_Strikes::AttackInfo series;
    series.Position = place;
    series.StartTime = battleTime() + 60;
    strike.SetAttackInfo(series);
    EXPECT_GT(footIn(2), 0.15f) << "it was at " << before;
}

// The camera may show a larger area only if a boss doesn't fit into the picture. Otherwise, the characters would be too
// small.
TEST_F(Films, FromFartherAwayOnlyForABossWhoNeedsIt) {
    const auto [hero, monster] = pair();
    const Camera& view = battleCamera();
    auto& body = *monster.object().component<CapsuleCollider>();
    Battle& battle = ground.begin(true);
    ground.run(battle, 5);
    hero.transform().setPosition({-4.5f, 0, -2});
    monster.transform().setPosition({2, 0, 3});
    const auto makeTall = [&](float height) {
        body.height = height;
        body.centre = {0, height / 2, 0};
        ground.run(battle, 6);
        // Returns how high the monster's head is in the picture. 0 is the lower edge, 1 the upper one.
        return view.worldToViewport(monster.transform().position() + Vector3{0, height, 0}).y;
    };
    constexpr float usual = 45.01f;
    EXPECT_GT(makeTall(4), 1);
    EXPECT_LT(view.fieldOfView, usual);
    monster.Boss = true;
    EXPECT_LT(makeTall(4), 0.97f) << "below his panel";
    makeTall(1.6f);
    EXPECT_LT(view.fieldOfView, usual);
}

TEST_F(Films, ShakeForATimeAndReturn) {
    ground.hero(1100, 10, 0).bTutorialControl = true;
    film().FixedCamera = true;
    Battle& battle = ground.begin(true);
    ground.run(battle, 3);
    const Vector3 rest = camera->transform().position();
    camera->SetShake(1);
    float farthest = 0;
    for (int i = 0; i < 20; i++) {
        ground.run(battle, 1.0f / 60);
        farthest = std::max(farthest, distance(camera->transform().position(), rest));
    }
    EXPECT_GT(farthest, 0.05f);
    EXPECT_LT(farthest, 0.35f * 2 * 40 / 35);
    ground.run(battle, 1);
    EXPECT_LT(distance(camera->transform().position(), rest), 0.001f);
}

TEST_F(Films, OneUnitFromTheFront) {
    auto& unit = ground.hero<EffectController>(1100, 0, 0);
    unit.bTutorialControl = unit.ignoreStartPosition = true;
    film();
    Battle& battle = ground.begin(true);
    ground.run(battle, 3);
    const Ref<Object> main = World::make("Main Camera");
    Object& rig = World::make("Rig");
    auto& follower = rig.add<TargetTransform>();
    follower.smoothFollowIntensity = 1;
    Object& director = World::make("Director");
    director.hide();
    auto& super = director.add<SuperCamera>();
    super.camera = rig;
    super.targetObject = unit.object();
    director.show();
    ground.run(battle, 1);
    EXPECT_FALSE(main->isShown());
    const Vector3 middle = unit.object().component<EffectController>()->CenterPosition();
    const float wanted = 3 + 1.1f * unit.object().component<CapsuleCollider>()->radius;
    EXPECT_NEAR(distance(rig.transform().position(), middle), wanted, 0.1f);
    EXPECT_GT(dot(rig.transform().position() - middle, unit.transform().forward()), 0); // the camera sees the face
    director.hide();
    EXPECT_TRUE(main->isShown());
}

// The camera must show winner and loser at once, whether they stand far apart, one behind the other, or close together.
TEST_F(Films, WinnerAndLoserOfTheLastBlow) {
    auto& winner = ground.hero<EffectController>(1100, 10, 0);
    auto& friendOfHis = ground.hero<EffectController>(3100, 10, 1);
    auto& loser = ground.monster<EffectController>(900100, 10, 0);
    for (auto* unit : {&winner, &friendOfHis, &loser}) unit->bTutorialControl = unit->ignoreStartPosition = true;
    film();
    Battle& battle = ground.begin(true);
    ground.run(battle, 8);
    const Vector3 usual = camera->transform().forward();
    const auto places = {std::pair(Vector3{-3, 0, 1}, Vector3{3, 0, -1}),
                         std::pair(Vector3{0, 0, -2}, Vector3{0, 0, 2}),
                         std::pair(Vector3{0, 0, 2}, Vector3{0.5f, 0, 1.5f})};
    for (const auto& [winnersPlace, losersPlace] : places) {
        winner.transform().setPosition(winnersPlace);
        loser.transform().setPosition(losersPlace);
        friendOfHis.transform().setPosition({0, 0, -1});
        loser.OnHit(HitInfo(winner, loser, 1));
        camera->FilmLastBlow(loser);
        World::run(60);
        EXPECT_TRUE(camera->FilmsLastBlow());
        EXPECT_TRUE(sees(winner)) << winnersPlace.x;
        EXPECT_TRUE(sees(loser)) << winnersPlace.x;
        EXPECT_GT(dot(camera->transform().forward(), usual), 0) << "left and right would be changed";
        World::run(120);
        EXPECT_FALSE(camera->FilmsLastBlow());
        EXPECT_GT(dot(camera->transform().forward(), usual), 0.999f);
    }
    // If the winner is dead, as when his poison kills the loser, the nearest friend is shown instead.
    winner.characterInfo->HP = 0;
    friendOfHis.transform().setPosition({-4, 0, 0});
    camera->FilmLastBlow(loser);
    World::run(60);
    EXPECT_TRUE(sees(friendOfHis));
    EXPECT_TRUE(sees(loser));
    battle.PauseGame();
    World::run(200);
    battle.UnpauseGame();
    EXPECT_TRUE(camera->FilmsLastBlow()) << "the player would miss it";
}

TEST_F(Films, NobodyBetweenTheLastBlowAndTheViewer) {
    auto& winner = ground.hero<EffectController>(1100, 10, 0);
    auto& friendOfHis = ground.hero<EffectController>(3100, 10, 1);
    auto& loser = ground.monster<EffectController>(900100, 10, 0);
    for (auto* unit : {&winner, &friendOfHis, &loser}) unit->bTutorialControl = unit->ignoreStartPosition = true;
    const auto& figure = friendOfHis.object().add<MeshRenderer>();
    Object& drops = World::make("Drops"); // an effect attached to the friend
    drops.add<TransformScript>().SetTarget(&friendOfHis.object());
    const auto& drop = drops.add<MeshRenderer>();
    film();
    Battle& battle = ground.begin(true);
    ground.run(battle, 8);
    winner.transform().setPosition({-0.7f, 0, 0});
    loser.transform().setPosition({0.7f, 0, 0});
    friendOfHis.transform().setPosition({-4, 0, 3});
    camera->FilmLastBlow(loser);
    World::run(40);
    ASSERT_TRUE(camera->IsCloseUp());
    EXPECT_TRUE(figure.isEnabled());
    const Vector3 eye = camera->transform().position();
    // The friend now stands between the camera and the loser.
    friendOfHis.transform().setPosition(Vector3{(eye.x + 0.7f) / 2, 0, eye.z / 2});
    World::run(2);
    EXPECT_FALSE(figure.isEnabled() || drop.isEnabled());
    World::run(140);
    EXPECT_TRUE(figure.isEnabled() && drop.isEnabled());
}

// Some grounds rise at their edges. For a large loser the camera stands far away, so it could get into such a slope.
TEST_F(Films, TheLastBlowFromAboveTheGround) {
    auto& winner = ground.hero<EffectController>(1100, 10, 0);
    auto& loser = ground.monster<EffectController>(900100, 10, 0);
    for (auto* unit : {&winner, &loser}) unit->bTutorialControl = unit->ignoreStartPosition = true;
    loser.transform().setLocalScale(Vector3::one() * 2.6f);
    auto& place = World::make("Ground").add<PlaceGround>();
    film();
    ground.run(ground.begin(true), 8);
    const struct {
        const char* soil;
        Vector3 winner, loser;
    } cases[] = {{"Hollow", {2, 0, 1.1f}, {-3.2f, 0, -1.5f}},
                 {"Hollow", {-2.3f, 0, -3.9f}, {2.7f, 0, -1.1f}},
                 {"Cave", {-4.4f, 0, 1}, {-0.6f, 0, -1.6f}}};
    for (auto& c : cases) {
        place.soil = toEnum<SOIL>(c.soil);
        winner.transform().setPosition(c.winner);
        loser.transform().setPosition(c.loser);
        camera->FilmLastBlow(loser);
        World::run(60);
        ASSERT_TRUE(camera->IsCloseUp());
        const Vector3 eye = camera->transform().position();
        EXPECT_GT(eye.y, place.heightAt(eye) + 0.4f) << c.soil << " " << c.loser.x;
        World::run(120);
    }
    float lowest = 9;
    for (int turn = 0; turn < 60; turn++) { // the player turns the view once around the fight
        camera->CameraControl({60, 10, 0});
        World::run(1);
        const Vector3 eye = camera->transform().position();
        lowest = std::min(lowest, eye.y - place.heightAt(eye));
    }
    EXPECT_GT(lowest, 0.4f);
}

TEST_F(Films, TheFightThroughHousesWhenThePlayerTurnsTheView) {
    Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 32, .height = 18});
    auto& place = World::make("Ground").add<PlaceGround>();
    place.object().addChild("House").add<PlacePiece>().kind = toEnum<PieceKind>("House");
    ground.hero(1100, 10, 0);
    ground.monster(900100, 10, 0).bTutorialUndead = true;
    film();
    ground.run(ground.begin(true), 8);
    const auto givesWay = [&](float degrees) {
        camera->CameraControl({10 * degrees, 0, 0});
        World::run(40);
        const Material* material = place.object().find("Solid")->component<MeshRenderer>()->material();
        return material->has("_Seen") ? material->vector("_Seen").w : 0;
    };
    EXPECT_EQ(givesWay(0), 0);
    EXPECT_EQ(givesWay(120), 1);
    EXPECT_EQ(givesWay(-120), 0);
    Graphics::stop();
}

TEST_F(Films, EachWinnersFace) {
    auto& director = *clone(*loadTemplate("places/BattleCamera")).below<CameraController>();
    PlayerController& sleeper = ground.monster(900100, 10, 0);
    sleeper.object().add<Sleeper>();
    Battle& battle = ground.begin(true);
    std::vector<PlayerController*> winners;
    while (winners.size() < 5) {
        sleeper.transform().setPosition({20, 0, 0});
        winners.push_back(&ground.hero(1100, 10, static_cast<int>(winners.size())));
        if (winners.size() == 3) winners.back()->transform().setLocalScale(Vector3::one() * 1.4f);
        battle.AddPlayer(&winners.back()->object());
        World::run(2);
        director.SetWinCamera();
        std::vector<float> heads; // 0: left edge of the picture, 1: right edge
        for (const auto* hero : winners)
            heads.push_back(director.VictoryCamera->worldToViewport(hero->StartPosition + Vector3{0, 1.2f, 0}).x);
        std::ranges::sort(heads);
        EXPECT_GT(heads.front(), 0.06f);
        EXPECT_LT(heads.back(), 0.94f);
        for (size_t i = 1; i < heads.size(); i++) EXPECT_GT(heads[i] - heads[i - 1], 0.11f) << winners.size();
        const Vector3 there = director.VictoryCamera->worldToViewport(sleeper.transform().position());
        EXPECT_NEAR(there.x, 0.25f, 0.17f) << "he sleeps on in the picture";
        EXPECT_GT(there.z, 6);
    }
}

TEST_F(Films, WinnersWhoStandAsTheyPose) {
    auto& director = *clone(*loadTemplate("places/BattleCamera")).below<CameraController>();
    auto& hero = ground.realHero(1100, 3, 10, 0);
    hero.bTutorialControl = true;
    Battle& battle = ground.begin(true);
    ground.run(battle, 3);
    hero.SetRotation(Quaternion::euler(0, -90, 0));
    ground.run(battle, 1);
    const Object& hips = *hero.object().find("Bip001");
    const auto directionOfHips = [&] { return hips.transform().forward(); };
    const Vector3 before = directionOfHips();
    director.SetWinCamera();
    hero.SetBackToEndLast();
    ground.run(battle, 0.05f);
    const Vector3 first = directionOfHips();
    EXPECT_LT(dot(before, first), 0);
    ground.run(battle, 0.5f);
    EXPECT_GT(dot(first, directionOfHips()), 0.8f) << "he turns while the player looks";
}

TEST_F(Films, EffectsThatStayOnTheirUnit) {
    auto& unit = ground.hero<EffectController>(1100, 0, 0);
    unit.bTutorialControl = true;
    ground.begin(true);
    World::run(5);
    using Type = TransformScript::Type;
    const Vector3 middle = unit.object().component<EffectController>()->CenterPosition(),
                  feet = unit.transform().position();
    for (auto [type, expected] : std::initializer_list<std::pair<Type, Vector3>>{
             {Type::None, feet},
             {Type::Absolute_Y, {feet.x, 0.5f, feet.z}},
             {Type::Relative_CenterYInPC, {feet.x, middle.y + 0.5f, feet.z}},
             {Type::Relative_TopYInPC, {feet.x, unit.skinHeight + 0.5f, feet.z}}}) {
        auto& placed = World::make("Effect").add<TransformScript>();
        placed.transformType = type;
        placed.offset = 0.5f;
        placed.object().send("SetTarget", &unit.object());
        World::frame(0.02);
        EXPECT_LT(distance(placed.transform().position(), expected), 0.05f) << enumText(type);
    }
}

} // namespace
} // namespace game
