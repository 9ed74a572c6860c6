#include "client/battle/dangers/CoinController.h"
#include "client/battle_ui/hud/IngameUIResizer.h"
#include "client/battle_ui/hud/TalkBallonScript.h"
#include "client/battle_ui/hud/UIBattleCoinPicking.h"
#include "client/battle_ui/hud/UIBattleScript.h"
#include "client/battle_ui/way/BattleZoneProgressScript.h"
#include "client/battle_ui/way/LineObject.h"
#include "client/battle_ui/way/MinimapPathRenderer.h"
#include "client/battle_ui/way/UIBattleMiniMap.h"
#include "engine/core/Scene.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Sprite.h"
#include "tests/client/battle_ui/HudGround.h"
#include "tests/client/battle_ui/TouchBattle.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

using BattlePieces = TouchBattle;

TEST_F(BattlePieces, EachFingerPicksTheCoinsNearIt) {
    World::make("Picking").add<UIBattleCoinPicking>();
    const float height = static_cast<float>(Camera::main()->pixelHeight());
    const auto coinAt = [](float x) {
        Object& coin = World::make("Coin");
        coin.setTag("Item");
        coin.transform().setPosition({x, 0, 0});
        coin.add<CoinController>().currentSequence = CoinController::SAniSequece::STAY;
        return Ref<CoinController>(coin.component<CoinController>());
    };
    const auto near = coinAt(-2), far = coinAt(0), other = coinAt(2);
    World::run(1); // the first frame puts the coins on the ground
    const auto place = [&](const Ref<CoinController>& coin) { return onScreen(coin->transform().position()); };
    Input::feedTouch(0, TouchPhase::Began, place(near) + Vector2(0, 0.05f * height));
    Input::feedTouch(1, TouchPhase::Began, place(other));
    World::run(2);
    EXPECT_TRUE(near->picked);
    EXPECT_TRUE(other->picked);
    EXPECT_FALSE(far->picked);
}

TEST_F(BattlePieces, ABubbleFadesOverALivingUnitOnly) {
    auto& speech = *Camera::main()->object().component<UIBattleScript>();
    Ref<TalkBallonScript> bubble = speech.CreateTalkBallon(fighter().object(), "Soup!", 0, 1.8f, 2);
    ASSERT_TRUE(bubble);
    for (int i = 0; i < 50; i++) World::frame(1 / 60.0);
    EXPECT_TRUE(bubble);
    for (int i = 0; i < 8; i++) World::frame(1 / 60.0);
    EXPECT_FALSE(bubble); // gone after 0.9 seconds: 1.8 seconds at double speed
    fighter().characterInfo->HP = 0;
    EXPECT_FALSE(speech.CreateTalkBallon(fighter().object(), "Soup!", 0, 1.8f, 1));
}

struct Pieces : FromTemplate {};

TEST_F(Pieces, TheStripLeadsToTheNextZoneAndOutlivesTheScene) {
    Ref<BattleZoneProgressScript> strip =
        build(
            "[Strip] : BattleZoneProgressScript root=Fade zoneObject=Party zonePosX=[-100 0 100] startZone=1\n"
            "  [Fade] : Widget\n  [Party]\n")
            .component<BattleZoneProgressScript>();
    run(1.1);
    const Object& party = *strip->object().find("Party");
    EXPECT_EQ(party.transform().localPosition().x, 100);
    EXPECT_EQ(strip->root->alpha(), 1);
    strip->onSceneLoaded("Next");
    run(0.8);
    EXPECT_NEAR(strip->root->alpha(), 0.5f, 0.1f);
    run(2);
    EXPECT_FALSE(strip);
}

TEST_F(Pieces, TheStripShowsWhatBelongsToTheNextPlace) {
    for (const auto& [folder, shown] : {std::pair{"004_Castle", "004_Castle"}, {"001_Forest", "Trees"}}) {
        Object& strip =
            build(std::string("[Strip] : BattleZoneProgressScript treeRepeat=Trees others=Others folder=") + folder +
                  "\n  [Trees] : TextureWidget\n  [Others]\n    [004_Castle]  hidden : TextureWidget\n");
        frame();
        EXPECT_EQ(strip.find("Trees")->isShown(), std::string("Trees") == shown) << folder;
        EXPECT_EQ(strip.find("004_Castle")->isShown(), std::string("Trees") != shown) << folder;
    }
}

TEST_F(Pieces, APathIsARowOfTilesWithMarks) {
    Object& map = buildInWorld(
        "[Map]\n  [StartPoint]  hidden : Sprite\n"
        "  [Path]  scale=2 : LineObject lines=[{0,0,0 BattleStage} {1,0,0 None}]\n"
        "    MinimapPathRenderer  Density=0.25\n");
    frame();
    const auto* path = map.find("Path")->component<MinimapPathRenderer>();
    EXPECT_EQ(path->mesh.vertices().size(), 20u);
    EXPECT_EQ(path->mesh.triangles().size(), 30u);
    ASSERT_EQ(path->object().childCount(), 1); // only the point of the type BattleStage gets an icon
    const Object& mark = *path->object().child(0);
    EXPECT_EQ(mark.component<Sprite>()->name, "MiniMapUI_EnemyPointIcon03");
    EXPECT_EQ(mark.transform().localScale().x, 0.5f);
}

TEST_F(BattlePieces, GrowAgainWhenTheWindowGetsWide) {
    const Object& skills = *findAny<IngameUIResizer>()->resizeAnchor.at(0);
    const auto sizeIn = [&](int width, int height) {
        Graphics::resize(width, height);
        World::run(2);
        return skills.transform().localScale().x;
    };
    const float size = sizeIn(1280, 720);
    EXPECT_LT(sizeIn(720, 1280), size);
    EXPECT_FLOAT_EQ(sizeIn(1280, 720), size);
}

// Each zone creates a new map, which must continue the path of the last map.
struct StageMap : HudGround {};
TEST_F(StageMap, GoesOnInTheNextZoneWhereItEnded) {
    const auto enter = [&](int zone) -> UIBattleMiniMap& {
        Battle::Zone = zone;
        return *clone(*loadTemplate("screens/battle/hud/ZoneMap")).component<UIBattleMiniMap>();
    };
    const auto place = [](const UIBattleMiniMap& map) { return map.cursorObject->transform().localPosition().x; };
    enter(0).object().destroyNow(); // entering zone 0 clears the path of earlier tests
    UIBattleMiniMap& first = enter(1);
    World::run(84);
    EXPECT_FALSE(first.lineObject->isShown());
    World::run(120);
    EXPECT_NEAR(place(first), 200, 5);
    const size_t steps = UIBattleMiniMap::linePositions.size();
    EXPECT_GT(steps, 5u);
    EXPECT_LT(steps, 11u); // the path is 200 units long, and its points are more than 20 apart
    Battle::Zone = 2; // the next zone is loading
    World::run(60);
    EXPECT_NEAR(place(first), 200, 5);
    first.object().destroyNow();

    UIBattleMiniMap& second = enter(2);
    World::run(6);
    EXPECT_NEAR(place(second), 200, 5);
    World::run(240);
    EXPECT_NEAR(place(second), 400, 5);
    EXPECT_GT(UIBattleMiniMap::linePositions.size(), steps);
    second.object().destroyNow();
    UIBattleMiniMap& again = enter(1);
    EXPECT_TRUE(UIBattleMiniMap::linePositions.empty());
    World::run(240);
    EXPECT_FALSE(UIBattleMiniMap::linePositions.empty());
    again.object().destroyNow();
    ground.begin(); // the player has left the stage in its first zone, and begins anew
    enter(1);
    EXPECT_TRUE(UIBattleMiniMap::linePositions.empty());
}

} // namespace
